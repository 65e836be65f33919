// OfferLevelClearManager.h: celebrates every 20th level that the player wins. A bundle is on sale for three hours then.
#pragma once
#include "offers/OnePackOffer.h"
#include "services/analytics/TrackingEnums.h"

class OfferLevelClearManager : public OnePackOffer<OfferLevelClearManager> {
  FIELDS(OfferLevelClearManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "OfferLevelClearSave", *PACK = "Level Clear Bundle";
  static constexpr eTEarnLocation REASON = eTEarnLocation::clear_offer;
  static constexpr int64_t WINDOW = 3 * 3600;  // Seconds that the bundle is on sale.
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int64_t timeToShow = -1;  // The end of the sale, by TimeOnline::Stopwatch. -1 before the first one.
    int curLevel = 0;         // The number of the highest level that was celebrated.
    std::string packageName = PACK;  // The pack's name in the store.
    ValueClaimInfo checkClaimedPack;
    Map<int, int> numShowDict;
  };
  SaveData saveData;
  int stepShow = 50;  // Every level whose number is a multiple of this one is celebrated. 0: none. EventManagers.xml sets 20.

  // ---- `level` is a level's number
  // Is this a level to celebrate?
  bool CanShowPopup(int level) const;
  // The player has won this level. If it is to be celebrated for the first time, this begins the sale. True while the
  // bundle is on sale.
  bool CheckShowPopup(int level);
  // Would CheckShowPopup return true? This begins nothing.
  bool WouldShowPopup(int level) const;
  int GetCurrentLevelClear() const;  // The last level to celebrate that the player has won.
  bool IsShowInMain() const override { return OnePackOffer::IsShowInMain() && TimeLeft() > 0; }

  void Awake() override;
  bool CheckUnlockCondition() const override { return true; }
  bool CheckEndCondition() const override { return false; }  // Each level to celebrate sells the bundle again.
  void PrepareAvailable() override { WatchTime(); }
  int64_t GetRemainTime() const override;  // While the bundle is on sale, the time until its end.

 private:
  int64_t TimeLeft() const;
  void WatchTime();
  Routine CRWatchTime();
  RoutineHandle crWatchTime;
};
