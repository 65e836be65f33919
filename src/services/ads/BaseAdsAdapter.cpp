// BaseAdsAdapter.cpp: loads one ad after the other, and tries again after failures.
#include "services/ads/BaseAdsAdapter.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "framework/util/Utility.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingManager.h"

FIELDS_OF(BaseAdsAdapter)

void BaseAdsAdapter::Awake() { StartRoutine(CRPassUserId()); }

// The ad platform and the attribution service get the same id, so that both count the same player.
Routine BaseAdsAdapter::CRPassUserId() {
  co_await Until([] { return TrackingManager::IsInstanceValid() && TrackingManager::I->IsInited(); });
  if (!TrackingManager::I->AttributionId().empty()) SetCustomUserId(TrackingManager::I->AttributionId());
}

void BaseAdsAdapter::UpdateDownloadList() {
  const PlatformConfig* platform = settings ? settings->Platform() : nullptr;
  if (platform) places.Add(*platform, [this](AdsType type, const std::string& id) { return CreateAdHandler(type, id); });
}

// ---- Which ad comes next

void BaseAdsAdapter::StartAdsThread() {
  if (!settings || adsThreadHolder) return;
  if (!settings->Platform()->LoadMultipleAds) {
    adsThreadHolder = StartRoutine(CRAutoRequestThread(AdsType::NUM, 0));
    return;
  }
  // Each kind begins one second after the one before, so that they don't all load at once. An ad for the opening of the game
  // gets some seconds for itself.
  constexpr float SECONDS_FOR_APP_OPEN = 4;
  float delay = 0;
  if (AdsManager::I->IsAdEnabled(AdsType::AppOpen)) {
    StartRoutine(CRAutoRequestThread(AdsType::AppOpen, 0));
    delay = SECONDS_FOR_APP_OPEN;
  }
  adsThreadHolder = StartRoutine(CRAutoRequestThread(AdsType::RewardedVideo, delay));
  for (AdsType type : {AdsType::Interstitial, AdsType::Banner, AdsType::OfferWall, AdsType::InterstitialRewardedVideo}) {
    delay++;
    StartRoutine(CRAutoRequestThread(type, delay));
  }
}

namespace {
// Decides for which place an ad is loaded next.
struct AdQueue {
  std::vector<AdPlaces::Place> high, low;  // places of high and of low priority
  AdPlaces::Place last;                    // the place that was tried last. It has to let another one go first.
  size_t turn = 0;  // Places of low priority take turns: the search begins with the next one each time.

  bool NeedsAd(const AdPlaces::Place& place) const { return place != last && !place->IsAvailable(0); }

  // Null if all places have an ad.
  AdPlaces::Place Next() {
    for (const AdPlaces::Place& place : high)
      if (NeedsAd(place)) return place;
    if (low.empty()) return nullptr;
    const size_t start = turn;
    turn++;
    for (size_t i = 0; i < low.size(); i++) {
      const AdPlaces::Place& place = low[(start + i) % low.size()];
      if (NeedsAd(place)) return place;
    }
    return nullptr;
  }
};
}  // namespace

// Keeps the ads of one kind loaded, one after the other. `AdsType::NUM` stands for all kinds.
Routine BaseAdsAdapter::CRAutoRequestThread(AdsType adsType, float delayTime) {
  if (delayTime > 0) co_await Seconds(delayTime);
  AdQueue queue{.high = places.FirstOnes(adsType), .low = places.OtherOnes(adsType), .last = nullptr};
  const bool isKindUsed = !queue.high.empty();  // A kind without a first id isn't loaded, even if it has placements.
  size_t failures = 0;                          // in a row
  while (isKindUsed) {
    co_await NextFrame();
    if (!Utility::DelayHasInternet()) continue;
    const Place place = queue.Next();
    queue.last = place;
    if (!place) continue;
    co_await Until([this] { return !adOnScreen.HasBegun(); });
    place->ForceCheckAvailable();
    if (place->_Available) continue;

    co_await CRDownload(place);
    const AdsLoadState result = GetCurrentAdsLoadState(place->_Type);
    if (result == AdsLoadState::Loaded) failures = 0;
    if (result != AdsLoadState::Error) continue;
    co_await Seconds(PauseAfterFailure(failures));
    failures++;
  }
}

float BaseAdsAdapter::PauseAfterFailure(size_t failuresBefore) const {
  static constexpr float sAdsErrorDelayTime[] = {0, 2, 4, 6};  // more seconds after each further failure
  return settings->AdsErrorRetryInterval + sAdsErrorDelayTime[std::min(failuresBefore, std::size(sAdsErrorDelayTime) - 1)];
}

// ---- One download

float BaseAdsAdapter::Timeout() const {
  constexpr int SHORTEST_FROM_SERVER = 30;  // A shorter timeout from the server is ignored.
  const int seconds = AdsManager::I->GetAdsDownloadTimeout();
  return seconds > SHORTEST_FROM_SERVER ? float(seconds) : settings->AdsDownloadTimeout;
}

// Loads an ad, and waits for the answer.
Routine BaseAdsAdapter::CRDownload(Place place) {
  const AdsType type = place->_Type;
  DownloadAd(place);
  float seconds = 0;
  while (GetCurrentAdsLoadState(type) == AdsLoadState::Downloading) {
    co_await NextFrame();
    seconds += Clock::DeltaTime();
    const bool isTooLate = GetCurrentAdsLoadState(type) == AdsLoadState::Downloading && seconds >= Timeout();
    if (isTooLate) AdDownloadCallback(type, false, "timeout", "");
  }
  if (GetCurrentAdsLoadState(type) == AdsLoadState::Loaded)
    TrackingManager::I->TrackEvent("ADS_" + Text::Upper(NameOf(type)) + "_DOWNLOAD", {{"value", seconds}});
}

void BaseAdsAdapter::DownloadAd(const Place& place) { downloads[size_t(place->_Type)] = {place, AdsLoadState::Downloading}; }

void BaseAdsAdapter::AdDownloadCallback(AdsType adType, bool result, const std::string& errorCode,
                                        const std::string& errorMessage) {
  Download& download = downloads[size_t(adType)];
  if (const Place place = std::exchange(download.place, nullptr)) {
    download.state = result ? AdsLoadState::Loaded : AdsLoadState::Error;
    if (!result) TrackingManager::I->TrackAdsDownloadFail(adType, errorCode, errorMessage);
    place->OnAdAvailabilityUpdate(result);
  }
  HandleAdsStatusEvent(adType);
}

void BaseAdsAdapter::HandleAdsStatusEvent(AdsType type) {
  switch (type) {
    case AdsType::Banner: return InternalEventOnBannerAdsChanged();
    case AdsType::RewardedVideo: return InternalEventOnRewardAdsChanged();
    case AdsType::OfferWall: return InternalEventOnOfferWallChanged();
    case AdsType::Interstitial:
    case AdsType::InterstitialRewardedVideo: return InternalEventOnInterstitialAdsChanged();
    default: return;
  }
}
