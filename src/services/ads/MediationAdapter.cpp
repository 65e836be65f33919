// MediationAdapter.cpp: asks for consent, and turns the events of the ad platform into answers for the game.
#include "services/ads/MediationAdapter.h"

#include "engine/audio/AudioDevice.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/Utility.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingManager.h"

FIELDS_OF(MediationAdapter)

// An ad must appear within so many seconds and frames. The frames matter when the game stands still meanwhile.
static constexpr double DISPLAY_TIMEOUT = 7;
static constexpr int64_t DISPLAY_FRAMES = 90;

static constexpr double SECONDS_UNTIL_RETRY = 3;    // after a question for consent that had no network
static constexpr double LATEST_REWARD_SECONDS = 1;  // after its end, the platform may still say that a video was watched

namespace {
struct MediationAdStatusHandler : AdStatusHandler {
  using AdStatusHandler::AdStatusHandler;
  bool AdAvailable() const override {
    // For a banner the stored flag is the answer, and the platform isn't asked.
    if (_Type == AdsType::Banner) return _Available;
    const bool isFullScreen = _Type == AdsType::Interstitial || _Type == AdsType::RewardedVideo || _Type == AdsType::AppOpen;
    // The platform is asked each time, by kind and id. OfferWall and InterstitialRewardedVideo
    // always give false here, and DownloadAd doesn't request them either.
    return isFullScreen && AdService::I->IsReady(_Type, _Id);
  }
};
}  // namespace

// ---- Starting

void MediationAdapter::Init(const BaseAdapterConfig* config) {
  settings = config;
  // The handler is in place before StartUp is called on either path, so the Started event can't
  // arrive unheard.
  AdService::OnEvent = {this, &MediationAdapter::OnEvent};
  if (AdsManager::I->IsATTAsked) StartRoutine(CRConsent());
  else AdService::I->StartUp(config->Platform()->MediationSdkKey);
}

// Asks the platform whether the player must be asked, and then asks the player. Both need a network, and are tried until
// there is one. Only then is the platform started.
Routine MediationAdapter::CRConsent() {
  using eConsent = AdService::eConsent;
  eConsent answer = AdService::I->UpdateConsentInfo();
  while (answer == eConsent::Offline) {
    co_await CRWaitForNetwork();
    answer = AdService::I->UpdateConsentInfo();
  }
  // Only Offline is tried again. After another failure the routine ends without StartUp, so it
  // brings no Started event, and `inited` isn't set by it.
  if (answer != eConsent::Fine) {
    Log::Error("OnConsentInfoUpdated " + std::to_string(int(answer)));
    co_return;
  }

  answer = co_await AdService::I->LoadAndShowFormIfRequired();
  while (answer == eConsent::Offline) {
    co_await CRWaitForNetwork();
    answer = co_await AdService::I->LoadAndShowFormIfRequired();
  }
  if (answer != eConsent::Fine) {
    Log::Error("LoadAndShowConsentFormIfRequired " + std::to_string(int(answer)));
    co_return;
  }
  // Fine only means that the step with the form went through. Whether ads may be requested now is
  // a question of its own, and without a yes the platform isn't started.
  if (AdService::I->CanRequestAds()) AdService::I->StartUp(settings->Platform()->MediationSdkKey);
}

Routine MediationAdapter::CRWaitForNetwork() {
  // The first pause comes before the network is even checked. So the loops in CRConsent can't ask
  // again without a break when the platform says Offline although there is a network.
  co_await RealSeconds(SECONDS_UNTIL_RETRY);
  while (!Utility::DelayHasInternet()) co_await RealSeconds(SECONDS_UNTIL_RETRY);
}

void MediationAdapter::OnStarted() {
  // The places come before the flag: each loading routine copies them into its queue once, when it
  // begins, and wouldn't notice places that are added later.
  UpdateDownloadList();
  inited = true;
}

