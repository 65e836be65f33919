// IngameMenu_DarkModeButton.h: a button that switches the night mode during a level. It is hidden if the game has none.
#pragma once
#include "framework/ui/BaseUIComp.h"

class IngameMenu_DarkModeButton : public BaseUIComp {
  FIELDS(IngameMenu_DarkModeButton)
  Ref<Object> darkModeObject, lightModeObject;  // its two looks

  void ToggleDarkMode();
  void OnEnable() override;

 private:
  void Show(bool isNight);
};
