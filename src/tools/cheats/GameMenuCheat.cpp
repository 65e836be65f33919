// GameMenuCheat.cpp: the panels beside a level that is played from the level editor.
#include "tools/cheats/GameMenuCheat.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/render/Device.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/SpawnEnergyBooster.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/AutoPlayController.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/powers/RandomPowwerManager.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "startup/GameManager.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EIngameTab.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"
#include "tools/editor/ListClipboard.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/InputPosition.h"
#include "tools/pathtool/MoveableManager.h"
#include "tools/testing/TestManager.h"

ENUM_NAMES(ToolPhoneModel)
FIELDS_OF(GameMenuCheat, wide, narrow, leftPanel, eIngameTabs, eIngameViewers, inputLevel, inputCapture, inputFieldStartGunPos,
          inputGridSize, inputScaleSpeed, inputStreakThunder, inputStreakColorBursh, inputStreakRocket, pathComboToggle, gridToggle,
          rulerToggle, rulers, buttonUndo, buttonRedo, buttonSave, buttonEditPath, buttonCapture, changedMark, inputPositionGroup,
          textPlayingTime, textResult, textMessage, question)
METHODS_OF(GameMenuCheat, OnTab, OnEditor, OnNext, OnBack, OnReplay, OnSave, OnEditPath, OnCommand, OnCopyPattern, OnPastePattern,
           OnWin, OnAutoPlay, OnShape, CaptureLevel)

namespace {
// The number that the designer has typed, brought into the range from `least` to `most`.
float Number(const InputField* box, float least, float most) {
  return Clamp(float(Text::ToFloat(box->Text()).value_or(0)), least, most);
}
}  // namespace

// ---- Life

void GameMenuCheat::Awake() {
  OnShape(int(toolPhoneModel));
  OnTab(0);
  Engine::AskBeforeClosing(&MayClose);
}

void GameMenuCheat::Start() {
  leftPanel->SetActive(false);
  inputPositionGroup->SetActive(false);
  ShowSettings();
  Tool().OnSelectedPointChanged.Add(this, &GameMenuCheat::OnSelectedPointChanged);
  Tool().OnProblem.Add(this, &GameMenuCheat::OnProblem);
  Tool().OnTakenBack.Add(this, &GameMenuCheat::OnTakenBack);
  inputLevel->onSubmit.Add(this, &GameMenuCheat::OnLevelTyped);
  Tool().OnReloaded.Add(this, &GameMenuCheat::ShowGunAngle);
  inputFieldStartGunPos->onChanged.Add(this, &GameMenuCheat::OnGunAngleTyped);
  inputFieldStartGunPos->onEndEdit.Add(this, &GameMenuCheat::ShowGunAngle);
  for (InputField* box :
       {inputGridSize.Get(), inputScaleSpeed.Get(), inputStreakThunder.Get(), inputStreakColorBursh.Get(), inputStreakRocket.Get()})
    box->onEndEdit.Add(this, &GameMenuCheat::OnSettingTyped);
  pathComboToggle->onChanged.Add([](bool on) { SpawnEnergyBooster::SetSpawnPowerOnCombo(on); });
  gridToggle->onChanged.Add([](bool on) { Tool().SetisShowGrid(on); });
  rulerToggle->onChanged.Add([](bool on) { I->rulers->SetActive(on); });
}

void GameMenuCheat::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &GameMenuCheat::OnLevelLoaded);
  Listen(LevelEvents::OnStartPushDone, &GameMenuCheat::OnStartPushDone);
  Listen(LevelEvents::OnEndLevel, &GameMenuCheat::OnEndLevel);
  // The closing show of a level still adds points, and OnWin comes after it.
  Listen(LevelEvents::OnWin, &GameMenuCheat::OnEndLevel);
}
void GameMenuCheat::OnDestroy() { Engine::AskBeforeClosing(nullptr); }

void GameMenuCheat::Update() {
  if (!hasBegun) BeginOnceLevelIsThere();
  ShowPanelsThatFit();
  if (!hasBegun || EQuestion::IsOpen()) return;
  ReadKeys();
  ShowState();
}

