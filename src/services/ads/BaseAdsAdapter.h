// BaseAdsAdapter.h: keeps ads of all kinds loaded at once, and knows whether one is on the screen. What an ad
// platform does for it is the matter of MediationAdapter.
#pragma once
#include "engine/scene/Component.h"
#include "services/ads/BaseAdapterConfig.h"

enum class AdsLoadState : int { Idle, Downloading, Loaded, Error };

// One place for ads: is there one to show?
class AdStatusHandler {
 public:
  AdStatusHandler(AdsType type, std::string id) : _Type(type), _Id(std::move(id)) {}
  virtual ~AdStatusHandler() = default;

  const AdsType _Type;
  const std::string _Id;
  bool _Available = false;

  // Ready for so many seconds. The platform is asked now and then, not each time.
  bool IsAvailable(float safeTime);
  void ForceCheckAvailable() { OnAdAvailabilityUpdate(AdAvailable()); }
  void OnAdAvailabilityUpdate(bool result);

 protected:
  virtual bool AdAvailable() const { return false; }  // what the platform says

 private:
  static constexpr float MaxAvailableTime = std::numeric_limits<float>::max();
  float lastCheckTime = -1, adAvailableTime = MaxAvailableTime;  // in game time
};

class BaseAdsAdapter : public Component {
  FIELDS(BaseAdsAdapter)
  static constexpr float AdsAvailableSafeTime = 0.5f;
  static inline constinit Event<> InternalEventOnBannerAdsChanged, InternalEventOnInterstitialAdsChanged,
      InternalEventOnRewardAdsChanged, InternalEventOnOfferWallChanged;
  using Callback = std::vector<Action<bool>>;  // called in order

  // ---- Loading
  virtual void Init(const BaseAdapterConfig* config);
  bool IsInited() const { return inited; }
  virtual void StartAdsThread();
  bool IsAdAvailable(AdsType type, const std::string& adId, float safeTime);  // "": any usual place
  AdsLoadState GetCurrentAdsLoadState(AdsType type) const { return adsLoadStateArray[size_t(type)]; }

  // ---- Showing. False when there is none; else the callback will come.
  virtual bool ShowAdsFullScreen(AdsType type, const Action<bool>& callback, const std::string& adId) { return false; }
  // Runs after the callback of the ad that is shown.
  void AddCallback(AdsType type, Action<bool> callback) { callbacks[size_t(type)].push_back(std::move(callback)); }
  virtual void SetBannerPosition(BannerPosition position) { bannerPosition = position; }
  virtual void ShowAdsBanner() { bannerAdVisibility = true; }
  virtual void HideAdsBanner() { bannerAdVisibility = false; }
  virtual void SetCustomUserId(const std::string& userId) {}
  // An ad is on the screen or about to be, or was there a moment ago.
  bool FullscreenAdShowing() const;
  bool IsFullscreenAdRunning() const { return fullScreenAdShowing || currentFullscreenAd; }

  void Awake() override;

 protected:
  using Handler = std::shared_ptr<AdStatusHandler>;
  virtual Handler CreateAdHandler(AdsType type, const std::string& id);
  void UpdateDownloadList();
  virtual void DownloadAd(const Handler& handler);
  void AdDownloadCallback(AdsType adType, bool result, const std::string& errorCode, const std::string& errorMessage);
  void AdDisplayResultCallback(AdsType adType, bool result, const std::string& errorCode, const std::string& errorMessage);
  void ForceFreeCurrentDownload(AdsType type);
  void HandleAdsStatusEvent(AdsType type);
  void SetFullScreenAdShowing(bool showing);
  Handler FindHandler(const std::string& id) const { return adDownloadHandler.Get(id); }
  Handler FindReady(AdsType type, const std::string& adId, float safeTime);

  const BaseAdapterConfig* settings = nullptr;
  bool inited = false, bannerAdVisibility = false;
  BannerPosition bannerPosition = BannerPosition::Bottom;
  std::array<Callback, ADS_TYPES> callbacks;
  std::array<std::vector<Handler>, ADS_TYPES> defaultAdList;  // what may be shown when no place is named
  std::array<AdsLoadState, ADS_TYPES> adsLoadStateArray{};
  std::array<Handler, ADS_TYPES> currentDownloadArray;
  Handler currentFullscreenAd;  // from the order to show it to its end

 private:
  Routine CRPassUserId();
  Routine CRAutoRequestThread(AdsType adsType, float delayTime);
  float Timeout() const;

  bool fullScreenAdShowing = false, hasClosed = false;
  double lastFullScreenAdsTime = -1;  // when the last one closed
  Map<std::string, Handler> adDownloadHandler;                   // by id
  std::vector<Handler> adHighPriorityList, adLowPriorityList;
  RoutineHandle adsThreadHolder;
};
