#include "events/festival/EventFestivalBundleMain.h"

#include "events/festival/EventFestivalBundlePopup.h"
#include "events/festival/EventFestivalManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(EventFestivalBundleMain)
FIELDS_OF(HashTagsOfferFestivalBundle)
eDynamicEventType EventFestivalBundleMain::eventType() const { return EventFestivalManager::TYPE; }
eDynamicEventType HashTagsOfferFestivalBundle::eventType() const { return EventFestivalManager::TYPE; }

bool EventFestivalBundleMain::CanShow() const { return EventFestivalManager::I->CanShowButtonIAPMain(); }
void EventFestivalBundleMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(EventFestivalBundlePopup::identifier);
}
void EventFestivalBundleMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  EventFestivalManager::I->ShowTimeOn(*timeBoard);
}

bool HashTagsOfferFestivalBundle::CanShow() const { return EventFestivalManager::I->CanShowButtonIAPMain(); }
void HashTagsOfferFestivalBundle::Open() { BaseMenu::Show(EventFestivalBundlePopup::identifier); }