// While the game is still starting, the designer can't edit or replay anything: there is no level yet.
void GameMenuCheat::BeginOnceLevelIsThere() {
  if (!Session()->levelConfig) return;
  hasBegun = true;
  const bool isForMapOnly = Session()->isPreview;  // The designer has pressed "Map" in the level editor, not "Play".
  if (!isForMapOnly) return;
  ShowLevelNumber();
  OnEditPath();
}

void GameMenuCheat::ShowPanelsThatFit() {
  constexpr float NEEDED_WIDTH = 900;  // Units that the panels and the level need side by side.
  const bool isWide = object->Size().x >= NEEDED_WIDTH;
  const bool showsWide = hasBegun && isWide;
  const bool showsNarrow = hasBegun && !isWide;
  if (wide->ActiveSelf() != showsWide) wide->SetActive(showsWide);
  if (narrow->ActiveSelf() != showsNarrow) narrow->SetActive(showsNarrow);
}

void GameMenuCheat::ReadKeys() {
  const bool control = Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl);
  if (Input::KeyDown(eKey::F5)) return OnReplay();
  if (Input::KeyDown(eKey::F2)) return OnEditPath();
  if (control && Input::KeyDown(eKey::S)) OnSave();
}

// Shows whether the map has changes, and which buttons can be pressed. Looking for changes turns the whole level into text, so
// this is not done in each frame.
void GameMenuCheat::ShowState() {
  constexpr double PAUSE = 0.25;  // Seconds.
  if (Clock::RealTime() - lookedAt < PAUSE) return;
  lookedAt = Clock::RealTime();
  isChanged = Tool().IsChanged();
  buttonSave->SetInteractable(Tool().isEditing);
  buttonEditPath->SetInteractable(!Tool().isEditing);
  buttonUndo->SetInteractable(Tool().CanUndo());
  buttonRedo->SetInteractable(Tool().CanRedo());
  if (changedMark->ActiveSelf() != isChanged) changedMark->SetActive(isChanged);
}

void GameMenuCheat::Tell(const std::string& message, bool isProblem) {
  textMessage->SetText(message);
  textMessage->SetColor(isProblem ? LevelEditorUI::WRONG : LevelEditorUI::DIM);
}

void GameMenuCheat::OnTab(int index) {
  for (int i = 0; i < int(eIngameTabs.size()); i++) {
    if (i == index) eIngameTabs[size_t(i)]->SetActive();
    else eIngameTabs[size_t(i)]->SetNormal();
    eIngameViewers.at(size_t(i))->SetActive(i == index);
  }
}

// ---- Which level, and back

bool GameMenuCheat::MayClose() {
  if (!Tool().IsChanged()) return true;
  I->Leave("Close", [] { Engine::Quit(); });
  return false;
}

void GameMenuCheat::ShowLevelNumber() { inputLevel->SetText(std::to_string(Session()->LevelIndex), false); }

void GameMenuCheat::Leave(const std::string& what, Action<> go) {
  if (!Tool().IsChanged()) return go();
  Action<> forget = Do(this, [go] {
    Tool().Forget();
    go();
  });
  question->Ask(Text::Format("The map of level {0} has changes that are not saved.", Session()->LevelIndex),
                {{"Save", Do(this, [this, go] { Save(go); })},
                 {what + " without saving", forget},
                 {"Cancel", {this, &GameMenuCheat::ShowLevelNumber}}});
}

void GameMenuCheat::OnEditor() {
  Leave("Go back", [] { LevelEditorUI::Return(); });
}

void GameMenuCheat::GoTo(int levelIndex) {
  Leave("Go on", Do(this, [this, levelIndex] {
    LevelFiles::ReadList();
    std::string problem = LevelFiles::Problem(levelIndex);
    if (!problem.empty()) {
      ShowLevelNumber();
      return Tell(Text::Format("Level {0} can't be played: {1}", levelIndex + 1, problem), true);
    }
    LevelEditorUI::SetPlayLevelIndex(levelIndex);
    LevelEditorUI::SetLevelIndex(levelIndex);
    Session()->LevelIndex = levelIndex + 1;
    ShowPopupController::PlayAgain();
  }));
}

