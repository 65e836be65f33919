// EventFestivalInfoPopup.h: explains the festival, shows the prizes of the next step and of the last one, and leads to the
// next level.
#pragma once
#include "events/festival/FestivalPopup.h"

class BannerRewardItem;
class FestivalProgress;
class Label;
class TitleBannerItem;

class EventFestivalInfoPopup : public FestivalPopup {
  FIELDS(EventFestivalInfoPopup)
  static constexpr const char* identifier = "Popup/EventFestivalInfoPopup";
  Ref<TitleBannerItem> ribbon;
  Ref<Label> text;
  Ref<FestivalProgress> progress;
  Ref<BannerRewardItem> GrandPrize;

  void Init(const MenuParams& initParams) override;
  void OnButtonPlayClicked();
  // For the home: it explains each festival once.
  static Routine CRShowAtHome();
};
