// MediationAdapter.h: ads by the platform of this device.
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
  Routine CRDisplayTimeout(AdsType type);
  Routine CRWaitForReward();
  void OnEvent(const AdEvent& event);
  void OnLoaded(const AdEvent& event, bool loaded);
  void OnDisplayed(AdsType type);
  void OnHidden(AdsType type);
  void OnDisplayFailed(const AdEvent& event);
  // The ad is over: the gate opens, and whoever asked for it is told once.
  void End(AdsType type, bool result);

  bool haveRewarded = false;
  RoutineHandle timeout, delayRewardCheck;
};
