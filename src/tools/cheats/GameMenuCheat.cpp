// GameMenuCheat.cpp: goes from level to level in a test play, and opens, changes and saves the map.
#include "tools/cheats/GameMenuCheat.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/screen/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "levelscreens/result/ShowPopupController.h"
#include "tools/ballrows/ListClipboard.h"
#include "tools/cheats/MapPictures.h"
#include "tools/cheats/TestResult.h"
#include "tools/editor/EControl.h"
#include "tools/editor/EIngameTab.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/LevelList.h"
#include "tools/pathtool/EditPathManager.h"
#include "tools/pathtool/InputPosition.h"
#include "tools/pathtool/MoveableManager.h"

// Links the buttons and keys beside a test play to the map tool and the session. Steps that could
// lose changes of the map are passed as callbacks through Leave or Save, because the question is
// answered in a later frame; code written after such a call may run before the answer. Two
// conditions steer the rest: hasBegun keeps panels and keys off until a level is there, and
// Tool().isEditing decides whether a command acts on the map or on the running level. The session
// and the box count levels from 1, while LevelFiles and LevelEditorUI count from 0.
ENUM_NAMES(ToolPhoneModel)
FIELDS_OF(GameMenuCheat, wide, narrow, leftPanel, eIngameTabs, eIngameViewers, inputLevel, buttonUndo, buttonRedo, buttonSave,
          buttonEditPath, changedMark, inputPositionGroup, textMessage, question)
METHODS_OF(GameMenuCheat, OnTab, OnShape, OnEditor, OnNext, OnBack, OnReplay, OnSave, OnEditPath, OnCommand, OnBossPlace,
           OnCopyPattern, OnPastePattern, OnWin, OnAutoPlay)

// ---- Life

void GameMenuCheat::Awake() {
  // The model is static, so a new panel takes up the shape that was chosen before it existed.
  OnShape(int(toolPhoneModel));
  OnTab(0);
  Engine::AskBeforeClosing(&MayClose);
}

void GameMenuCheat::Start() {
  leftPanel->SetActive(false);
  inputPositionGroup->SetActive(false);
  Tool().OnSelectedPointChanged.Add(this, &GameMenuCheat::OnSelectedPointChanged);
  Tool().OnProblem.Add(this, &GameMenuCheat::Warn);
  Tool().OnTakenBack.Add(this, &GameMenuCheat::Tell);
  inputLevel->onSubmit.Add(this, &GameMenuCheat::OnLevelTyped);
}

void GameMenuCheat::OnEnable() { Listen(LevelEvents::OnLevelLoaded, &GameMenuCheat::OnLevelLoaded); }
// MayClose reaches the panel through I, so the hook must go when the panel does.
void GameMenuCheat::OnDestroy() { Engine::AskBeforeClosing(nullptr); }

void GameMenuCheat::Update() {
  // This comes before ShowPanelsThatFit, which reads hasBegun, so the panels appear in the same
  // frame in which the level is found.
  if (!hasBegun) BeginOnceLevelIsThere();
  ShowPanelsThatFit();
  // An open question blocks the keys too, so F5 or F2 can't start a second step while the first
  // still waits for its answer.
  if (!hasBegun || EQuestion::IsOpen()) return;
  ReadKeys();
  ShowState();
}

// While the game is still starting, the designer can't edit or replay anything: there is no level yet.
void GameMenuCheat::BeginOnceLevelIsThere() {
  // The check is repeated in each frame until a level is there. After that hasBegun stays true, so
  // the map opens by itself for the first level at most.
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
  // The comparison avoids a call of SetActive in each frame in which nothing changes.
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
  // The buttons can lag behind the map by this pause, and Ctrl+S doesn't look at them at all, so
  // OnSave checks isEditing itself.
  if (Clock::RealTime() - lookedAt < PAUSE) return;
  lookedAt = Clock::RealTime();
  buttonSave->SetInteractable(Tool().isEditing);
  buttonEditPath->SetInteractable(!Tool().isEditing);
  buttonUndo->SetInteractable(Tool().CanUndo());
  buttonRedo->SetInteractable(Tool().CanRedo());
  const bool isChanged = Tool().IsChanged();
  if (changedMark->ActiveSelf() != isChanged) changedMark->SetActive(isChanged);
}

