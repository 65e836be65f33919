// EControl.h: the bar at the top of the level editor. Here the designer chooses the level and its folder, saves, plays, undoes
// and redoes.
#pragma once
#include "framework/core/Singleton.h"

class Button;
class CanvasGroup;
class InputField;
class Label;
class Toggle;

class EControl : public SingletonMono<EControl> {
  FIELDS(EControl)
  Ref<InputField> inputLevel, inputLevelFolder, inputInstance;
  Ref<Button> buttonUndo, buttonRedo, buttonSave;
  Ref<Toggle> drawModeToggle, useChappter;
  Ref<Label> textLevelJson;
  Ref<Object> changedMark;
  Ref<Object> folderPart, namePart;  // The boxes for the folder and the window's name. Narrow windows hide them.

  // The size of the editor's window when it was left last. A test play may change it to the shape of a phone.
  static Int2 ScreenSize();
  static void KeepScreenSize();

  void Awake() override;
  void Start() override;
  void Update() override;

  void OnBack();
  void OnNext();
  void OnReload();
  void OnSave();
  void OnPlay();
  void OnUndo();
  void OnRedo();

 private:
  void GoTo(int levelIndex);
  void Show();
  void OnLevelTyped();
  void OnLevelSubmitted();
  void OnFolderTyped(const std::string& folder);
  void OnFolderChosen();
  void OnInstanceNamed(const std::string& name);
  void OnDrawMode(bool on);
  void OnChapter(bool on);
  double typedAt = -1;  // When the designer typed a level's number that is not loaded yet. Below 0 if there is none.
};
