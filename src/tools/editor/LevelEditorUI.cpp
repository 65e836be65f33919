#include "tools/editor/LevelEditorUI.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "gameplay/session/EditedLevel.h"
#include "player/TestPlay.h"
#include "startup/GameManager.h"
#include "tools/editor/BallPalette.h"
#include "tools/editor/BallRow.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EPatternItem.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelBatch.h"
#include "tools/editor/LevelChanges.h"
#include "tools/editor/LevelFiles.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(LevelEditorUI, palette, question, views, textMessage, textStatistic, pathsPage, patternsPage, patterns, buttonPatterns,
          isDrawMode)
METHODS_OF(LevelEditorUI, OnPatterns, OnMap, OnNew, OnGame)

// ---- Preferences

static std::string Own(const char* key) { return LevelEditorUI::windowPrefix + key; }

bool LevelEditorUI::EditorPlay() { return TestPlay::On(); }
void LevelEditorUI::SetEditorPlay(bool on) { TestPlay::Set(on); }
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
  Pointer::CountAll(this);
}

void LevelEditorUI::Start() { LoadLevel(); }
void LevelEditorUI::OnDestroy() { Engine::AskBeforeClosing(nullptr); }

bool LevelEditorUI::MayClose() {
  if (!IsInstanceValid()) return true;
  I->Settle();
  if (!I->isChanged && !I->patterns->IsChanged()) return true;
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
    if (EPatternItem* pattern = EPatternItem::Current()) pattern->Save();
    else SaveLevel();
    return;
  }
  if (Input::KeyTyped(eKey::F5)) return Play();
  if (Input::KeyTyped(eKey::F2)) return OnMap();
  if (Input::KeyTyped(eKey::Escape) && !IsAnythingOpen()) return patternsPage->ActiveSelf() ? OnPatterns() : OnGame();
  if (Input::KeyDown(eKey::Space))
    if (BallRow* row = BallRow::Focused()) row->OnAdd();
  if (Input::KeyDown(eKey::Delete))
    if (EPathBall* ball = EPathBall::UnderMouse()) ball->TakeAway();
}

// Which Escape closes.
bool LevelEditorUI::IsAnythingOpen() const {
  auto isOpen = [](const Dropdown* choice) { return choice->list->ActiveInTree(); };
  return InputField::Current() || EControl::I->Get<LevelBatch>()->Many->ActiveSelf() ||
         std::ranges::any_of(object->GetAllInChildren<Dropdown>(), isOpen);
}

void LevelEditorUI::Update() {
  if (!EQuestion::IsOpen()) ReadKeys();
}

void LevelEditorUI::LateUpdate() {
  if (!std::exchange(isStale, false)) return;
  isChanged = Json::Write(levelConfig) != savedText;
  Steps().Guard(levelConfig, isChanged);
  textStatistic->SetText(GetInfo());
  RecordView::RefreshBelow(views);
}

// ---- Files

void LevelEditorUI::LoadLevel() {
  ShowPatterns(false);  // a level that is opened is also seen
  BallRow::ClearSelected();
  std::string problem;
  LevelFiles::ReadList();
  std::optional<LevelConfig> read = LevelFiles::Open(LevelIndex(), problem);
  bool isFirst = !read && levelConfig.pathInfos.empty();  // there is none to copy
  showsPaths = read || (isFirst && problem.empty());
  if (read) levelConfig = std::move(*read);
  else if (isFirst) levelConfig = LevelFiles::New();
  if (levelConfig.starScore.empty()) levelConfig.starScore.assign(3, 0);
  savedFile = LevelFiles::OwnPath(LevelIndex());
  savedText = Json::Write(levelConfig);
  isStale = true;
  std::string left = Steps().Rescue(levelConfig);
  if (!problem.empty()) Tell(problem, true);
  else if (!left.empty()) Tell(left);
  else if (!read) Tell("Not found level file!!!", true);
  else Tell("");
  OnLevelLoaded();
}

// Into the folder that stands in the box now.
bool LevelEditorUI::SaveLevel(Action<> then) { return SaveInto(LevelFiles::OwnPath(LevelIndex()), then); }

bool LevelEditorUI::SaveInto(const std::string& file, Action<> then) {
  return question->AskToReplace(file, Do(this, [this, file, then] { Write(file, then); }), Do(this, [this] { OnLevelLoaded(); }));
}

void LevelEditorUI::Write(const std::string& file, Action<> then) {
  if (file != savedFile) Snapshots::Of(file).Follow(Steps());
  if (std::string failure = LevelFiles::Save(levelConfig, file); !failure.empty()) {
    OnLevelLoaded();  // the editor stays with this level: its bar may show the number of the next one already
    return Tell(failure, true);
  }
  if (file != savedFile && isChanged) Steps().Saved();  // they lie in the other file now
  savedFile = file;
  showsPaths = isStale = true;
  savedText = Json::Write(levelConfig);
  std::string problem = LevelFiles::Problem(levelConfig);
  int number = LevelIndex() + 1;
  if (problem.empty()) Tell(Text::Format("Saved level {0}", number));
  else Tell(Text::Format("Saved level {0}, which can't be played yet: {1}", number, problem), true);
  OnLevelLoaded();
  then();
}

bool LevelEditorUI::IsFromHere() const { return savedFile == LevelFiles::OwnPath(LevelIndex()); }

