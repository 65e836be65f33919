// BaseLiveOpsEvent.h: an offer that is not simply there while its time lasts: the live-ops manager triggers it at a fitting moment.
//
//   class OfferHardLevelManager : public DynamicEvent<OfferHardLevelManager, BaseLiveOpsEvent> {
//     struct SaveData : BaseLiveOpsEventSaveData { … } saveData;
#pragma once
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct BaseLiveOpsEventSaveData : BaseDynamicEventSaveData {
  FIELDS(BaseLiveOpsEventSaveData)
  bool canShowPopup = false;  // it may open by itself
  std::string packageName = "Conversion Offer";
  ePriceType priceType = ePriceType::IAP;
  int price = 0;
  int64_t startTime = -1;  // of its trigger, on the player's clock; below 1: not yet
  ValueClaimInfo checkClaimedPack;
};

class BaseLiveOpsEvent : public BaseDynamicEvent {
  FIELDS(BaseLiveOpsEvent)
  using SaveData = BaseLiveOpsEventSaveData;
  static inline constinit Event<eDynamicEventType, bool> OnLiveOpsEventAvailableChanged;

  int64_t StartTime() const { return static_cast<const BaseLiveOpsEventSaveData&>(Record()).startTime; }
  bool IsAvailable() const override { return BaseDynamicEvent::IsAvailable() && StartTime() > 0; }
  // Once triggered it lasts for its Duration, if it has one. Managers add their own end rule.
  int64_t GetRemainTime() const override;
  bool CheckEndCondition() const override { return HasOwnTime() && GetRemainTime() < 0; }
  // Its time begins with its popup, not with the moment from which that may open.
  virtual bool BeginsWithPopup() const { return false; }
  // Once in a run: its time begins.
  void OnEventTriggered();

 private:
  bool HasOwnTime() const { return StartTime() > 0 && Duration() > 0; }
};
