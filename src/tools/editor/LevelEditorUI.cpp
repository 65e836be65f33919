// LevelEditorUI.cpp: opens, changes, saves and plays the level that the designer is working on.
#include "tools/editor/LevelEditorUI.h"

#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/layouts/Scenes.h"
#include "engine/ui/InputField.h"
#include "level/config/EditedLevel.h"
#include "player/levels/TestPlay.h"
#include "startup/GameManager.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/ballrows/BallRow.h"
#include "tools/ballrows/EPatternArea.h"
#include "tools/ballrows/EPatternItem.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EQuestion.h"
#include "tools/levelfiles/LevelChanges.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/LevelList.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(LevelEditorUI, palette, question, views, textMessage, textStatistic, pathsPage, patternsPage, patterns, buttonPatterns,
          isDrawMode)
METHODS_OF(LevelEditorUI, OnPatterns, OnMap, OnNew, OnGame)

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
  I->EndTyping();
  if (!I->isChanged && !I->patterns->IsChanged()) return true;
  I->Leave("Close", [] { Engine::Quit(); });
  return false;
}

void LevelEditorUI::BringUpToDate() {
  if (!isStale) return;
  isStale = false;
  isChanged = edited.IsChanged();
  edited.Guard();
  patterns->Guard();
  textStatistic->SetText(GetInfo());
  RecordView::RefreshBelow(views);
}

// ---- Files

void LevelEditorUI::LoadLevel() {
  ShowPatterns(false);
  BallRow::ClearSelected();
  LevelList::ReadAgain();
  patternsForPaths = LevelFiles::Patterns();
  DesignFile::Content<LevelConfig> file = LevelFiles::Open(LevelIndex());
  const bool isThere = file.record.has_value();
  const bool hasNothingToCopy = levelConfig.pathInfos.empty();  // The editor has just been opened.
  const bool isNew = !isThere && hasNothingToCopy;
  showsPaths = isThere || (isNew && file.problem.empty());
  if (isThere) levelConfig = std::move(*file.record);
  else if (isNew) levelConfig = LevelFiles::New();
  FillStarScores();
  const std::string unsavedChanges = edited.Opened(LevelFiles::OwnPath(LevelIndex()));
  openings++;
  isStale = true;
  if (!file.problem.empty()) Warn(file.problem);
  else if (!unsavedChanges.empty()) Tell(unsavedChanges);
  else if (!isThere) Warn("Not found level file!!!");
  else Tell("");
  OnLevelLoaded();
}

// The game refuses a level without three scores. They are no change of the designer's, but "Play" and "Map" save them.
void LevelEditorUI::FillStarScores() {
  const std::vector<int> usual = LevelFiles::New().starScore;
  std::vector<int>& scores = levelConfig.starScore;
  lacksScores = scores.size() < usual.size();
  while (scores.size() < usual.size()) scores.push_back(usual[scores.size()]);
}

bool LevelEditorUI::SaveLevel(Action<> then) { return SaveInto(LevelFiles::OwnPath(LevelIndex()), then); }

bool LevelEditorUI::SaveInto(const std::string& file, Action<> then) {
  return question->AskToReplace(file, Do(this, [this, file, then] { Write(file, then); }), Do(this, [this] { OnLevelLoaded(); }));
}

void LevelEditorUI::Write(const std::string& file, Action<> then) {
  const std::string failure = edited.SaveInto(file);
  if (!failure.empty()) {
    OnLevelLoaded();  // The editor stays with this level, but its bar may show the number of the next one already.
    return Warn(failure);
  }
  lacksScores = false;
  showsPaths = true;
  isStale = true;
  std::string problem = LevelFiles::Problem(levelConfig);
  int number = LevelIndex() + 1;
  if (problem.empty()) Tell(Text::Format("Saved level {0}", number));
  else Warn(Text::Format("Saved level {0}, which can't be played yet: {1}", number, problem));
  OnLevelLoaded();
  then();
}

bool LevelEditorUI::IsFromHere() const { return edited.Path() == LevelFiles::OwnPath(LevelIndex()); }

// A level without changes is read again before it is played: a script may have written it, or another folder was typed.
void LevelEditorUI::ReadAgainIfOthersWrote() {
  BringUpToDate();
  if (!isChanged && LevelFiles::IsFromOthers(LevelFiles::PathOf(LevelIndex()))) LoadLevel();
}

static void LeaveBox() {
  if (InputField* box = InputField::Current()) box->Unfocus();
}

