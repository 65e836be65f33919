/*
 * Opening and closing mirror each other on one reused object: StartClosing sets the closing record
 * and mutes touches, and the next Begin lifts both before the menu fills itself.
 */
#include "framework/menus/BaseUIMenu.h"

#include "engine/input/Pointer.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/MenuAgain.h"

ENUM_NAMES(eUILayer)
FIELDS_OF(BaseUIMenu, UILayer, IsUnique, CanDestroy, TrackMenu, sample)
METHODS_OF(BaseUIMenu, Pop, HandleSafeChoice)

void BaseUIMenu::ShowWithoutInit() { SetActive(true); }

void BaseUIMenu::Begin(const MenuParams& initParams) {
  timesOpened++;
  closing = nullptr;
  Pointer::Mute(object, false);
  const bool comesBack = initParams.Is<Again>(0);
  // Storing the marker Again here would overwrite the parameters that a menu without InitAgain
  // still needs for Init below.
  if (!comesBack) openedWith = initParams;
  auto* again = dynamic_cast<IInitAgain*>(this);
  if (comesBack && again) return again->InitAgain();
  const MenuParams params = openedWith;  // A copy, since Init may replace them.
  Init(params);
}

void BaseUIMenu::StartClosing() {
  closing = std::make_shared<MenuClosing>();
  Pointer::Mute(object, true);
}
void BaseUIMenu::Pop() { CanvasManager::PopSelf(this); }
