/*
 * Once a frame at most one key press goes to one menu, the highest that isn't an overlay, as
 * Escape, Return or anything else, in this order.
 */
#include "framework/menus/MenuKeys.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/IOverlay.h"
#include "framework/menus/SystemLoadingPopup.h"

// The highest menu that isn't an overlay.
static BaseUIMenu* MenuForKeys() {
  const std::vector<BaseUIMenu*> open = CanvasManager::GetAllOpenedUI();
  const auto top = std::find_if(open.rbegin(), open.rend(), [](BaseUIMenu* menu) { return !dynamic_cast<IOverlay*>(menu); });
  return top == open.rend() ? nullptr : *top;
}

static bool IsPressed(eKey key) { return Input::KeyDown(key) || Input::KeyHeld(key); }

void MenuKeys::Update() {
  constexpr float SECONDS_BETWEEN_KEYS = 0.15f;
  const bool takesKeys = focused && !SystemLoadingPopup::IsShowing() && Clock::RealTime() >= nextKeyTime;
  if (!takesKeys || !Input::AnyKeyDown()) return;
  // Set before a menu is looked for, so a press that no menu takes uses up the pause too.
  nextKeyTime = Clock::RealTime() + SECONDS_BETWEEN_KEYS;
  BaseUIMenu* menu = MenuForKeys();
  // A closing menu swallows the key, and the menu below doesn't get it.
  if (!menu || menu->IsClosing()) return;
  if (IsPressed(eKey::Escape)) menu->HandleSafeChoice();
  else if (IsPressed(eKey::Return)) menu->HandleNextChoice();
  else menu->HandleOtherKeys();
}
