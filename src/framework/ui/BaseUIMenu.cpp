/*
 * Supplies the default opening and closing of menus: StartClosing marks one as leaving and mutes
 * its touches, and Pop has CanvasManager close it.
 */
#include "framework/ui/BaseUIMenu.h"

#include "engine/ui/Pointer.h"
#include "framework/ui/CanvasManager.h"

ENUM_NAMES(eUILayer)
FIELDS_OF(BaseUIMenu, UILayer, IsUnique, CanDestroy, TrackMenu, sample)
METHODS_OF(BaseUIMenu, Pop, HandleSafeChoice)

void BaseUIMenu::ShowWithoutInit() { SetActive(true); }
void BaseUIMenu::StartClosing() {
  closing = std::make_shared<MenuClosing>();
  Pointer::Mute(object, true);
}
void BaseUIMenu::Pop() { CanvasManager::PopSelf(this); }