void LevelEditorUI::EndTyping() {
  LeaveBox();
  BringUpToDate();
}

void LevelEditorUI::Leave(const std::string& what, Action<> go) {
  EndTyping();
  patterns->Leave(what, Do(this, [this, what, go] { LeaveLevel(what, go); }));
}

// The level is saved into the file that it came from: the designer may have typed another folder since.
void LevelEditorUI::LeaveLevel(const std::string& what, Action<> go) {
  if (!isChanged) return go();
  Action<> save = Do(this, [this, go] { SaveInto(edited.Path(), go); });
  Action<> stay = Do(this, [this] { OnLevelLoaded(); });
  Action<> forget = Do(this, [this, go] {
    edited.Forget();
    Changed();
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

// The game reads patterns from their files, so the designer has to save them before, or to give their changes up.
void LevelEditorUI::Play() { patterns->Leave("Play", {this, &LevelEditorUI::PlayNow}); }

void LevelEditorUI::PlayNow() {
  ReadAgainIfOthersWrote();
  std::string problem = LevelFiles::Problem(levelConfig);
  if (!problem.empty()) return Warn("This level can't be played: " + problem);
  SaveIfNeeded({this, &LevelEditorUI::GoToGame});
}

void LevelEditorUI::OnMap() { patterns->Leave("Go on", {this, &LevelEditorUI::OpenMap}); }

void LevelEditorUI::OpenMap() {
  ReadAgainIfOthersWrote();
  std::string problem = EditPathManager::MapOf(levelConfig)->Problem();
  if (!problem.empty()) return Warn("This map can't be shown: " + problem);
  SaveIfNeeded(Do(this, [this] {
    EditedLevel::map = EditPathManager::MapOf(levelConfig);
    GoToGame();
  }));
}

// A level that the designer only looks at is not saved. Saving would mark it as made by a designer, and the script that writes
// the game's levels would leave it alone from then on.
void LevelEditorUI::SaveIfNeeded(Action<> go) {
  BringUpToDate();
  bool isInFile = !isChanged && !lacksScores && showsPaths && IsFromHere() && Files::Exists(LevelFiles::PathOf(LevelIndex()));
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
  edited.Keep();
  Tell("");
  Changed();
}

void LevelEditorUI::OnNew() {
  BackupData();
  levelConfig = LevelFiles::New();
  showsPaths = true;
  openings++;
  OnLevelLoaded();
}

void LevelEditorUI::Undo() {
  if (EPatternItem* pattern = EPatternItem::Current()) return pattern->Undo();
  const LevelConfig before = levelConfig;
  const bool hasStep = edited.Undo();
  LeaveBox();
  if (hasStep) ShowStep("Taken back: ", before);
}
void LevelEditorUI::Redo() {
  if (EPatternItem* pattern = EPatternItem::Current()) return pattern->Redo();
  const LevelConfig before = levelConfig;
  const bool hasStep = edited.Redo();
  LeaveBox();
  if (hasStep) ShowStep("Brought again: ", before);
}
bool LevelEditorUI::CanUndo() const {
  const EPatternItem* pattern = EPatternItem::Current();
  return pattern ? pattern->CanUndo() : edited.CanUndo();
}
bool LevelEditorUI::CanRedo() const {
  const EPatternItem* pattern = EPatternItem::Current();
  return pattern ? pattern->CanRedo() : edited.CanRedo();
}

void LevelEditorUI::ShowStep(const char* said, const LevelConfig& before) {
  Tell(said + NameChanges(before, levelConfig));
  showsPaths = true;
  isStale = true;
  OnLevelLoaded();
}

void LevelEditorUI::OnPatterns() {
  if (patternsPage->ActiveSelf()) patterns->Leave("Go back", Do(this, [this] { ShowPatterns(false); }));
  else ShowPatterns(true);
}

void LevelEditorUI::ShowPatterns(bool on) {
  if (patternsPage->ActiveSelf() == on) return;
  if (!on) patternsForPaths = LevelFiles::Patterns();  // The designer may have made new ones.
  patternsPage->SetActive(on);
  pathsPage->SetActive(!on);
  buttonPatterns->GetInChildren<Label>()->SetText(on ? "Paths" : "Patterns");
  Changed();
}

// ---- Texts for the designer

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

void LevelEditorUI::Tell(const std::string& message) {
  textMessage->SetText(message);
  textMessage->SetColor(DIM);
}

void LevelEditorUI::Warn(const std::string& problem) {
  textMessage->SetText(problem);
  textMessage->SetColor(WRONG);
}
