// Home.cpp: passes on to AreaMenuMain, the home's own class, what features ask of the home.
#include "menus/main/Home.h"

#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PopupDetour.h"

// Overwrites the step's whole slot in HomeTurn's table, so a second call for the same step
// replaces all fields of the first.
void Home::SetStep(eHomeStep step, const HomeStep& handed) { HomeTurn::StepOf(step) = handed; }

Routine Home::CRWaitToShowPopup(std::string popup, MenuParams params) {
  return AreaMenuMain::I->CRWaitToShowPopup(std::move(popup), std::move(params));
}
Routine Home::CRWaitToShowCounted(std::string popup, MenuParams params) {
  return AreaMenuMain::I->CRWaitToShowCounted(std::move(popup), std::move(params));
}
Routine Home::CRWaitUntilFree() { return AreaMenuMain::I->CRWaitUntilFree(); }
void Home::SetShown(BaseUIMenu* menu) { AreaMenuMain::I->currentShowPopupMenu = menu; }
Routine Home::CRWaitToFly() { return AreaMenuMain::I->CRWaitToFly(); }

// PopupDetour hears of both cases, before the home is asked for anything. Away from the main menu
// `onCardLeft` is dropped without being called.
void Home::PlayNextLevel(Action<> onCardLeft) {
  const bool isInMainMenu = dynamic_cast<MainMenu*>(BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu));
  PopupDetour::PlayOn(!isInMainMenu);
  if (isInMainMenu) AreaMenuMain::OnMaxLevelPlayedItemClick(std::move(onCardLeft));
}
void Home::ShowGift(eHomeStep step) {
  // A gift may fall due while there is no home. Then the call does nothing and keeps no note of
  // it.
  if (AreaMenuMain::I) AreaMenuMain::I->ShowGift(step);
}
void Home::UpdateButton(eButtonMainType type) { AreaMenuMain::OnUpdateIcon(type); }