void GameMenuCheat::OnNext() { GoTo(Session()->LevelIndex); }
void GameMenuCheat::OnBack() { GoTo(std::max(0, Session()->LevelIndex - 2)); }
void GameMenuCheat::OnLevelTyped(const std::string& text) {
  if (auto number = Text::ToInt(text); number && *number > 0) GoTo(int(*number) - 1);
}

void GameMenuCheat::OnReplay() {
  if (capture.Running()) return CaptureLevel();
  if (!Tool().IsChanged()) return PlayAgain();
  Save({this, &GameMenuCheat::PlayAgain});
}

// If the level can't be played, for instance because it has no balls yet, its map is opened instead.
void GameMenuCheat::PlayAgain() {
  std::string problem = LevelFiles::Problem(Session()->LevelIndex - 1);
  Session()->ResetLastLoadPath();  // So that the file is read again: a script may have written it.
  if (problem.empty()) return ShowPopupController::PlayAgain();
  if (!Tool().isEditing) OnEditPath();
  Tell("This level can't be played: " + problem, true);
}

void GameMenuCheat::Save(Action<> then) {
  std::string file = LevelFiles::OwnPath(Session()->LevelIndex - 1);
  question->AskToReplace(file, Do(this, [this, file, then] { Write(file, then); }), {this, &GameMenuCheat::ShowLevelNumber});
}

void GameMenuCheat::Write(const std::string& file, Action<> then) {
  const std::string failure = LevelFiles::Save(Tool().level, file);
  if (!failure.empty()) {
    ShowLevelNumber();  // The map stays open, but the box may show the number of the next level already.
    return Tell(failure, true);
  }
  Tool().SetSaved();
  std::string problem = LevelFiles::Problem(Tool().level);
  int number = Session()->LevelIndex;
  if (problem.empty()) Tell(Text::Format("Saved level {0}", number));
  else Tell(Text::Format("Saved level {0}, which can't be played yet: {1}", number, problem), true);
  then();
}

void GameMenuCheat::OnSave() {
  if (Tool().isEditing) Save();
}

void GameMenuCheat::OnEditPath() {
  if (capture.Running()) return CaptureLevel();
  if (Tool().isEditing) return OnReplay();
  BaseMenu::PopAllLayer(eUILayer::Popup);  // Such as the pause, which would lie over the map.
  coPlayingTime.Stop();
  textResult->SetText("");
  Tell("");
  Tool().SetupPath();
  leftPanel->SetActive(true);
}

// ---- The map

void GameMenuCheat::OnCommand(const std::string& name) {
  static const Map<std::string, void (*)()> commands = {{"Undo", [] { Tool().Undo(); }},
                                                        {"Redo", [] { Tool().Redo(); }},
                                                        {"AddNewPath", [] { Tool().AddNewPath(); }},
                                                        {"DeletePath", [] { Tool().DeletePath(); }},
                                                        {"CopyPath", [] { Tool().CopyPath(); }},
                                                        {"PastePath", [] { Tool().PastePath(); }},
                                                        {"Revert", [] { Tool().Revert(); }},
                                                        {"ClearCurvePoints", [] { Tool().ClearCurvePoints(); }},
                                                        {"SameX", [] { Tool().MakeSelectedPointsSameX(); }},
                                                        {"SameY", [] { Tool().MakeSelectedPointsSameY(); }},
                                                        {"SpreadX", [] { Tool().DistributePointByX(); }},
                                                        {"SpreadY", [] { Tool().DistributePointByY(); }},
                                                        {"AddBridge", [] { Tool().AddBridge(); }},
                                                        {"AddTreeHole", [] { Tool().AddTreeHole(); }},
                                                        {"AddGun", [] { Tool().AddGun(); }},
                                                        {"AddDrill", [] { Tool().AddDrill(); }},
                                                        {"AddPlace", [] { MoveableManager::I->AddPlace(); }},
                                                        {"ResetCamera", [] { Tool().ResetCamera(); }},
                                                        {"AddFake", [] { Tool().ShowFakeHolder(); }}};
  Tell("");
  if (Tool().isEditing) commands.At(name)();
}

