// OfferSeason.h: decorations for a season, such as Christmas, on the popup or the home button of an offer. The settings of
// the offer's event name the season. The layout UI/Parts/OfferSeason is for popups, and ButtonSeason for home buttons.
#pragma once
#include "downloads/EventGameThemeManager.h"
#include "framework/ui/BaseUIComp.h"

class OfferSeason : public BaseUIComp {
  FIELDS(OfferSeason)
  Map<eGameThemeType, Ref<Object>> dicGameTheme;  // The decoration for each season.

  void OnEnable() override;

 private:
  void UpdateUI();
  void OnThemeChange(eGameThemeType) { UpdateUI(); }
  void OnEventChanged(eDynamicEventType type, bool);
  eDynamicEventType EventOfOffer() const;
};
