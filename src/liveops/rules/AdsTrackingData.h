// AdsTrackingData.h: counts how many ads the player has watched, ever, and what for. Reports to the live-ops server contain
// these numbers.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

struct PrimitiveRewardInfo;

class AdsTrackingData : public ManualSingletonMono<AdsTrackingData>, public ISaveData {
  FIELDS(AdsTrackingData)
  enum class eAdsRewardTrackType : int {
    AdsContinue,
    AdsDailyChallenge,
    AdsX2Reward,
    AdsBooster,
    AdsPower,
    AdsLuckySpin,
    AdsFreeCoin,
    AdsDailyBonus
  };
  struct DataSave {
    FIELDS(DataSave)
    int numShowAdsInter = 0;          // Ads that were shown between two levels.
    int numLevelNotShowAdsInter = 0;  // Levels that are still to be followed by no such ad.
    bool IsFirstTimeShowAdsInter = false;
    Map<eAdsRewardTrackType, int> AdsRewardData;
  };
  DataSave Data;

  int GetAdsRewardViewData(eAdsRewardTrackType type) const { return Data.AdsRewardData.Get(type); }
  void TrackAdsRewardData(eAdsRewardTrackType type);
  // Finds the type by the screen that showed the ad, and by what the ad was for. Counts nothing if neither is known.
  void TrackAdsRewardData(const std::string& location, const std::string& item_type);
  // Finds the types by what the ad gave: boosters, powers, or both. Each counts once.
  void TrackAdsRewardData(const std::vector<PrimitiveRewardInfo>& infos);

  void SetNumShowAdsInter(int value);
  // Unless `forceUpdate` is true, only the first call after each start of the game counts.
  void SetNumLevelNotShowAdsInter(int value, bool forceUpdate);
  void SetIsFirstTimeShowAdsInter(bool value);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  bool wasNumLevelSet = false;  // since the start of the game
};
