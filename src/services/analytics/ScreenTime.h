// ScreenTime.h: tells analytics how long the player looked at which screen of a menu: at the level, or at the shop over it.
#pragma once
#include <string>

class BaseUIMenu;

class ScreenTime {
 public:
  void Begin(BaseUIMenu& menu, const std::string& screen);  // a glance at the last one counts towards this
  void End(BaseUIMenu& menu);                               // it closes

 private:
  std::string shown;
};
