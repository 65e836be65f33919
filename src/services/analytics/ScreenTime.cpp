// ScreenTime.cpp: measures how long each screen of a menu is shown.
#include "services/analytics/ScreenTime.h"

#include "framework/menus/BaseUIMenu.h"
#include "services/analytics/GameTracking.h"

static constexpr float GLANCE_SECONDS = 0.5f;

// Naming the same screen again changes nothing, so its time runs on.
void ScreenTime::Begin(BaseUIMenu& menu, const std::string& screen) {
  if (screen == shown) return;
  if (!shown.empty() && menu.MenuActiveTime > GLANCE_SECONDS) {
    GameTracking::TrackMenuTime(shown, menu.MenuActiveTime);
    menu.ResetActiveTime();
  }
  shown = screen;
}

void ScreenTime::End(BaseUIMenu& menu) {
  // Here even a glance is reported, because no later screen can take over its time; zero seconds
  // aren't.
  if (!shown.empty() && menu.MenuActiveTime > 0) GameTracking::TrackMenuTime(shown, menu.MenuActiveTime);
  shown.clear();
}
