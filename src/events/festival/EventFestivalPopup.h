// EventFestivalPopup.h: lists all steps of the festival with their prizes. The list opens at the step that is being filled.
#pragma once
#include "events/festival/FestivalPopup.h"

class FestivalProgress;
class TrackList;
class TitleBannerItem;

class EventFestivalPopup : public FestivalPopup {
  FIELDS(EventFestivalPopup)
  static constexpr const char* identifier = "Popup/EventFestivalPopup";
  Ref<TitleBannerItem> ribbon;
  Ref<FestivalProgress> progress;
  Ref<TrackList> track;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void OnInfo();

 private:
  void UpdateUI() override;
  static void TellMissingBalls(int step);
};