BaseAdsAdapter::Place MediationAdapter::CreateAdHandler(AdsType type, const std::string& id) {
  return std::make_shared<MediationAdStatusHandler>(type, id);
}

void MediationAdapter::DownloadAd(const Place& place) {
  // The base class notes the place as the current download first. OnLoaded compares the answer
  // with that note, so it must exist even if the platform answers at once.
  BaseAdsAdapter::DownloadAd(place);
  if (place->_Type == AdsType::Banner) AdService::I->CreateBanner(place->_Id, bannerPosition);
  else if (place->_Type != AdsType::OfferWall && place->_Type != AdsType::InterstitialRewardedVideo)
    AdService::I->Load(place->_Type, place->_Id);
}

// ---- Events of the platform

void MediationAdapter::OnEvent(const AdEvent& event) {
  switch (event.event) {
    case eAdEvent::Started: return OnStarted();
    case eAdEvent::Loaded: return OnLoaded(event, true);
    case eAdEvent::LoadFailed: return OnLoaded(event, false);
    case eAdEvent::Displayed: return OnDisplayed(event.type);
    case eAdEvent::DisplayFailed: return OnDisplayFailed(event);
    case eAdEvent::Hidden: return OnHidden(event.type);
    case eAdEvent::Clicked: return TrackingManager::I->TrackAdsClick(event.type);
    // Only noted here. The game gets its answer after the ad is closed, in OnHidden or
    // CRWaitForReward, because this event may come before or after Hidden.
    case eAdEvent::Rewarded: wasVideoWatched = true; return;
    case eAdEvent::RevenuePaid:
      return TrackingManager::I->TrackAdsRevenue(event.type, {.revenue = event.revenue,
                                                              .network = AdService::Network,
                                                              .currency = "USD",
                                                              .adPlatform = "desktop",
                                                              .adUnitName = event.id,
                                                              .adFormat = Text::Upper(NameOf(event.type))});
  }
}

void MediationAdapter::OnLoaded(const AdEvent& event, bool loaded) {
  const Place& current = GetCurrentDownload(event.type);
  // `current` refers to the download slot itself, which AdDownloadCallback empties. So the
  // comparison has to be made before that call.
  const bool isExpected = current && current->_Id == event.id;
  if (isExpected) {
    AdDownloadCallback(event.type, loaded, event.errorCode, event.errorMessage);
  } else if (const Place place = places.Find(event.id)) {
    // An answer that nobody waits for any more, for example one that comes after CRDownload has
    // given up. The place still learns whether it has an ad. Freeing the slot sets the kind to
    // Idle, so a CRDownload that is waiting for this kind ends, and the loading loop goes on
    // without a pause for failure.
    place->OnAdAvailabilityUpdate(loaded);
    ForceFreeCurrentDownload(event.type);
  }
  // The game may have asked for the banner, or hidden it, before it was loaded. That wish is
  // applied now.
  if (event.type != AdsType::Banner || !loaded) return;
  if (bannerAdVisibility) ShowAdsBanner();
  else HideAdsBanner();
}

// ---- The banner

void MediationAdapter::ShowAdsBanner() {
  // The wish is kept even if no banner is ready yet. OnLoaded then calls this method again, and
  // only at that time do listeners hear true.
  bannerAdVisibility = true;
  const Place banner = places.FirstDefault(AdsType::Banner);
  if (!banner || !banner->_Available) return;
  AdService::I->SetBannerVisible(true);
  AdsManager::EventOnBannerAdsChanged(true);
}

void MediationAdapter::HideAdsBanner() {
  bannerAdVisibility = false;
  // Listeners hear false even if there is no banner place. Only the call to the platform depends
  // on one.
  AdsManager::EventOnBannerAdsChanged(false);
  if (places.FirstDefault(AdsType::Banner)) AdService::I->SetBannerVisible(false);
}

// ---- Ads that cover the screen

