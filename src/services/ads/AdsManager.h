// AdsManager.h: the one way to ads: which kinds are loaded, whether one may come now, and who asked for it. The game asks by
// GameAds, which adds its own rules.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"
#include "services/analytics/TrackingValues.h"

class BaseAdapterConfig;
class BaseAdsAdapter;

class AdsManager : public SingletonMono<AdsManager>, public ISaveData {
  FIELDS(AdsManager)
  // ---- Set in the scene
  bool AutoInit = true, AutoStartAdThread = true;
  std::array<bool, ADS_TYPES> SupportAdsType = {true, true, true, false, false, false};
  BannerPosition _DefaultBannerPosition = BannerPosition::Bottom;
  bool _ShowSimpleLoadingScreen = false;
  bool UseInterstitialForRewardAd = false;  // it may stand in for a rewarded video

  // ---- What is there now
  static inline constinit Event<bool> EventOnBannerAdsChanged, EventOnInterstitialAdsChanged, EventOnRewardAdsChanged,
      EventOnOfferWallChanged;
  static inline constinit Event<> EventOnFullScreenAdsShown;

  struct SaveData {
    FIELDS(SaveData)
    bool RemoveAds = false;
    int RewardAdsViewed = 0;  // to their end
    bool UseInterstitialForReward = false;
    int AdsDownloadTimeout = -1;  // seconds
  };
  const SaveData& Data() const { return saveData; }
  void SetUseInterstitialForReward(bool use);
  void SetAdsDownloadTimeout(int seconds);
  int GetAdsDownloadTimeout() const { return saveData.AdsDownloadTimeout; }
  int GetRewardAdsViewNumber() const { return saveData.RewardAdsViewed; }

  void Init();
  bool IsAdapterInited() const;
  void UpdateAdThread();  // start loading
  bool IsAdEnabled(AdsType type) const;
  virtual bool IsAdsRemoved() const { return saveData.RemoveAds; }
  void PurchaseRemoveAds();
  bool IsATTAsked = false;  // the player's wishes are known, so that consent can be asked for

  // ---- Showing. The callback always comes: true when the ad was shown, a video when it was watched to its end. Places have
  // names; without one any ad of the kind will do.
  virtual void ShowBanner();
  virtual void HideBanner();
  bool IsInterstitialAvailabie(const std::string& placement = "");
  bool ShowInterstitial(const Action<bool>& callback, const std::string& reason, const std::string& placement = "");
  bool IsRewardAvailable(const std::string& location = "", const std::string& placement = "", bool rewardAdOnly = false);
  bool ShowRewardVideo(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                       const std::string& placement = "", bool rewardAdOnly = false);
  bool IsAppOpenAvailabie(const std::string& placement = "");
  bool ShowAppOpen(const Action<bool>& callback, const std::string& reason, const std::string& placement = "");
  bool IsFullscreenAdShowing() const;  // also a moment after
  bool IsFullscreenAdRunning() const;
  virtual void OnRewardAdsViewed(bool completed);
  void OnAdsShowSuccess(AdsType type);

  // No level runs.
  bool IsSafeState() const { return safeState; }
  void SetSafeState(bool safe) { safeState = safe; }

  void Start() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  Routine CRStartAdThread();
  bool ShowFullScreen(AdsType type, const Action<bool>& callback, const std::string& reason, const std::string& placement);
  bool ShowForReward(AdsType type, const Action<bool>& callback, const std::string& placement);
  bool IsReady(AdsType type, const std::string& placement, float safeTime);
  std::string UnitOf(AdsType type, const std::string& placement) const;
  void OnInterstitialChanged();
  void OnRewardChanged();

  Ref<BaseAdsAdapter> _Adapter;
  bool inited = false, safeState = true;
  std::array<Map<std::string, std::string>, ADS_TYPES> placements;  // place -> id
  std::array<TrackingValues, ADS_TYPES> lastAdsShowData;           // what was said of the last request
  SaveData saveData;
};
