// BaseLiveOpsEvent.h: an offer by rules. It isn't simply there while its time lasts: DynamicLiveOpsManager triggers it at a
// fitting moment, such as before a hard level. From then on it lasts for a time of its own.
//
//   class OfferHardLevelManager : public DynamicEvent<OfferHardLevelManager, BaseLiveOpsEvent> {
//     struct SaveData : BaseLiveOpsEventSaveData { … } saveData;
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

struct BaseLiveOpsEventSaveData : BaseDynamicEventSaveData {
  FIELDS(BaseLiveOpsEventSaveData)
  bool canShowPopup = false;  // The popup may open by itself.
  std::string packageName = "Conversion Offer";
  ePriceType priceType = ePriceType::IAP;
  int price = 0;
  int64_t startTime = -1;  // When the offer was triggered, by TimeOnline::Stopwatch. Below 1: not yet.
  ValueClaimInfo checkClaimedPack;
};

class BaseLiveOpsEvent : public BaseDynamicEvent {
  FIELDS(BaseLiveOpsEvent)
  using SaveData = BaseLiveOpsEventSaveData;
  static inline constinit Event<eDynamicEventType, bool> OnLiveOpsEventAvailableChanged;

  int64_t StartTime() const { return static_cast<const BaseLiveOpsEventSaveData&>(Record()).startTime; }
  // After its trigger the offer lasts for Duration(), if it has one. Managers may end it earlier, as when it is bought.
  int64_t Duration() const { return LiveOpsDuration >= 1 ? LiveOpsDuration : eventDuration; }  // Seconds.
  void SetDuration(int64_t seconds) { eventDuration = seconds; }
  int64_t LiveOpsDuration = -1;  // The duration that the offer's rule names. Below 1, the offer's own holds.
  int64_t GetRemainTime() const override;
  bool CheckEndCondition() const override { return HasOwnTime() && GetRemainTime() < 0; }
  // True if the offer's time begins only when its popup opens, and not when that is allowed.
  virtual bool BeginsWithPopup() const { return false; }
  // Begins the offer's time. Further calls in the same window do nothing.
  void OnEventTriggered();

 protected:
  bool HasCome() const override { return StartTime() > 0; }

 private:
  bool HasOwnTime() const { return StartTime() > 0 && Duration() > 0; }
  int64_t eventDuration = 0;  // Seconds.
};
