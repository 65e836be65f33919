// ScreenTime.h: reports for how long the player looked at each screen of a menu. The shop,
// for example, may lie over the level for a while.
#pragma once
#include <string>

#include "engine/core/Event.h"

class BaseUIMenu;

class ScreenTime {
 public:
  // Another screen of the menu is shown. If the player has only glanced at the last one, that time counts for the new one.
  void Begin(BaseUIMenu& menu, const std::string& screen);
  void End(BaseUIMenu& menu);                      // The menu closes.
  static inline constinit Event<bool> OnShopShow;  // The shop has opened (true) or closed over the menu.

 private:
  std::string shown;
};
