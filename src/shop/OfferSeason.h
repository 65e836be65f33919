// OfferSeason.h: what an offer wears in a season that its settings name: UI/Parts/OfferSeason in the frames of popups, ButtonSeason on
// home buttons.
#pragma once
#include "downloads/EventGameThemeManager.h"
#include "framework/ui/BaseUIComp.h"

class OfferSeason : public BaseUIComp {
  FIELDS(OfferSeason)
  Map<eGameThemeType, Ref<Object>> dicGameTheme;

  void OnEnable() override;

 private:
  void UpdateUI();
  void OnThemeChange(eGameThemeType) { UpdateUI(); }
  void OnEventChanged(eDynamicEventType type, bool);
  eDynamicEventType Offer() const;
};
