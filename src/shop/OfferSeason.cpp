// OfferSeason.cpp: shows the decoration for the season that the event's settings name.
#include "shop/OfferSeason.h"

#include "downloads/DLCManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "shop/OfferPopup.h"

FIELDS_OF(OfferSeason, dicGameTheme)

void OfferSeason::OnEnable() {
  Listen(EventGameThemeManager::OnThemeChange, &OfferSeason::OnThemeChange);
  Listen(DLCManager::OnDownloadCompleted, &OfferSeason::UpdateUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &OfferSeason::OnEventChanged);
  UpdateUI();
  object->SetAsLast();  // The decoration is drawn in front of the popup's pictures.
}

// The event of the popup or the home button on which the decoration stands.
eDynamicEventType OfferSeason::EventOfOffer() const {
  if (const auto* popup = GetInParents<OfferPopup>()) return popup->eventType();
  if (const auto* button = GetInParents<ButtonMainBase>()) return button->eventType();
  return eDynamicEventType::None;
}

// When an event begins anew, its settings may name another season.
void OfferSeason::OnEventChanged(eDynamicEventType type, bool) {
  if (type == EventOfOffer()) UpdateUI();
}

void OfferSeason::UpdateUI() {
  const eDynamicEventType event = EventOfOffer();
  eGameThemeType season = eGameThemeType::Default;
  if (event != eDynamicEventType::None) EventGameThemeManager::CheckActiveEventTheme(season, event);
  for (const auto& [theme, decoration] : dicGameTheme) decoration->SetActive(theme == season);
}