void GameMenuCheat::Tell(const std::string& message) {
  textMessage->SetText(message);
  textMessage->SetColor(LevelEditorUI::DIM);
}

void GameMenuCheat::Warn(const std::string& problem) {
  textMessage->SetText(problem);
  textMessage->SetColor(LevelEditorUI::WRONG);
}

// Tab i belongs to viewer i. The list of viewers must be at least as long as the list of tabs, or
// at() throws.
void GameMenuCheat::OnTab(int index) {
  for (int i = 0; i < int(eIngameTabs.size()); i++) {
    if (i == index) eIngameTabs[size_t(i)]->SetActive();
    else eIngameTabs[size_t(i)]->SetNormal();
    eIngameViewers.at(size_t(i))->SetActive(i == index);
  }
}

void GameMenuCheat::OnShape(int model) {
  toolPhoneModel = ToolPhoneModel(model);
  if (toolPhoneModel == ToolPhoneModel::None) return Device::SetWindowSize(EControl::ScreenSize());
  const int height = Device::ScreenSize().y;
  // The height of the screen is kept and the width follows from it. None has no entry in
  // aspectList, hence model - 1: Ipad is 2 and finds 0.75, which makes a window 810 wide on a
  // screen 1080 high.
  Device::SetWindowSize({int(aspectList[model - 1] * float(height)), height});
}

// ---- Which level, and back

bool GameMenuCheat::MayClose() {
  // The answer to the question comes later, so closing is refused for now, and Quit follows from
  // the answer.
  if (!Tool().IsChanged()) return true;
  I->Leave("Close", [] { Engine::Quit(); });
  return false;
}

void GameMenuCheat::ShowLevelNumber() { inputLevel->SetText(std::to_string(Session()->LevelIndex), false); }

// Without changes `go` runs at once. Otherwise the answer decides: "Save" hands `go` to Save,
// where a failed write drops it; the second answer forgets the changes before it goes on; "Cancel"
// drops `go` and puts the number of the open level back, because the designer may have typed
// another one.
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

// Takes an index from 0: for 6, the editor gets 6 and the session 7. The list is read again and
// the level checked inside the callback, so a map that was saved on the way is already in its
// file. If the level has a problem, the session stays on the old one.
void GameMenuCheat::GoTo(int levelIndex) {
  Leave("Go on", Do(this, [this, levelIndex] {
    LevelList::ReadAgain();
    std::string problem = LevelFiles::Problem(levelIndex);
    if (!problem.empty()) {
      ShowLevelNumber();
      return Warn(Text::Format("Level {0} can't be played: {1}", levelIndex + 1, problem));
    }
    LevelEditorUI::SetPlayLevelIndex(levelIndex);
    LevelEditorUI::SetLevelIndex(levelIndex);
    Session()->LevelIndex = levelIndex + 1;
    ShowPopupController::PlayAgain();
  }));
}

static int OpenLevelIndex() { return Session()->LevelIndex - 1; }  // The session counts levels from 1.

void GameMenuCheat::OnNext() { GoTo(OpenLevelIndex() + 1); }
// On level 1 the index would become -1; max makes it 0, so level 1 is started again.
void GameMenuCheat::OnBack() { GoTo(std::max(0, OpenLevelIndex() - 1)); }
void GameMenuCheat::OnLevelTyped(const std::string& text) {
  // Text that is no number, zero and negative numbers are ignored.
  if (auto number = Text::ToInt(text); number && *number > 0) GoTo(int(*number) - 1);
}

void GameMenuCheat::OnReplay() {
  MapPictures& pictures = *Get<MapPictures>();
  // While pictures are being taken, this press just ends that. Stop itself plays the designer's
  // level again, so nothing more may follow here.
  if (pictures.IsRunning()) return pictures.Stop();
  if (!Tool().IsChanged()) return PlayAgain();
  Save({this, &GameMenuCheat::PlayAgain});
}

