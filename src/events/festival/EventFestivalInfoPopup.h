// EventFestivalInfoPopup.h: how the festival works, what the next step and the last one give, and the way into the next level.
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
  // Once in each festival.
  static Routine CRShowAtHome();
};
