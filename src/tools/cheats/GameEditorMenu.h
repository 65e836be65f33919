// GameEditorMenu.h: a menu that leads from the game to the testers' panel and to the level editor. Only the testers' mode has a
// button for it.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class GameEditorMenu : public BaseUIMenu {
  FIELDS(GameEditorMenu)
  static constexpr const char* identifier = "GameEditorMenu";
  void HandleSafeChoice() override;
  void OnCheatPanel();
  void OnLevelEditor();  // Opens the level that is played, or else the player's next one.
};

// ButtonShowEditorMenu: the button that opens this menu. It removes itself outside the testers' mode.
class ButtonShowEditorMenu : public Component {
  FIELDS(ButtonShowEditorMenu)
  void Awake() override;
  void OnShow();
};
