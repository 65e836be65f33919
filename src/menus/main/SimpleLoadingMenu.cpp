#include "menus/main/SimpleLoadingMenu.h"

#include "framework/ui/BaseMenu.h"

FIELDS_OF(SimpleLoadingMenu)

void SimpleLoadingMenu::Show() { BaseMenu::Show(identifier, {}, {.isShowBlackUI = false, .isPlaySound = false}); }
void SimpleLoadingMenu::Hide() { BaseMenu::Hide(identifier, {.isPlaySound = false}); }
