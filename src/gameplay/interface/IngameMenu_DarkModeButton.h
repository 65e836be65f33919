// IngameMenu_DarkModeButton.h: switches night mode during a level, in games that have one.
#pragma once
#include "framework/ui/BaseUIComp.h"

class IngameMenu_DarkModeButton : public BaseUIComp {
  FIELDS(IngameMenu_DarkModeButton)
  Ref<Object> darkModeObject, lightModeObject;

  void ToggleDarkMode();
  void OnEnable() override;

 private:
  void Show(bool isNight);
};