void GameMenuCheat::OnCopyPattern() { ListClipboard::Copy(Tool().level.mapItems); }

void GameMenuCheat::OnPastePattern() {
  if (!Tool().isEditing) return;
  auto items = ListClipboard::Read<MapItemConfig>();
  if (!items) return Tell("The clipboard holds no things of a map", true);
  Tool().BackupPathData();
  Tool().level.mapItems = std::move(*items);
  Tool().Reload();
}

void GameMenuCheat::OnSelectedPointChanged() {
  inputPositionGroup->SetActive(bool(Tool().currentPoint));
  if (Tool().currentPoint) inputPositionGroup->Setup();
}

// ---- The level in play

void GameMenuCheat::OnLevelLoaded() {
  playingTime = 0;
  UpdatePlayingTime();
  coPlayingTime.Stop();
  inputLevel->SetText(std::to_string(Session()->LevelIndex), false);
  textResult->SetText("");
  leftPanel->SetActive(false);
  inputPositionGroup->SetActive(false);
}

void GameMenuCheat::OnStartPushDone() {
  coPlayingTime.Stop();
  coPlayingTime = StartRoutine(CRPlayingTime());
}

static const char* DuelResult(const RollixController& session) {
  if (!session.winner) return "A draw";
  return session.winner == session.BaseGun ? "Won against the computer" : "The computer has won";
}

static std::string ReasonOfLoss(const RollixController& session) {
  if (session.LoseReason == eLoseReason::OutOfShoot) return "no shots left";
  if (session.LoseReason == eLoseReason::OutOfTime) return "out of time";
  return "the chain reached the hole";
}

void GameMenuCheat::OnEndLevel() {
  coPlayingTime.Stop();
  const RollixController& session = *Session();
  if (session.IsPvp() && session.IsEnd()) return textResult->SetText(DuelResult(session));
  if (session.IsWin())
    textResult->SetText(Text::Format("Won with {0} points\n{1} of 3 stars", session.Score, GameManager::I->GetStar()));
  else if (session.IsLose()) textResult->SetText("Lost: " + ReasonOfLoss(session));
  if (session.IsLose() && playingTime < 1) Tell("Right at the start: the path is shorter than the chain. Lower its Start count");
}

Routine GameMenuCheat::CRPlayingTime() {
  while (true) {
    co_await Seconds(1);
    playingTime++;
    UpdatePlayingTime();
  }
}

