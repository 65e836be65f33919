// FestivalPopup.h: base of the festival's popups: its scene, and the parts that belong to its theme.
#pragma once
#include "liveops/EventArtConfigs.h"
#include "shop/OfferPopup.h"

class Image;

// A part of a screen that one theme has.
class EventFestivalThemeType : public BaseUIComp {
  FIELDS(EventFestivalThemeType)
  eThemeEventFestivalType themeType = eThemeEventFestivalType::ColorPop;
};

class FestivalPopup : public OfferPopup {
  FIELDS(FestivalPopup)
  Ref<Image> emblem;  // its scene
  std::vector<Ref<EventFestivalThemeType>> listTheme;

  static const eDynamicEventType TYPE;
  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};
