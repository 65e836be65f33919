// EventFestivalBundleMain.h: what leads to the festival's bundle: its button on the home, and its tag above the popups of levels.
#pragma once
#include "liveops/EventArtConfigs.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/HashTags.h"

class EventFestivalThemeType;

class EventFestivalBundleMain : public ButtonMainBase {
  FIELDS(EventFestivalBundleMain)
  eThemeEventFestivalType themeType = eThemeEventFestivalType::ColorPop;  // each theme has a button of its own
  eDynamicEventType eventType() const override;
  eDownloadDLC_Type downloadType() const override { return eDownloadDLC_Type::Auto; }
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};

class HashTagsOfferFestivalBundle : public HashTagsBase {
  FIELDS(HashTagsOfferFestivalBundle)
  std::vector<Ref<EventFestivalThemeType>> listTheme;
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void Open() override;
  void UpdateUI() override;
};
