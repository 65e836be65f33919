// ScreenTime.h: tells analytics how long the player looked at which screen of a menu: at the level, or at the shop over it.
#pragma once
#include <string>

#include "engine/core/Event.h"

class BaseUIMenu;

class ScreenTime {
 public:
  void Begin(BaseUIMenu& menu, const std::string& screen);  // a glance at the last one counts towards this
  void End(BaseUIMenu& menu);                               // it closes
  static inline constinit Event<bool> OnShopShow;           // the shop has opened over it, or closed

 private:
  std::string shown;
};
