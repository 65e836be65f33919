// EventFestivalBundleMain.h: two ways to the festival's bundle: its button on the home, and its tag above the popups of
// levels.
#pragma once
#include "events/festival/EventFestivalBundlePopup.h"
#include "liveops/EventArtConfigs.h"
#include "shop/OfferTag.h"

class EventFestivalBundleMain : public PopupMain<EventFestivalBundlePopup> {
  FIELDS(EventFestivalBundleMain)
  // Each theme has a button of its own, and only that of the present theme is shown.
  eThemeEventFestivalType themeType = eThemeEventFestivalType::ColorPop;
  eDownloadDLC_Type downloadType() const override { return eDownloadDLC_Type::Auto; }
  bool CanShow() const override;
};

class HashTagsOfferFestivalBundle : public OfferTag<EventFestivalBundlePopup> {
  FIELDS(HashTagsOfferFestivalBundle)
  std::vector<Ref<EventFestivalThemeType>> listTheme;
  bool CanShow() const override;
  void UpdateUI() override;
};
