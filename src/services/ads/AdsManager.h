// AdsManager.h: loads and shows ads of all kinds: banners, interstitials, which cover the screen between levels, and
// rewarded videos, which the player watches for a gift. GameAds derives from this class and adds the rules of this game, so
// the game calls GameAds.
//
//   GameAds::ShowReward(onWatched, "shop", "coin");
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"
#include "services/analytics/TrackingValues.h"

class BaseAdapterConfig;
class MediationAdapter;

class AdsManager : public SingletonMono<AdsManager>, public ISaveData {
  FIELDS(AdsManager)
  // ---- Set in the scene
  bool AutoInit = true, AutoStartAdThread = true;
  std::array<bool, ADS_TYPES> SupportAdsType = {true, true, true, false, false, false};
  BannerPosition _DefaultBannerPosition = BannerPosition::Bottom;
  bool _ShowSimpleLoadingScreen = false;
  bool UseInterstitialForRewardAd = false;  // If no rewarded video is ready, an interstitial may take its place.

  // ---- Events: whether an ad of this kind is ready now, or for the banner, whether it is shown
  static inline constinit Event<bool> EventOnBannerAdsChanged, EventOnInterstitialAdsChanged, EventOnRewardAdsChanged,
      EventOnOfferWallChanged;
  static inline constinit Event<> EventOnFullScreenAdsShown;

  struct SaveData {
    FIELDS(SaveData)
    bool RemoveAds = false;
    int RewardAdsViewed = 0;  // how many videos the player has watched to their end
    bool UseInterstitialForReward = false;
    int AdsDownloadTimeout = -1;  // seconds; -1: that of BaseAdapterConfig
  };
  const SaveData& Data() const { return saveData; }
  void SetUseInterstitialForReward(bool use);
  void SetAdsDownloadTimeout(int seconds);
  int GetAdsDownloadTimeout() const { return saveData.AdsDownloadTimeout; }
  int GetRewardAdsViewNumber() const { return saveData.RewardAdsViewed; }

  void Init();
  bool IsAdapterInited() const;
  void UpdateAdThread();  // Begins to load ads, as soon as the ad platform is ready.
  bool IsAdEnabled(AdsType type) const;
  virtual bool IsAdsRemoved() const { return saveData.RemoveAds; }
  void PurchaseRemoveAds();
  // True as soon as the records are loaded. An adapter that starts later asks the player for consent first (on some phones that
  // question is called ATT). The game's scene sets AutoInit to false, so it always does.
  bool IsATTAsked = false;

  // ---- Showing. The callback is always called: with true if the ad was shown, or for a video, if it was watched to its
  // end. A placement is the name of a place in the game, for which the ad platform may have ads of its own. "" takes any ad
  // of the kind. `reason` and `location` are for statistics.
  virtual void ShowBanner();
  virtual void HideBanner();
  bool IsInterstitialAvailabie(const std::string& placement = "");
  bool ShowInterstitial(const Action<bool>& callback, const std::string& reason, const std::string& placement = "");
  bool IsRewardAvailable(const std::string& location = "", const std::string& placement = "", bool rewardAdOnly = false);
  bool ShowRewardVideo(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                       const std::string& placement = "", bool rewardAdOnly = false);
  bool IsAppOpenAvailabie(const std::string& placement = "");
  bool ShowAppOpen(const Action<bool>& callback, const std::string& reason, const std::string& placement = "");
  bool IsFullscreenAdShowing() const;  // true for a moment after the end, too
  bool IsFullscreenAdRunning() const;
  virtual void OnRewardAdsViewed(bool completed);
  void OnAdsShowSuccess(AdsType type);

  // Safe means that no level is being played.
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

  Ref<MediationAdapter> _Adapter;
  bool inited = false, safeState = true;
  std::array<Map<std::string, std::string>, ADS_TYPES> placements;  // the platform's id for each placement
  std::array<TrackingValues, ADS_TYPES> lastAdsShowData;            // what statistics hear about the last request
  SaveData saveData;
};
