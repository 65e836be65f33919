// EventDailyAdsBonusPopup.h: shows the rewards of the days, each for a video, and the pack with its card.
#pragma once
#include "shop/OfferTag.h"

class PackCard;
class TrackList;

class EventDailyAdsBonusPopup : public OfferPopup {
  FIELDS(EventDailyAdsBonusPopup)
  static constexpr const char* identifier = "Popup/EventDailyAdsBonusPopup";
  static const eDynamicEventType TYPE;
  Ref<TrackList> track;
  Ref<PackCard> pack;

  eDynamicEventType eventType() const override { return TYPE; }
  void Awake() override;
  void Init(const MenuParams& initParams) override;

 private:
  void UpdateUI() override;
  void ShowPack();
  void WatchVideo(int step);
  void OnOther(int step);
  static void OnVideoWatched(EventDailyAdsBonusPopup* popup);
};

class EventDailyAdsBonusMain : public PopupMain<EventDailyAdsBonusPopup> {
  FIELDS(EventDailyAdsBonusMain)
};