bool MediationAdapter::ShowAdsFullScreen(AdsType type, const Action<bool>& callback, const std::string& adId) {
  const Place place = places.FindReady(type, adId, AdsAvailableSafeTime);
  if (!place) return false;
  // Everything is prepared before Show, so that an event which comes during that call finds the
  // callback, a cleared reward flag and a running timeout.
  adOnScreen.Begin(place, callback);
  wasVideoWatched = false;
  // A timeout left from an earlier ad would otherwise report this one as failed.
  timeout.Stop();
  timeout = StartRoutine(CRDisplayTimeout(type));
  AdService::I->Show(type, place->_Id);
  return true;
}

Routine MediationAdapter::CRDisplayTimeout(AdsType type) {
  // The frame limit is set before the wait, so time and frames count side by side, and the later
  // one decides. From frame 1000 the limit is 1090: at 60 frames a second it has passed long
  // before the 7 seconds are over, but at 10 a second only 70 frames have gone by then, and the
  // wait lasts about two seconds more.
  const int64_t lastFrame = Engine::FrameCount() + DISPLAY_FRAMES;
  co_await RealSeconds(DISPLAY_TIMEOUT);
  co_await Until([=] { return Engine::FrameCount() > lastFrame; });
  OnDisplayFailed({eAdEvent::DisplayFailed, type});
}

void MediationAdapter::OnDisplayed(AdsType type) {
  // The timeout covers only the wait for the ad to appear. Left running, it would end a longer ad
  // as failed.
  timeout.Stop();
  // OnHidden and OnDisplayFailed set the volume back to 1, whatever the kind.
  if (type != AdsType::AppOpen) AudioDevice::SetVolume(0);
  adOnScreen.Appear();
  wasVideoWatched = false;
  AdsManager::EventOnFullScreenAdsShown();
  AdDisplayResultCallback(type, true, "", "");
}

void MediationAdapter::OnHidden(AdsType type) {
  AudioDevice::SetVolume(1);
  // Other kinds count as shown once they are closed. A video counts at once if Rewarded came
  // first. Otherwise the answer is held back for up to LATEST_REWARD_SECONDS.
  const bool mustWaitForReward = type == AdsType::RewardedVideo && !wasVideoWatched;
  if (!mustWaitForReward) return End(true);
  delayRewardCheck.Stop();
  delayRewardCheck = StartRoutine(CRWaitForReward());
}

// The screen that has asked for the video is back already. A player who taps on there now might leave it, or pay with coins,
// although the video counts. So nothing can be tapped until the platform has answered.
Routine MediationAdapter::CRWaitForReward() {
  const double end = Clock::RealTime() + LATEST_REWARD_SECONDS;
  CanvasManager::ShowSystemLoadingPopup(true);
  while (!wasVideoWatched && Clock::RealTime() < end) co_await NextFrame();
  CanvasManager::ShowSystemLoadingPopup(false);
  End(wasVideoWatched);
}

void MediationAdapter::OnDisplayFailed(const AdEvent& event) {
  AudioDevice::SetVolume(1);
  // The game gets its answer first, and the failure is reported to statistics afterwards.
  End(false);
  AdDisplayResultCallback(event.type, false, event.errorCode.empty() ? "-1" : event.errorCode, event.errorMessage);
}

// `result` is a copy, so clearing the flag doesn't change the answer, even when CRWaitForReward
// passes that very flag. The state is cleared before adOnScreen.End: if a callback shows another
// ad, its new timeout must not be stopped here.
void MediationAdapter::End(bool result) {
  timeout.Stop();
  wasVideoWatched = false;
  adOnScreen.End(result);
}

void MediationAdapter::AdDisplayResultCallback(AdsType adType, bool result, const std::string& errorCode,
                                               const std::string& errorMessage) {
  if (result) AdsManager::I->OnAdsShowSuccess(adType);
  else TrackingManager::I->TrackAdsShowFail(adType, errorCode, errorMessage);
}
