// EventEndlessSalePopup.cpp: shows the train of packs in the colors of its theme.
#include "offers/endless/EventEndlessSalePopup.h"

#include "config/GlobalLooks.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/endless/EventEndlessManager.h"
#include "shop/PackChain.h"

FIELDS_OF(EventEndlessSaleThemeType, themeType)
FIELDS_OF(EventEndlessSalePopup, chain, listTheme)
FIELDS_OF(EventEndlessMain, listTheme)
FIELDS_OF(HashTagsOfferEndless)
const eDynamicEventType EventEndlessSalePopup::TYPE = eDynamicEventType::Endless;

void EventEndlessSalePopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const EventEndlessManager& sale = *EventEndlessManager::I;
  // The theme comes from the save, as it does for the button at home, so both look alike.
  GlobalLooks::UpdateTheme(listTheme, sale.saveData.themeType);
  // Set before the chain gets its offers, so the handler is in place from the start.
  chain->onEnd = Do(this, [this] { Close(); });
  // Taken() is also the index of the next pack: after 3 packs it is 3, the fourth one.
  chain->SetOffers(sale.PacksOf(sale.CurrentEventId()), sale.Taken());
}

void EventEndlessMain::UpdateUI() {
  PopupMain::UpdateUI();
  GlobalLooks::UpdateTheme(listTheme, EventEndlessManager::I->saveData.themeType);
}
