#include "events/festival/EventFestivalBundleMain.h"

#include "events/festival/EventFestivalBundlePopup.h"
#include "events/festival/EventFestivalManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/config/GlobalLooks.h"

FIELDS_OF(EventFestivalBundleMain, themeType)
FIELDS_OF(HashTagsOfferFestivalBundle, listTheme)
eDynamicEventType EventFestivalBundleMain::eventType() const { return EventFestivalManager::TYPE; }
eDynamicEventType HashTagsOfferFestivalBundle::eventType() const { return EventFestivalManager::TYPE; }

bool EventFestivalBundleMain::CanShow() const {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  return festival.saveData.themeType == themeType && festival.CanShowButtonIAPMain();
}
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
void HashTagsOfferFestivalBundle::UpdateUI() {
  HashTagsBase::UpdateUI();
  GlobalLooks::UpdateTheme(listTheme, EventFestivalManager::I->saveData.themeType);
}
