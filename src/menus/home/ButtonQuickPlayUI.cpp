/*
 * Lays a button over the home's quick play button, and turns a tap on it into the end of the
 * greeting. Show pushes the menu, Init fits the button to the original, and Update switches it on
 * and off with the state of the home. A tap first tells the greeting to play on, then pops the
 * menu.
 */
#include "menus/home/ButtonQuickPlayUI.h"

#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/StaysAt.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/QuickPlayButton.h"

FIELDS_OF(ButtonQuickPlayUI, btn)

void ButtonQuickPlayUI::Awake() {
  btn->AddSilentListener(Do(this, [this] { OnClick(); }));
}

bool ButtonQuickPlayUI::IsShow() { return BaseMenu::IsShow(identifier); }
void ButtonQuickPlayUI::Show() {
  // Repeated calls are harmless: a menu that is already shown isn't pushed again.
  if (!IsShow()) CanvasManager::Push(identifier);
}
void ButtonQuickPlayUI::Hide() { CanvasManager::Pop(identifier); }

void ButtonQuickPlayUI::Init(const MenuParams&) {
  object->SetAsLast();
  Object* original = AreaMenuMain::I->ButtonQuickPlay->button->object;
  btn->object->SetSize(original->Size());
  StaysAt::Set(btn->object, original);
}

// While a popup or another area covers the home, the button must not lie over it.
void ButtonQuickPlayUI::Update() { btn->SetActive(AreaMenuMain_AnimPanelHandler::IsHomeFree()); }

void ButtonQuickPlayUI::OnClick() {
  AreaMenuMain::I->greeting->PlayOn();
  Hide();
}
