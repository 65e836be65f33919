// BaseAdsAdapter.h: keeps ads of all kinds loaded, so that one is ready when the game wants to show it. MediationAdapter derives
// from it: it talks to the ad platform, and shows the ads.
#pragma once
#include "engine/scene/Component.h"
#include "services/ads/AdOnScreen.h"

enum class AdsLoadState : int { Idle, Downloading, Loaded, Error };

class BaseAdsAdapter : public Component {
  FIELDS(BaseAdsAdapter)
  static constexpr float AdsAvailableSafeTime = 0.5f;
  static inline constinit Event<> InternalEventOnBannerAdsChanged, InternalEventOnInterstitialAdsChanged,
      InternalEventOnRewardAdsChanged, InternalEventOnOfferWallChanged;

  virtual void Init(const BaseAdapterConfig* config) = 0;
  bool IsInited() const { return inited; }  // The platform has started.
  virtual void StartAdsThread();            // Begins to load ads. A second call does nothing.
  AdsLoadState GetCurrentAdsLoadState(AdsType type) const { return downloads[size_t(type)].state; }
  // An `adId` of "" means any default place.
  bool IsAdAvailable(AdsType type, const std::string& adId, float safeTime) const {
    return places.FindReady(type, adId, safeTime) != nullptr;
  }

  void Awake() override;

 protected:
  using Place = AdPlaces::Place;
  virtual Place CreateAdHandler(AdsType type, const std::string& id) = 0;
  // Asks the platform for an ad. It answers later, by AdDownloadCallback.
  virtual void DownloadAd(const Place& place);
  virtual void SetCustomUserId(const std::string& userId) {}

  void UpdateDownloadList();
  const Place& GetCurrentDownload(AdsType type) const { return downloads[size_t(type)].place; }
  void AdDownloadCallback(AdsType adType, bool result, const std::string& errorCode, const std::string& errorMessage);
  void ForceFreeCurrentDownload(AdsType type) { downloads[size_t(type)] = {}; }

  const BaseAdapterConfig* settings = nullptr;  // What Init got: settings, which stay loaded.
  bool inited = false;
  AdPlaces places;
  AdOnScreen adOnScreen;

 private:
  struct Download {
    Place place;  // null: nothing is being loaded
    AdsLoadState state = AdsLoadState::Idle;
  };
  Routine CRPassUserId();
  Routine CRAutoRequestThread(AdsType adsType, float delayTime);
  Routine CRDownload(Place place);
  void HandleAdsStatusEvent(AdsType type);
  float Timeout() const;
  float PauseAfterFailure(size_t failuresBefore) const;

  std::array<Download, ADS_TYPES> downloads;  // one for each kind of ads
  RoutineHandle adsThreadHolder;
};
