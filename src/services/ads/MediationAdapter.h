// MediationAdapter.h: loads and shows ads through AdService, the ad platform of this
// device, after the player has been asked for consent.
#pragma once
#include "services/ads/BaseAdsAdapter.h"
#include "services/phone/AdService.h"

class MediationAdapter : public BaseAdsAdapter {
  FIELDS(MediationAdapter)
  void Init(const BaseAdapterConfig* config) override;
  bool ShowAdsFullScreen(AdsType type, const Action<bool>& callback, const std::string& adId) override;
  void SetBannerPosition(BannerPosition position) override;
  void ShowAdsBanner() override;
  void HideAdsBanner() override;

 protected:
  Handler CreateAdHandler(AdsType type, const std::string& id) override;
  void DownloadAd(const Handler& handler) override;

 private:
  Routine CRConsent();
  static Routine CRWaitForNetwork();
  Routine CRDisplayTimeout(AdsType type);
  Routine CRWaitForReward();
  void OnEvent(const AdEvent& event);
  void OnLoaded(const AdEvent& event, bool loaded);
  void OnDisplayed(AdsType type);
  void OnHidden(AdsType type);
  void OnDisplayFailed(const AdEvent& event);
  // The ad is over, or has never appeared. This calls the callbacks, and the next ad may come.
  void End(AdsType type, bool result);

  bool haveRewarded = false;  // The platform says that the video was watched to its end.
  RoutineHandle timeout, delayRewardCheck;
};
