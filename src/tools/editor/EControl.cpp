// EControl.cpp: the level editor's bar: chooses the level and its folder, and passes presses of buttons on to LevelEditorUI.
#include "tools/editor/EControl.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/screen/Device.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"

FIELDS_OF(EControl, inputLevel, inputLevelFolder, inputInstance, buttonUndo, buttonRedo, buttonSave, drawModeToggle, useChappter,
          textLevelJson, changedMark, folderPart, namePart)
METHODS_OF(EControl, OnBack, OnNext, OnReload, OnSave, OnPlay, OnUndo, OnRedo)

Int2 EControl::ScreenSize() { return {Preferences::GetInt("screenWidth", 1920), Preferences::GetInt("screenHeight", 1080)}; }

void EControl::KeepScreenSize() {
  Int2 size = Device::FrameSize();
  Preferences::SetInt("screenWidth", size.x);
  Preferences::SetInt("screenHeight", size.y);
}

void EControl::Awake() {
  Device::SetWindowSize(ScreenSize());
  inputInstance->SetText(LevelEditorUI::windowPrefix, false);
  inputLevelFolder->SetText(LevelEditorUI::LevelFolder(), false);
  drawModeToggle->SetQuietly(Editor().isDrawMode);
  useChappter->SetQuietly(LevelEditorUI::useChappter());

  inputLevel->onChanged.Add(this, &EControl::OnLevelTyped);
  inputLevel->onEndEdit.Add(this, &EControl::OnLevelSubmitted);
  inputLevelFolder->onChanged.Add(this, &EControl::OnFolderTyped);
  inputLevelFolder->onEndEdit.Add(this, &EControl::OnFolderChosen);
  inputInstance->onEndEdit.Add(this, &EControl::OnInstanceNamed);
  drawModeToggle->onChanged.Add(this, &EControl::OnDrawMode);
  useChappter->onChanged.Add(this, &EControl::OnChapter);
  Editor().OnLevelLoaded.Add(this, &EControl::Show);
}

void EControl::Start() { Show(); }

void EControl::Show() {
  inputLevel->SetText(std::to_string(LevelEditorUI::LevelIndex() + 1), false);
  inputInstance->SetText(LevelEditorUI::windowPrefix, false);
  textLevelJson->SetText(LevelFiles::PathOf(LevelEditorUI::LevelIndex()));
}

void EControl::Update() {
  constexpr double SECONDS_AFTER_TYPING = 0.6;  // So that typing "61" doesn't load level 6 first.
  constexpr float WIDTH_OF_ALL = 1446, WIDTH_WITH_FOLDER = 1216;  // Units that the bar needs to show these parts.
  const bool hasTypedNumber = typedAt >= 0 && Clock::RealTime() - typedAt > SECONDS_AFTER_TYPING;
  if (hasTypedNumber) OnLevelSubmitted();
  const LevelEditorUI& editor = Editor();
  buttonUndo->SetInteractable(editor.CanUndo());
  buttonRedo->SetInteractable(editor.CanRedo());
  auto show = [](Object* part, bool on) {
    if (part->ActiveSelf() != on) part->SetActive(on);
  };
  show(changedMark, editor.IsChanged());
  show(namePart, object->Size().x >= WIDTH_OF_ALL);
  show(folderPart, object->Size().x >= WIDTH_WITH_FOLDER);
}

// ---- Which level

void EControl::GoTo(int levelIndex) {
  typedAt = -1;
  Editor().Leave("Go on", Do(this, [levelIndex] {
    LevelEditorUI::SetLevelIndex(levelIndex);
    Editor().LoadLevel();
  }));
}

void EControl::OnBack() { GoTo(std::max(0, LevelEditorUI::LevelIndex() - 1)); }
void EControl::OnNext() { GoTo(LevelEditorUI::LevelIndex() + 1); }
void EControl::OnReload() { GoTo(LevelEditorUI::LevelIndex()); }

void EControl::OnLevelTyped() { typedAt = Clock::RealTime(); }

void EControl::OnLevelSubmitted() {
  constexpr int TOO_HIGH = 100000;
  if (typedAt < 0) return;
  typedAt = -1;
  auto number = Text::ToInt(inputLevel->Text());
  bool isOpen = number && *number == LevelEditorUI::LevelIndex() + 1 && Editor().IsFromHere();
  if (isOpen) return;
  if (number && *number > 0 && *number < TOO_HIGH) GoTo(int(*number) - 1);
  else if (!inputLevel->Focused()) Show();
}

void EControl::OnChapter(bool on) {
  LevelEditorUI::SetuseChappter(on);
  OnReload();
}

void EControl::OnFolderTyped(const std::string& folder) {
  LevelEditorUI::SetLevelFolder(folder);
  textLevelJson->SetText(LevelFiles::PathOf(LevelEditorUI::LevelIndex()));
}

// The open level belongs to another folder now. If this one has the same number, that level is opened, or else the first one. In a
// folder without levels the editor keeps the open one, so that the designer can save a copy there.
void EControl::OnFolderChosen() {
  if (Editor().IsFromHere()) return;
  const std::vector<int> numbers = LevelFiles::Numbers();
  const int open = LevelEditorUI::LevelIndex() + 1;
  if (!numbers.empty()) GoTo((std::ranges::count(numbers, open) > 0 ? open : numbers.front()) - 1);
}

// Each name has a level and a folder of its own. So the designer saves the open level first, or gives it up, and then the editor
// loads the level that belongs to the new name.
void EControl::OnInstanceNamed(const std::string& name) {
  if (name == LevelEditorUI::windowPrefix) return;
  Editor().Leave("Go on", Do(this, [this, name] {
    LevelEditorUI::windowPrefix = name;
    inputLevelFolder->SetText(LevelEditorUI::LevelFolder(), false);
    Editor().LoadLevel();
  }));
}

void EControl::OnDrawMode(bool on) { Editor().isDrawMode = on; }

// ---- Buttons

void EControl::OnSave() { Editor().SaveLevel(); }
void EControl::OnUndo() { Editor().Undo(); }
void EControl::OnRedo() { Editor().Redo(); }
void EControl::OnPlay() { Editor().Play(); }
