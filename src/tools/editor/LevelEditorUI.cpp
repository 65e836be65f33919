#include "tools/editor/LevelEditorUI.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"
#include "gameplay/session/LevelConfigList.h"
#include "startup/GameManager.h"
#include "tools/editor/BallPalette.h"
#include "tools/editor/BallRow.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelFiles.h"

FIELDS_OF(LevelEditorUI, palette, question, views, textMessage, textStatistic, pathsPage, patternsPage, buttonPatterns, isDrawMode)
METHODS_OF(LevelEditorUI, OnPatterns)

// ---- Preferences

static std::string Own(const char* key) { return LevelEditorUI::windowPrefix + key; }

bool LevelEditorUI::EditorPlay() { return Preferences::GetInt("EditorPlay") == 1; }
void LevelEditorUI::SetEditorPlay(bool on) {
  if (on != EditorPlay()) Preferences::SetInt("EditorPlay", on);
}
int LevelEditorUI::PlayLevelIndex() { return Preferences::GetInt(Own("_PlayLevelIndex")); }
void LevelEditorUI::SetPlayLevelIndex(int index) { Preferences::SetInt(Own("_PlayLevelIndex"), index); }
int LevelEditorUI::LevelIndex() { return std::max(0, Preferences::GetInt(Own("_editorLevel"))); }
void LevelEditorUI::SetLevelIndex(int index) { Preferences::SetInt(Own("_editorLevel"), std::max(0, index)); }
std::string LevelEditorUI::LevelFolder() { return Preferences::GetText(Own("_LevelFolder")); }
void LevelEditorUI::SetLevelFolder(const std::string& folder) { Preferences::SetText(Own("_LevelFolder"), folder); }
bool LevelEditorUI::useChappter() { return Preferences::GetInt("useLevelBoss") == 1; }
void LevelEditorUI::SetuseChappter(bool on) { Preferences::SetInt("useLevelBoss", on); }

// ---- Life

void LevelEditorUI::Awake() {
  SetEditorPlay(false);
  GameManager::StartLevel = 0;
  Engine::AskBeforeClosing(&MayClose);
}

void LevelEditorUI::Start() { LoadLevel(); }
void LevelEditorUI::OnDestroy() { Engine::AskBeforeClosing(nullptr); }

bool LevelEditorUI::MayClose() {
  if (!IsInstanceValid() || !I->isChanged) return true;
  I->Leave("Close", [] { Engine::Quit(); });
  return false;
}

// Keys with Ctrl work in boxes too: what is typed there counts at once.
void LevelEditorUI::ReadKeys() {
  bool control = Input::TypingKeyHeld(eKey::LeftControl) || Input::TypingKeyHeld(eKey::RightControl);
  bool shift = Input::TypingKeyHeld(eKey::LeftShift) || Input::TypingKeyHeld(eKey::RightShift);
  if (control && Input::KeyTyped(eKey::Z)) return shift ? Redo() : Undo();
  if (control && Input::KeyTyped(eKey::Y)) return Redo();
  if (control && Input::KeyTyped(eKey::S)) {
    SaveLevel();
    return;
  }
  if (Input::KeyTyped(eKey::F5)) return Play();
  if (Input::KeyDown(eKey::Space))
    if (BallRow* row = BallRow::Focused()) row->OnAdd();
}

void LevelEditorUI::Update() {
  if (!question->ActiveInTree()) ReadKeys();
}

void LevelEditorUI::LateUpdate() {
  if (!std::exchange(isStale, false)) return;
  isChanged = Json::Write(levelConfig) != savedText;
  textStatistic->SetText(GetInfo());
  RecordView::RefreshBelow(views);
}

// ---- Files

void LevelEditorUI::LoadLevel() {
  if (patternsPage->ActiveSelf()) OnPatterns();  // who opens a level wants to see it
  std::optional<LevelConfig> read = LevelFiles::Read(LevelIndex());
  showsPaths = bool(read);
  if (read) levelConfig = std::move(*read);
  if (levelConfig.starScore.empty()) levelConfig.starScore.assign(3, 0);
  savedFile = LevelFiles::PathOf(LevelIndex());
  savedText = Json::Write(levelConfig);
  isStale = true;
  if (read) Tell("");
  else Tell("Not found level file!!!", true);
  OnLevelLoaded();
}

bool LevelEditorUI::SaveLevel() {
  int number = LevelIndex() + 1;
  if (!LevelFiles::OwnsFile(LevelIndex())) {
    question->Ask(Text::Format("Level {0} plays the file of level {1} so far.", number, LevelConfigList::I->GetLevelPath(LevelIndex())),
                  {{"Give it its own", Do(this, [this] {
                      LevelFiles::GiveFile(LevelIndex());
                      if (SaveLevel()) OnLevelLoaded();
                    })},
                   {"Cancel", {}}});
    return false;
  }
  // The folder was changed since: another level may lie there.
  std::string file = LevelFiles::PathOf(LevelIndex());
  if (file != savedFile && Files::Exists(file)) {
    question->Ask(Text::Format("There is another level {0} in this folder.", number), {{"Replace it", Do(this, [this, file] {
                                                                                         savedFile = file;
                                                                                         SaveLevel();
                                                                                       })},
                                                                                      {"Cancel", {}}});
    return false;
  }
  if (!LevelFiles::Save(levelConfig, LevelIndex())) {
    Tell("Could not write " + file, true);
    return false;
  }
  savedFile = file;
  showsPaths = isStale = true;
  savedText = Json::Write(levelConfig);
  std::string problem = levelConfig.Problem();
  if (problem.empty()) Tell(Text::Format("Saved level {0}", number));
  else Tell(Text::Format("Saved level {0}, which can't be played yet: {1}", number, problem), true);
  return true;
}

