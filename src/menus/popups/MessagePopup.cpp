// MessagePopup.cpp: shows the text until the player closes it.
#include "menus/popups/MessagePopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"

FIELDS_OF(MessagePopup, dialogText)

void MessagePopup::Init(const MenuParams& initParams) { dialogText->SetText(initParams.Get<std::string>(0)); }
void MessagePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
