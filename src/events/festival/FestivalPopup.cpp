// FestivalPopup.cpp: dresses the festival's popups in its theme.
#include "events/festival/FestivalPopup.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "events/festival/EventFestivalManager.h"
#include "liveops/calendar/eDynamicEventType.h"

// Once the base popup is set up, Init picks the picture by the festival's ball type and the parts
// of the layout by the saved theme, two separate settings.
FIELDS_OF(EventFestivalThemeType, themeType)
FIELDS_OF(FestivalPopup, Optional(emblem), listTheme)
const eDynamicEventType FestivalPopup::TYPE = eDynamicEventType::Festival;

void FestivalPopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  const EventFestivalManager& festival = *EventFestivalManager::I;
  Res<Sprite> scene = festival.festivalConfig->GetScene(festival.EventFestivalType());
  // Without an emblem or a scene, the layout stays as it is.
  if (emblem && scene) emblem->SetSprite(scene);
  GlobalLooks::UpdateTheme(listTheme, festival.saveData.themeType);
}
