// BaseAdsAdapter.h: keeps ads of all kinds loaded, so that one is ready when the game wants to show it, and knows whether
// one is on the screen. MediationAdapter derives from it, and talks to the ad platform.
#pragma once
#include "engine/scene/Component.h"
#include "services/ads/BaseAdapterConfig.h"

enum class AdsLoadState : int { Idle, Downloading, Loaded, Error };

// One place for ads, as the ad platform knows it by an id. It says whether an ad is ready there.
class AdStatusHandler {
 public:
  AdStatusHandler(AdsType type, std::string id) : _Type(type), _Id(std::move(id)) {}
  virtual ~AdStatusHandler() = default;

  const AdsType _Type;
  const std::string _Id;
  bool _Available = false;

  // Has an ad been ready for `safeTime` seconds? The platform is asked only every few seconds.
  bool IsAvailable(float safeTime);
  void ForceCheckAvailable() { OnAdAvailabilityUpdate(AdAvailable()); }
  void OnAdAvailabilityUpdate(bool result);

 protected:
  virtual bool AdAvailable() const { return false; }  // asks the platform

 private:
  static constexpr float MaxAvailableTime = std::numeric_limits<float>::max();
  float lastCheckTime = -1;                  // when the platform was last asked, in seconds of the game
  float adAvailableTime = MaxAvailableTime;  // since when an ad is ready
};

class BaseAdsAdapter : public Component {
  FIELDS(BaseAdsAdapter)
  static constexpr float AdsAvailableSafeTime = 0.5f;
  static inline constinit Event<> InternalEventOnBannerAdsChanged, InternalEventOnInterstitialAdsChanged,
      InternalEventOnRewardAdsChanged, InternalEventOnOfferWallChanged;
  using Callback = std::vector<Action<bool>>;  // They are called in this order.

  // ---- Loading
  virtual void Init(const BaseAdapterConfig* config);
  bool IsInited() const { return inited; }
  virtual void StartAdsThread();
  bool IsAdAvailable(AdsType type, const std::string& adId, float safeTime);  // An `adId` of "" means any default place.
  AdsLoadState GetCurrentAdsLoadState(AdsType type) const { return adsLoadStateArray[size_t(type)]; }

  // ---- Showing. Returns false if no ad is ready. Otherwise the callback will be called.
  virtual bool ShowAdsFullScreen(AdsType type, const Action<bool>& callback, const std::string& adId) { return false; }
  // Adds a callback for the ad that is being shown, behind those that it has.
  void AddCallback(AdsType type, Action<bool> callback) { callbacks[size_t(type)].push_back(std::move(callback)); }
  virtual void SetBannerPosition(BannerPosition position) { bannerPosition = position; }
  virtual void ShowAdsBanner() { bannerAdVisibility = true; }
  virtual void HideAdsBanner() { bannerAdVisibility = false; }
  virtual void SetCustomUserId(const std::string& userId) {}
  // Is an ad on the screen? It also counts when it is about to appear, and for a moment after its end.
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
  std::array<std::vector<Handler>, ADS_TYPES> defaultAdList;  // the default places
  std::array<AdsLoadState, ADS_TYPES> adsLoadStateArray{};
  std::array<Handler, ADS_TYPES> currentDownloadArray;
  Handler currentFullscreenAd;  // from the call that shows it until its end

 private:
  Handler AddLowPriority(AdsType type, const std::string& id);
  Routine CRPassUserId();
  Routine CRAutoRequestThread(AdsType adsType, float delayTime);
  float Timeout() const;

  bool fullScreenAdShowing = false;
  bool hasClosed = false;  // An ad has closed at lastFullScreenAdsTime.
  double lastFullScreenAdsTime = -1;
  Map<std::string, Handler> adDownloadHandler;  // by id
  std::vector<Handler> adHighPriorityList;      // the first place of each kind, which is loaded before all others
  std::vector<Handler> adLowPriorityList;
  RoutineHandle adsThreadHolder;
};
