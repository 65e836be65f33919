// FestivalPopup.h: base of the festival's popups. It shows a picture of the festival, and those parts of the layout that
// belong to its theme.
#pragma once
#include "liveops/EventArtConfigs.h"
#include "shop/OfferPopup.h"

class Image;

// A part of a layout that is shown only if the festival has this theme.
class EventFestivalThemeType : public BaseUIComp {
  FIELDS(EventFestivalThemeType)
  eThemeEventFestivalType themeType = eThemeEventFestivalType::ColorPop;
};

class FestivalPopup : public OfferPopup {
  FIELDS(FestivalPopup)
  Ref<Image> emblem;  // The festival's picture. Some popups have none.
  std::vector<Ref<EventFestivalThemeType>> listTheme;

  static const eDynamicEventType TYPE;
  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};
