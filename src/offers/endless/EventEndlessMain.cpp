/*
 * Refreshes the endless sale's button at home and, with it, the look that matches the theme in the
 * manager's save.
 */
#include "offers/endless/EventEndlessMain.h"

#include "offers/endless/EventEndlessManager.h"
#include "startup/config/GlobalLooks.h"

FIELDS_OF(EventEndlessMain, listTheme)
FIELDS_OF(HashTagsOfferEndless)

void EventEndlessMain::UpdateUI() {
  OfferMain::UpdateUI();
  GlobalLooks::UpdateTheme(listTheme, EventEndlessManager::I->saveData.themeType);
}