// A level without changes is read again before it is played: a script may have written it, or another folder was typed.
void LevelEditorUI::TakeFromOthers() {
  if (isStale) LateUpdate();
  if (!isChanged && LevelFiles::IsFromOthers(LevelFiles::PathOf(LevelIndex()))) LoadLevel();
}

void LevelEditorUI::Settle() {
  if (InputField* box = InputField::Current()) box->Unfocus();
  if (isStale) LateUpdate();
}

void LevelEditorUI::Leave(const std::string& what, Action<> go) {
  Settle();
  patterns->Leave(what, Do(this, [this, what, go] { LeaveLevel(what, go); }));
}

// It is saved where it came from: another folder may stand in the box by now.
void LevelEditorUI::LeaveLevel(const std::string& what, Action<> go) {
  if (!isChanged) return go();
  Action<> save = Do(this, [this, go] { SaveInto(savedFile, go); }), stay = Do(this, [this] { OnLevelLoaded(); });
  Action<> forget = Do(this, [this, go] {
    Steps().Forget(levelConfig);
    go();
  });
  question->Ask(Text::Format("Level {0} has changes that are not saved.", LevelIndex() + 1),
                {{"Save", save}, {what + " without saving", forget}, {"Cancel", stay}});
}

// ---- Test play

static Task<> OpenGame() {
  co_await Scenes::LoadAsync("Main");
  co_await Scenes::LoadAsync("LevelTest", true);
}

void LevelEditorUI::Return() { TestPlay::Return(); }

// The game reads patterns from their files.
void LevelEditorUI::Play() { patterns->Leave("Play", {this, &LevelEditorUI::PlayNow}); }

void LevelEditorUI::PlayNow() {
  TakeFromOthers();
  std::string problem = LevelFiles::Problem(levelConfig);
  if (!problem.empty()) return Tell("This level can't be played: " + problem, true);
  WhenSaved({this, &LevelEditorUI::GoToGame});
}

void LevelEditorUI::OnMap() { patterns->Leave("Go on", {this, &LevelEditorUI::OpenMap}); }

void LevelEditorUI::OpenMap() {
  TakeFromOthers();
  std::string problem = EditPathManager::MapOf(levelConfig)->Problem();
  if (!problem.empty()) return Tell("This map can't be shown: " + problem, true);
  WhenSaved(Do(this, [this] {
    EditedLevel::map = EditPathManager::MapOf(levelConfig);
    GoToGame();
  }));
}

// What is only looked at stays as it is: the script that writes levels leaves alone what was saved here.
void LevelEditorUI::WhenSaved(Action<> go) {
  if (isStale) LateUpdate();
  bool isInFile = !isChanged && showsPaths && IsFromHere() && Files::Exists(LevelFiles::PathOf(LevelIndex()));
  if (isInFile) go();
  else SaveLevel(go);
}

void LevelEditorUI::OnGame() {
  Leave("Leave", [] { Scenes::LoadAsync("Main"); });
}

void LevelEditorUI::GoToGame() {
  EControl::KeepScreenSize();
  SetEditorPlay(true);
  SetPlayLevelIndex(LevelIndex());
  GameManager::StartLevel = LevelIndex() + 1;
  OpenGame();
}

// ---- Changes

void LevelEditorUI::BackupData() {
  if (EPatternItem::Current()) BallRow::ClearSelected();
  Steps().Keep(levelConfig);
  Tell("");
  Changed();
}

void LevelEditorUI::OnNew() {
  BackupData();
  levelConfig = LevelFiles::New();
  showsPaths = true;
  OnLevelLoaded();
}

void LevelEditorUI::Undo() {
  if (EPatternItem* pattern = EPatternItem::Current()) return pattern->Undo();
  LevelConfig before = levelConfig;
  TakeBack(Steps().Undo(levelConfig), before, "Taken back: ");
}
void LevelEditorUI::Redo() {
  if (EPatternItem* pattern = EPatternItem::Current()) return pattern->Redo();
  LevelConfig before = levelConfig;
  TakeBack(Steps().Redo(levelConfig), before, "Brought again: ");
}
bool LevelEditorUI::CanUndo() const {
  const EPatternItem* pattern = EPatternItem::Current();
  return (pattern ? pattern->Steps() : Steps()).CanUndo();
}
bool LevelEditorUI::CanRedo() const {
  const EPatternItem* pattern = EPatternItem::Current();
  return (pattern ? pattern->Steps() : Steps()).CanRedo();
}

void LevelEditorUI::TakeBack(bool found, const LevelConfig& before, const char* said) {
  if (InputField* box = InputField::Current()) box->Unfocus();
  if (!found) return;
  Tell(said + NameChanges(before, levelConfig));
  showsPaths = isStale = true;
  OnLevelLoaded();
}

void LevelEditorUI::OnPatterns() {
  if (patternsPage->ActiveSelf()) patterns->Leave("Go back", Do(this, [this] { ShowPatterns(false); }));
  else ShowPatterns(true);
}

void LevelEditorUI::ShowPatterns(bool on) {
  if (patternsPage->ActiveSelf() == on) return;
  patternsPage->SetActive(on);
  pathsPage->SetActive(!on);
  buttonPatterns->GetInChildren<Label>()->SetText(on ? "Paths" : "Patterns");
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
