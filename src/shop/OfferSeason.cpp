#include "shop/OfferSeason.h"

#include "downloads/DLCManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/widgets/ButtonMainBase.h"
#include "shop/OfferPopup.h"

FIELDS_OF(OfferSeason, dicGameTheme)

void OfferSeason::OnEnable() {
  Listen(EventGameThemeManager::OnThemeChange, &OfferSeason::OnThemeChange);
  Listen(DLCManager::OnDownloadCompleted, &OfferSeason::UpdateUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &OfferSeason::OnEventChanged);
  UpdateUI();
  object->SetAsLast();  // it hangs before the popup's scene
}

eDynamicEventType OfferSeason::Offer() const {
  auto* popup = GetInParents<OfferPopup>();
  auto* button = GetInParents<ButtonMainBase>();
  return popup ? popup->eventType() : button ? button->eventType() : eDynamicEventType::None;
}

// Its next window may have another dress.
void OfferSeason::OnEventChanged(eDynamicEventType type, bool) {
  if (type == Offer()) UpdateUI();
}

void OfferSeason::UpdateUI() {
  eDynamicEventType offer = Offer();
  eGameThemeType season = eGameThemeType::Default;
  if (offer != eDynamicEventType::None) EventGameThemeManager::CheckActiveEventTheme(season, offer);
  for (const auto& [theme, dress] : dicGameTheme) dress->SetActive(theme == season);
}
