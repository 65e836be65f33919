// AdsTrackingData.h: how many ads the player has watched, ever, and what for.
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
    int numShowAdsInter = 0, numLevelNotShowAdsInter = 0;  // ads between levels, and levels without one
    bool IsFirstTimeShowAdsInter = false;
    Map<eAdsRewardTrackType, int> AdsRewardData;
  };
  DataSave Data;

  int GetAdsRewardViewData(eAdsRewardTrackType type) const { return Data.AdsRewardData.Get(type); }
  void TrackAdsRewardData(eAdsRewardTrackType type);
  // By the screen that showed the ad, and what it was for.
  void TrackAdsRewardData(const std::string& location, const std::string& item_type);
  // By what it gave: boosters and powers, each counted once.
  void TrackAdsRewardData(const std::vector<PrimitiveRewardInfo>& infos);

  void SetNumShowAdsInter(int value);
  // Not forced, it is set only once after each start.
  void SetNumLevelNotShowAdsInter(int value, bool forceUpdate);
  void SetIsFirstTimeShowAdsInter(bool value);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  bool isSetNumLevelNotShowAdsInter = false;
};