void GameMenuCheat::PlayAgain() {
  std::string problem = LevelFiles::Problem(OpenLevelIndex());
  Session()->ResetLastLoadPath();  // So that the file is read again: a script may have written it.
  if (problem.empty()) return ShowPopupController::PlayAgain();
  // The check is needed because OnEditPath, with the map open, goes to OnReplay, which leads back
  // here. The warning comes last, since OnEditPath clears the message.
  if (!Tool().isEditing) OnEditPath();
  Warn("This level can't be played: " + problem);
}

void GameMenuCheat::Save(Action<> then) {
  std::string file = LevelFiles::OwnPath(OpenLevelIndex());
  question->AskToReplace(file, Do(this, [this, file, then] { Write(file, then); }), {this, &GameMenuCheat::ShowLevelNumber});
}

void GameMenuCheat::Write(const std::string& file, Action<> then) {
  // Only a failed write ends the step here, so that `then` can't leave a map that isn't saved. A
  // map with a problem is still written, with a warning, and `then` follows.
  const std::string failure = Tool().SaveInto(file);
  if (!failure.empty()) {
    ShowLevelNumber();  // The map stays open, but the box may show the number of the next level already.
    return Warn(failure);
  }
  std::string problem = LevelFiles::Problem(Tool().level);
  int number = Session()->LevelIndex;
  if (problem.empty()) Tell(Text::Format("Saved level {0}", number));
  else Warn(Text::Format("Saved level {0}, which can't be played yet: {1}", number, problem));
  then();
}

void GameMenuCheat::OnSave() {
  if (Tool().isEditing) Save();
}

void GameMenuCheat::OnLevelLoaded() {
  ShowLevelNumber();
  leftPanel->SetActive(false);
  inputPositionGroup->SetActive(false);
}

// ---- The map

void GameMenuCheat::OnEditPath() {
  MapPictures& pictures = *Get<MapPictures>();
  if (pictures.IsRunning()) return pictures.Stop();
  // With the map open, F2 and the button act as a replay, so changes are saved before the level
  // starts.
  if (Tool().isEditing) return OnReplay();
  BaseMenu::PopAllLayer(eUILayer::Popup);  // Such as the pause, which would lie over the map.
  Get<TestResult>()->Clear();
  Tell("");
  Tool().SetupPath();
  leftPanel->SetActive(true);
}

// Asks nothing about changes. The caller must have gone through Leave first, as MapPictures does.
void GameMenuCheat::CloseMap() {
  Tool().StopEditing();
  leftPanel->SetActive(false);
}

void GameMenuCheat::OnCommand(const std::string& name) {
  Tell("");
  // The method is looked up by its name while the program runs, so the name given by a button must
  // match one that EditPathManager lists.
  if (Tool().isEditing) Tool().CallNamed(name);
}

void GameMenuCheat::OnBossPlace() {
  Tell("");
  if (Tool().isEditing) MoveableManager::I->AddPlace();
}

void GameMenuCheat::OnCopyPattern() {
  // Copying only reads the list, so unlike pasting it doesn't ask for an open map.
  ListClipboard::Copy(Tool().level.mapItems);
  Tell(Text::Format("{0} things are on the clipboard", Tool().level.mapItems.size()));
}

void GameMenuCheat::OnPastePattern() {
  if (!Tool().isEditing) return;
  auto items = ListClipboard::Read<MapItemConfig>();
  if (!items) return Warn("The clipboard holds no things of a map");
  // The clipboard replaces the whole list and adds nothing to it: 5 things on the map and 3 on the
  // clipboard leave 3.
  Tool().Change([&](LevelConfig& level) { level.mapItems = *items; });
}

void GameMenuCheat::OnSelectedPointChanged() {
  // Without a selected point the group is hidden, and Setup is skipped.
  inputPositionGroup->SetActive(bool(Tool().currentPoint));
  if (Tool().currentPoint) inputPositionGroup->Setup();
}

// ---- The running level

void GameMenuCheat::OnWin() {
  if (!Tool().isEditing && !Session()->IsEnd()) Session()->CheatWin();
}
void GameMenuCheat::OnAutoPlay() {
  // Reads levelConfig without a check, so a level must be loaded. The panels stay hidden until
  // BeginOnceLevelIsThere has found one.
  if (!Tool().isEditing && Session()->levelConfig->towerMoveType != GunType::Pvp) AutoPlayController::I->RunAutoPlay();
}
