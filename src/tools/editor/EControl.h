// EControl.h: the level editor's bar: which level, its file, save and play, back and forth.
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
  Ref<Object> folderPart, namePart;  // changed seldom: narrow windows do without

  // Of the window, when the editor was left last.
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
  void OnInstanceNamed(const std::string& name);
  void OnDrawMode(bool on);
  void OnChapter(bool on);
  double typedAt = -1;  // when a number was typed that is not loaded yet
};
