// Home.cpp: passes on to the home what features ask of it.
#include "menus/home/Home.h"

#include "framework/menus/BaseMenu.h"
#include "menus/greeting/GreetAgain.h"
#include "menus/greeting/HomeStage.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PopupDetour.h"

// ---- For steps

static HomeStage& Stage() { return *AreaMenuMain::I->stage; }

// This and the other calls for steps go through Stage, which dereferences AreaMenuMain::I, so they
// may only be made while the home exists.
Routine Home::CRWaitToShowPopup(std::string popup, MenuParams params) {
  return Stage().CRWaitToShowPopup(std::move(popup), std::move(params));
}
Routine Home::CRWaitToShowCounted(std::string popup, MenuParams params) {
  return Stage().CRWaitToShowCounted(std::move(popup), std::move(params));
}
Routine Home::CRWaitUntilFree() { return Stage().CRWaitUntilFree(); }
Routine Home::CRWaitToFly() { return Stage().CRWaitToFly(); }
void Home::SetShown(BaseUIMenu* menu) { Stage().SetShown(menu); }
void Home::TakeTouches() { Stage().SetTouchable(true); }

// ---- At any time

void Home::PlayNextLevel(Action<> onCardLeft) {
  // The cast gives null, and so false, if another menu or none is on that layer. Then onCardLeft
  // is dropped, since no card opens that the player could leave.
  const bool isInMainMenu = dynamic_cast<MainMenu*>(BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu));
  PopupDetour::PlayOn(!isInMainMenu);
  if (isInMainMenu) AreaMenuMain::OnMaxLevelPlayedItemClick(std::move(onCardLeft));
}
void Home::ShowGift(eHomeStep step) {
  // A gift can become due while there is no home. The call then does nothing, and nothing is kept
  // here for later.
  if (AreaMenuMain::I) AreaMenuMain::I->Get<GreetAgain>()->ShowGift(step);
}
void Home::UpdateButton(eButtonMainType type) { AreaMenuMain::OnUpdateIcon(type); }
