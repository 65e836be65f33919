// OfferLevelClearManager.h: every so many levels one is celebrated: for three hours a bundle is there.
#pragma once
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

class OfferLevelClearManager : public OnePackOffer<OfferLevelClearManager> {
  FIELDS(OfferLevelClearManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferLevelClearSave", *PACK = "Level Clear Bundle";
  static constexpr eTEarnLocation REASON = eTEarnLocation::clear_offer;
  static constexpr int64_t WINDOW = 3 * 3600;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t timeToShow = -1;         // until then it is there, on the player's clock; -1 before the first time
    int curLevel = 0;                // the highest one that was celebrated
    std::string packageName = PACK;  // of the store
    ValueClaimInfo checkClaimedPack;
    Map<int, int> numShowDict;
  };
  SaveData saveData;
  int stepShow = 50;  // levels from one to the next; -1: each one

  // Is the level of this number one to celebrate?
  bool CanShowPopup(int level) const;
  // It has been won, or is the newest one: opens the time of a new one. Is the bundle there for it?
  bool CheckShowPopup(int level);
  bool WouldShowPopup(int level) const;  // the same question, which opens nothing
  int GetCurrentLevelClear() const;  // the last one to celebrate that was won
  bool IsShowInMain() const override { return OnePackOffer::IsShowInMain() && TimeLeft() > 0; }

  void Awake() override;
  bool CheckUnlockCondition() const override { return true; }
  bool CheckEndCondition() const override { return false; }  // each of its levels sells the bundle again
  void PrepareAvailable() override { WatchTime(); }
  int64_t GetRemainTime() const override;  // of the bundle, while it is there

 private:
  int64_t TimeLeft() const;
  void WatchTime();
  Routine CRWatchTime();
  RoutineHandle crWatchTime;
};
