// AdsManager.h: the one way to ads: which are allowed, and showing them.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class AdsManager : public SingletonMono<AdsManager>, public ISaveData {
  FIELDS(AdsManager)
  bool UseInterstitialForRewardAd = false;  // it may stand in for a rewarded video

  struct SaveData {
    FIELDS(SaveData)
    bool RemoveAds = false;
    bool UseInterstitialForReward = false;
    int AdsDownloadTimeout = -1;  // seconds
  };
  const SaveData& Data() const { return mSaveData; }
  void SetUseInterstitialForReward(bool use);
  void SetAdsDownloadTimeout(int seconds);

  // The settings of ads have arrived: start loading them.
  void UpdateAdThread() {}
  bool IsFullscreenAdShowing() const { return false; }
  virtual bool IsAdsRemoved() const { return mSaveData.RemoveAds; }
  virtual void ShowBanner() {}
  virtual void HideBanner() {}

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  SaveData mSaveData;
};