void GameMenuCheat::UpdatePlayingTime() {
  int seconds = int(playingTime);
  textPlayingTime->SetText(Text::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
}

void GameMenuCheat::OnWin() {
  if (!Tool().isEditing && !Session()->IsEnd()) Session()->CheatWin();
}
void GameMenuCheat::OnAutoPlay() {
  if (!Tool().isEditing && Session()->levelConfig->towerMoveType != GunType::Pvp) AutoPlayController::I->RunAutoPlay();
}

// ---- Settings

void GameMenuCheat::ShowSettings() {
  inputGridSize->SetText(Text::Number(EditPathManager::gridSize()), false);
  inputScaleSpeed->SetText(Text::Number(EditPathManager::scaleSpeed()), false);
  inputStreakThunder->SetText(std::to_string(RandomPowwerManager::streakThunder()), false);
  inputStreakColorBursh->SetText(std::to_string(RandomPowwerManager::streakColorBrush()), false);
  inputStreakRocket->SetText(std::to_string(RandomPowwerManager::streakRocket()), false);
  pathComboToggle->SetQuietly(SpawnEnergyBooster::SpawnPowerOnCombo());
  gridToggle->SetQuietly(EditPathManager::isShowGrid());
}

void GameMenuCheat::OnSettingTyped() {
  Tool().SetgridSize(Number(inputGridSize, 0.5f, 30));
  EditPathManager::SetscaleSpeed(Number(inputScaleSpeed, 0, 10));
  RandomPowwerManager::SetstreakThunder(int(Number(inputStreakThunder, 0, 10)));
  RandomPowwerManager::SetstreakColorBrush(int(Number(inputStreakColorBursh, 0, 10)));
  RandomPowwerManager::SetstreakRocket(int(Number(inputStreakRocket, 0, 10)));
  ShowSettings();
}

void GameMenuCheat::ShowGunAngle() {
  if (!inputFieldStartGunPos->Focused()) inputFieldStartGunPos->SetText(Text::Number(Tool().level.gunStartAngle), false);
}
void GameMenuCheat::OnGunAngleTyped(const std::string& text) {
  if (!inputFieldStartGunPos->Focused() || !Tool().isEditing) return;
  Tool().BackupPathData();
  Tool().level.gunStartAngle = float(Text::ToFloat(text).value_or(0));
}

void GameMenuCheat::OnShape(int model) {
  toolPhoneModel = ToolPhoneModel(model);
  if (model == 0) return Device::SetWindowSize(EControl::ScreenSize());
  int height = Device::ScreenSize().y;
  Device::SetWindowSize({int(aspectList[model - 1] * float(height)), height});
}

// ---- Pictures of many levels

std::optional<Int2> GameMenuCheat::CaptureRange() {
  auto range = LevelFiles::ParseRange(inputCapture->Text());
  if (!range) Tell("Type the first and the last level, as 5,7", true);
  return range;
}

void GameMenuCheat::CaptureLevel() {
  if (capture.Running()) {
    capture.Stop();
    return EndCapture();
  }
  auto range = CaptureRange();
  if (!range) return;
  Leave("Go on", Do(this, [this, range] {
    buttonCapture->GetInChildren<Label>()->SetText("Stop");
    capture = StartRoutine(CRCaptureLevel2(*range));
  }));
}

// Lays the whole chain of each path out, with its head just before the hole, so that the picture shows all balls.
static void LayOutChains() {
  constexpr float BEFORE_HOLE = 0.5f;  // Units of the world.
  for (PathController* path : Session()->curveControllers)
    for (int i = 0; i < int(path->ballList.size()); i++) {
      BallController* ball = path->ballList[size_t(i)];
      const float distance = std::max(0.0f, path->totalLength - float(i) * Session()->ballSize - BEFORE_HOLE);
      ball->distance = distance;
      ball->targetDistance = distance;
      ball->object->SetPosition(Vec3(path->CalcPositionByDistance(distance)));
      ball->FollowPath();
      ball->ShowObject();
    }
}

// Takes a picture of each level of the range that has a file of its own and is not damaged. The session builds each level, but it
// isn't played.
Routine GameMenuCheat::CRCaptureLevel2(Int2 range) {
  constexpr Int2 SIZE = {1080, 1920};
  const std::string folder = LevelFiles::ProjectFolder() + "/CaptureAll";
  std::string failed = Files::MakeFolder(folder) ? "" : folder;  // What couldn't be written.
  int taken = 0;
  Tool().StopEditing();
  leftPanel->SetActive(false);
  for (int index : LevelFiles::OwnIndexesIn(range)) {
    if (!failed.empty()) break;
    std::optional<LevelConfig> level = LevelFiles::Read(index);
    if (!level || !level->Problem().empty()) continue;
    Tell(Text::Format("Level {0} …", index + 1));
    Session()->LevelIndex = index + 1;
    Session()->ClearLevel();
    Session()->LoadLevel(index, LevelMode::Normal, std::make_shared<LevelConfig>(*level));
    const LevelStop stopsPlay(eStop::Play);
    LayOutChains();
    co_await NextFrame();
    co_await NextFrame();
    if (::BaseGun* gun = Session()->CurrentGun()) gun->HideAim();
    std::string file = Text::Format("{0}/Level {1}.png", folder, index + 1);
    if (TestManager::CaptureTo(file, SIZE)) taken++;
    else failed = file;
  }
  if (failed.empty()) Tell(Text::Format("{0} pictures lie in {1}", taken, folder));
  else Tell("Could not write " + failed, true);
  EndCapture();
}

void GameMenuCheat::EndCapture() {
  buttonCapture->GetInChildren<Label>()->SetText("Take pictures");
  Session()->LevelIndex = LevelEditorUI::PlayLevelIndex() + 1;
  PlayAgain();
}
