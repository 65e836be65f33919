// GameEditorMenu.h: the way from the game into the designers' tools. Players have no button for it.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class GameEditorMenu : public BaseUIMenu {
  FIELDS(GameEditorMenu)
  static constexpr const char* identifier = "GameEditorMenu";
  void HandleSafeChoice() override;
  void OnCheatPanel();
  void OnLevelEditor();  // with the level that is played, or comes next
};

// Exists in tester mode alone.
class ButtonShowEditorMenu : public Component {
  FIELDS(ButtonShowEditorMenu)
  void Awake() override;
  void OnShow();
};
