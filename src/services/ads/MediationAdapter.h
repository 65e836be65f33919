// MediationAdapter.h: loads and shows ads through AdService, the ad platform of this
// device, after the player has been asked for consent.
#pragma once
#include "services/ads/BaseAdsAdapter.h"
#include "services/phone/AdService.h"

class MediationAdapter : public BaseAdsAdapter {
  FIELDS(MediationAdapter)
  void Init(const BaseAdapterConfig* config) override;

  // ---- Ads that cover the screen
  // Returns false if no ad is ready. Otherwise the callback will be called.
  bool ShowAdsFullScreen(AdsType type, const Action<bool>& callback, const std::string& adId);
  // Adds a callback for the ad that is being shown, behind those that it has.
  void AddCallback(Action<bool> callback) { adOnScreen.AddCallback(std::move(callback)); }
  // Is an ad on the screen? It also counts when it is about to appear, and for a moment after its end.
  bool FullscreenAdShowing() const { return adOnScreen.IsRunningOrJustOver(); }
  bool IsFullscreenAdRunning() const { return adOnScreen.IsRunning(); }

  // ---- The banner
  void SetBannerPosition(BannerPosition position) { bannerPosition = position; }
  void ShowAdsBanner();
  void HideAdsBanner();

 protected:
  Place CreateAdHandler(AdsType type, const std::string& id) override;
  void DownloadAd(const Place& place) override;

 private:
  Routine CRConsent();
  static Routine CRWaitForNetwork();
  void OnEvent(const AdEvent& event);
  void OnStarted();
  void OnLoaded(const AdEvent& event, bool loaded);

  // ---- The ad on the screen
  Routine CRDisplayTimeout(AdsType type);
  Routine CRWaitForReward();
  void OnDisplayed(AdsType type);
  void OnHidden(AdsType type);
  void OnDisplayFailed(const AdEvent& event);
  void End(bool result);
  void AdDisplayResultCallback(AdsType adType, bool result, const std::string& errorCode, const std::string& errorMessage);

  bool bannerAdVisibility = false;
  BannerPosition bannerPosition = BannerPosition::Bottom;
  bool wasVideoWatched = false;  // to its end, as the platform says
  RoutineHandle timeout, delayRewardCheck;
};
