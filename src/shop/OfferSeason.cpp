#include "shop/OfferSeason.h"

#include "content/DLCManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/widgets/ButtonMainBase.h"
#include "shop/OfferPopup.h"

FIELDS_OF(OfferSeason, dicGameTheme)

void OfferSeason::OnEnable() {
  Listen(EventGameThemeManager::OnThemeChange, &OfferSeason::OnThemeChange);
  Listen(DLCManager::OnDownloadCompleted, &OfferSeason::UpdateUI);
  UpdateUI();
  object->SetAsLast();  // it hangs before the popup's scene
}

void OfferSeason::UpdateUI() {
  auto* popup = GetInParents<OfferPopup>();
  auto* button = GetInParents<ButtonMainBase>();
  eDynamicEventType offer = popup ? popup->eventType() : button ? button->eventType() : eDynamicEventType::None;
  eGameThemeType season = eGameThemeType::Default;
  if (offer != eDynamicEventType::None) EventGameThemeManager::CheckActiveEventTheme(season, offer);
  for (const auto& [theme, dress] : dicGameTheme) dress->SetActive(theme == season);
}
