// WeekendPackMain.cpp: opens the popup of the weekend's pack.
#include "offers/weekend/WeekendPackMain.h"

#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "offers/starter/SingleBundlePopup.h"
#include "offers/weekend/WeekendPackManager.h"

// The home button and the tag open the same popup through OpenPopup, which passes SHOP_NAME as its
// only parameter. Both report the manager's TYPE, so they belong to the same event.
FIELDS_OF(WeekendPackMain)
FIELDS_OF(HashTagsOfferWeekendPack)
eDynamicEventType WeekendPackMain::eventType() const { return WeekendPackManager::TYPE; }
eDynamicEventType HashTagsOfferWeekendPack::eventType() const { return WeekendPackManager::TYPE; }

static void OpenPopup() { BaseMenu::Show(SingleBundlePopup::identifier, {std::string(WeekendPackManager::SHOP_NAME)}); }

void WeekendPackMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  OpenPopup();
}
void WeekendPackMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  // The board must be set before this runs, since it is dereferenced here.
  WeekendPackManager::I->ShowTimeOn(*timeBoard);
}

void HashTagsOfferWeekendPack::Open() { OpenPopup(); }
