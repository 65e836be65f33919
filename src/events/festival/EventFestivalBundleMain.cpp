// EventFestivalBundleMain.cpp: when the home and the popups of levels show the festival's bundle.
#include "events/festival/EventFestivalBundleMain.h"

#include "config/GlobalLooks.h"
#include "events/festival/EventFestivalManager.h"

// Both ways to the bundle depend on CanShowButtonIAPMain. A button on the home also needs its own
// theme to be the festival's, while the single tag shows for any theme and changes its look in
// UpdateUI.
FIELDS_OF(EventFestivalBundleMain, themeType)
FIELDS_OF(HashTagsOfferFestivalBundle, listTheme)

bool EventFestivalBundleMain::CanShow() const {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  return festival.saveData.themeType == themeType && festival.CanShowButtonIAPMain();
}

bool HashTagsOfferFestivalBundle::CanShow() const { return EventFestivalManager::I->CanShowButtonIAPMain(); }
void HashTagsOfferFestivalBundle::UpdateUI() {
  HashTagsBase::UpdateUI();
  GlobalLooks::UpdateTheme(listTheme, EventFestivalManager::I->saveData.themeType);
}