void LevelEditorUI::Leave(const std::string& what, Action<> go) {
  if (InputField* box = InputField::Current()) box->Unfocus();
  if (isStale) LateUpdate();
  if (!isChanged) return go();
  question->Ask(Text::Format("Level {0} has changes that are not saved.", LevelIndex() + 1),
                {{"Save", Do(this, [this, go] {
                    if (SaveLevel()) go();
                  })},
                 {what + " without saving", go},
                 {"Cancel", Do(this, [this] { OnLevelLoaded(); })}});
}

// ---- Test play

static Task<> GoToGame() {
  co_await Scenes::LoadAsync("Main");
  co_await Scenes::LoadAsync("LevelTest", true);
}

void LevelEditorUI::Return() { Scenes::LoadAsync("LevelToolScene"); }

void LevelEditorUI::Play() {
  std::string problem = levelConfig.Problem();
  if (!problem.empty()) return Tell("This level can't be played: " + problem, true);
  auto usesOthers = [](const PathInfo& path) {
    bool hasChain = !path.fixedBalls.empty() || !path.patternInfo.patternIds.empty();
    return hasChain && !(path.fixedBallInfos.empty() && path.fixedBallInfos_1.empty() && path.fixedBallInfos_2.empty() && path.centerFixedBallInfos.empty());
  };
  if (std::ranges::any_of(levelConfig.pathInfos, usesOthers)) BackupData();
  for (PathInfo& path : levelConfig.pathInfos) {
    if (!usesOthers(path)) continue;
    path.fixedBallInfos.clear();
    path.fixedBallInfos_1.clear();
    path.fixedBallInfos_2.clear();
    path.centerFixedBallInfos.clear();
  }
  // What is only played stays as it is: the script that writes levels leaves alone what was saved here.
  if (isStale) LateUpdate();
  bool isInFile = showsPaths && !isChanged && savedFile == LevelFiles::PathOf(LevelIndex()) && LevelFiles::OwnsFile(LevelIndex());
  if (!isInFile && !SaveLevel()) return;
  EControl::KeepScreenSize();
  SetEditorPlay(true);
  SetPlayLevelIndex(LevelIndex());
  GameManager::StartLevel = LevelIndex() + 1;
  GoToGame();
}

// ---- Changes

void LevelEditorUI::BackupData() {
  snapshots.Keep(levelConfig, LevelIndex());
  Tell("");
  Changed();
}

void LevelEditorUI::Undo() {
  int index = LevelIndex();
  bool found = snapshots.Undo(levelConfig, index);
  TakeBack(found, index);
}
void LevelEditorUI::Redo() {
  int index = LevelIndex();
  bool found = snapshots.Redo(levelConfig, index);
  TakeBack(found, index);
}

// A step back may lead to the level that was edited before: then that one is saved next, and no other.
void LevelEditorUI::TakeBack(bool found, int levelIndex) {
  if (InputField* box = InputField::Current()) box->Unfocus();
  if (!found) return;
  Tell("");
  if (levelIndex != LevelIndex()) {
    SetLevelIndex(levelIndex);
    std::optional<LevelConfig> saved = LevelFiles::Read(levelIndex);
    savedFile = LevelFiles::PathOf(levelIndex);
    savedText = saved ? Json::Write(*saved) : "";
    Tell(Text::Format("Back in level {0}", levelIndex + 1));
  }
  showsPaths = isStale = true;
  OnLevelLoaded();
}

void LevelEditorUI::OnPatterns() {
  bool shows = !patternsPage->ActiveSelf();
  patternsPage->SetActive(shows);
  pathsPage->SetActive(!shows);
  buttonPatterns->GetInChildren<Label>()->SetText(shows ? "Paths" : "Patterns");
  Changed();
}

// ---- What there is to tell

std::string LevelEditorUI::GetInfo() const {
  Map<std::string, int> balls, covers;
  for (const PathInfo& path : levelConfig.pathInfos)
    for (const FixedBallInfo& ball : path.fixedBalls) {
      balls[NameOf(ball.style)]++;
      if (ball.obstacle != ExtraObstacleType::None) covers[NameOf(ball.obstacle)]++;
    }
  Json::Form form{.objects = true, .indented = true};
  return Json::Write(balls, form) + "\n" + Json::Write(covers, form);
}

void LevelEditorUI::Tell(const std::string& message, bool isProblem) {
  textMessage->SetText(message);
  textMessage->SetColor(isProblem ? WRONG : DIM);
}
