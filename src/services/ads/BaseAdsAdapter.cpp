// BaseAdsAdapter.cpp: decides which ad is loaded next, and notes which are ready.
#include "services/ads/BaseAdsAdapter.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "framework/util/Utility.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingManager.h"

FIELDS_OF(BaseAdsAdapter)

namespace {
// All times are in seconds.
constexpr float CHECK_READY = 5, CHECK_NOT_READY = 1;  // between two questions whether an ad is ready
constexpr float sAdsErrorDelayTime[] = {0, 2, 4, 6};  // the additional pause after one failure in a row, after two, and so on
constexpr int MIN_TIMEOUT_OVERRIDE = 30;  // A shorter timeout from the server is ignored.
constexpr double CLOSED_TIME = 1.5;  // For so long after its end, an ad still counts as shown.

// The order in which ads are loaded.
constexpr AdsType ORDER[] = {AdsType::AppOpen,      AdsType::RewardedVideo, AdsType::OfferWall,
                             AdsType::Interstitial, AdsType::Banner,        AdsType::InterstitialRewardedVideo};
}  // namespace

// ---- One place for ads

bool AdStatusHandler::IsAvailable(float safeTime) {
  const float now = float(Clock::Time());
  const float pause = _Available ? CHECK_READY : CHECK_NOT_READY;
  if (now > lastCheckTime + pause) {
    const bool isAvailable = AdAvailable();
    if (isAvailable == _Available) lastCheckTime = now;
    else OnAdAvailabilityUpdate(isAvailable);
  }
  return _Available && now >= adAvailableTime + safeTime;
}

void AdStatusHandler::OnAdAvailabilityUpdate(bool result) {
  lastCheckTime = float(Clock::Time());
  _Available = result;
  adAvailableTime = result ? lastCheckTime : MaxAvailableTime;
}

// ---- What is loaded

void BaseAdsAdapter::Awake() { StartRoutine(CRPassUserId()); }

// The ad platform and the attribution service get the same id, so that both count the same player.
Routine BaseAdsAdapter::CRPassUserId() {
  co_await Until([] { return TrackingManager::IsInstanceValid() && TrackingManager::I->IsInited(); });
  if (!TrackingManager::I->AttributionId().empty()) SetCustomUserId(TrackingManager::I->AttributionId());
}

void BaseAdsAdapter::Init(const BaseAdapterConfig* config) {
  settings = config;
  UpdateDownloadList();
  inited = true;
}

BaseAdsAdapter::Handler BaseAdsAdapter::CreateAdHandler(AdsType type, const std::string& id) {
  return std::make_shared<AdStatusHandler>(type, id);
}

void BaseAdsAdapter::UpdateDownloadList() {
  const BaseAdapterConfig::PlatformConfig* platform = settings ? settings->Platform() : nullptr;
  if (!platform) return;
  // What the configuration lists for each kind of ads that is wanted.
  struct Places {
    std::vector<std::string> ids;
    std::vector<std::pair<std::string, std::string>> placements;
  };
  std::array<Places, ADS_TYPES> places;
  size_t mostIds = 0, mostPlacements = 0;
  for (AdsType type : ORDER) {
    if (!AdsManager::I->IsAdEnabled(type)) continue;
    Places& ofType = places[size_t(type)];
    ofType = {platform->Ids(type), platform->Placements(type)};
    mostIds = std::max(mostIds, ofType.ids.size());
    mostPlacements = std::max(mostPlacements, ofType.placements.size());
  }

  // The first id of each kind comes before all others.
  for (AdsType type : ORDER) {
    const std::vector<std::string>& ids = places[size_t(type)].ids;
    if (ids.empty() || ids[0].empty()) continue;
    Handler handler = CreateAdHandler(type, ids[0]);
    if (!adDownloadHandler.Contains(handler->_Id)) adDownloadHandler.Set(handler->_Id, handler);
    adHighPriorityList.push_back(handler);
    defaultAdList[size_t(type)].push_back(handler);
  }
  // Then the placements follow: the first one of each kind, the second one of each kind, and so on.
  for (size_t i = 0; i < mostPlacements; i++) {
    for (AdsType type : ORDER) {
      const auto& placements = places[size_t(type)].placements;
      if (i < placements.size()) AddLowPriority(type, placements[i].second);
    }
  }
  // The other ids come last, in the same way. Unlike placements, they also serve ads for which no placement is named.
  for (size_t i = 1; i < mostIds; i++) {
    for (AdsType type : ORDER) {
      const std::vector<std::string>& ids = places[size_t(type)].ids;
      if (i >= ids.size()) continue;
      const Handler handler = AddLowPriority(type, ids[i]);
      if (handler) defaultAdList[size_t(type)].push_back(handler);
    }
  }
}

// Returns null if there is a place with this id already.
BaseAdsAdapter::Handler BaseAdsAdapter::AddLowPriority(AdsType type, const std::string& id) {
  if (adDownloadHandler.Contains(id)) return nullptr;
  const Handler handler = CreateAdHandler(type, id);
  adDownloadHandler.Set(id, handler);
  adLowPriorityList.push_back(handler);
  return handler;
}

// ---- Loading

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

float BaseAdsAdapter::Timeout() const {
  int seconds = AdsManager::I->GetAdsDownloadTimeout();
  return seconds > MIN_TIMEOUT_OVERRIDE ? float(seconds) : settings->AdsDownloadTimeout;
}

namespace {
// Decides for which place an ad is loaded next.
struct AdQueue {
  using Place = std::shared_ptr<AdStatusHandler>;
  std::vector<Place> high, low;  // places of high and of low priority
  Place last;                    // the place that was tried last. It has to let another one go first.
  size_t turn = 0;               // Places of low priority take turns: the search begins with the next one each time.

  bool NeedsAd(const Place& place) const { return place != last && !place->IsAvailable(0); }

  // Null if all places have an ad.
  Place Next() {
    for (const Place& place : high)
      if (NeedsAd(place)) return place;
    if (low.empty()) return nullptr;
    const size_t start = turn;
    turn++;
    for (size_t i = 0; i < low.size(); i++) {
      const Place& place = low[(start + i) % low.size()];
      if (NeedsAd(place)) return place;
    }
    return nullptr;
  }
};
}  // namespace

// Keeps the ads of one kind loaded, one after the other. `AdsType::NUM` stands for all kinds.
Routine BaseAdsAdapter::CRAutoRequestThread(AdsType adsType, float delayTime) {
  if (delayTime > 0) co_await Seconds(delayTime);
  auto ofType = [adsType](const std::vector<Handler>& list) {
    std::vector<Handler> found;
    for (const Handler& handler : list)
      if (adsType == AdsType::NUM || handler->_Type == adsType) found.push_back(handler);
    return found;
  };
  AdQueue queue{.high = ofType(adHighPriorityList), .low = ofType(adLowPriorityList), .last = nullptr};
  if (queue.high.empty()) co_return;
  size_t errors = 0;  // in a row

  while (true) {
    co_await NextFrame();
    if (!Utility::DelayHasInternet()) continue;
    const Handler place = queue.Next();
    queue.last = place;
    if (!place) continue;
    co_await Until([this] { return !currentFullscreenAd; });
    place->ForceCheckAvailable();
    if (place->_Available) continue;

    DownloadAd(place);
    const size_t kind = size_t(place->_Type);
    float timer = 0;
    while (adsLoadStateArray[kind] == AdsLoadState::Downloading) {
      co_await NextFrame();
      timer += Clock::DeltaTime();
      if (adsLoadStateArray[kind] == AdsLoadState::Downloading && timer >= Timeout())
        AdDownloadCallback(place->_Type, false, "timeout", "");
    }
    if (adsLoadStateArray[kind] == AdsLoadState::Loaded) {
      errors = 0;
      TrackingManager::I->TrackEvent("ADS_" + Text::Upper(NameOf(place->_Type)) + "_DOWNLOAD", {{"value", timer}});
    } else if (adsLoadStateArray[kind] == AdsLoadState::Error) {
      const float longerPause = sAdsErrorDelayTime[std::min(errors, std::size(sAdsErrorDelayTime) - 1)];
      errors++;
      co_await Seconds(settings->AdsErrorRetryInterval + longerPause);
    }
  }
}

void BaseAdsAdapter::DownloadAd(const Handler& handler) {
  adsLoadStateArray[size_t(handler->_Type)] = AdsLoadState::Downloading;
  currentDownloadArray[size_t(handler->_Type)] = handler;
}

void BaseAdsAdapter::ForceFreeCurrentDownload(AdsType type) {
  currentDownloadArray[size_t(type)] = nullptr;
  adsLoadStateArray[size_t(type)] = AdsLoadState::Idle;
}

void BaseAdsAdapter::AdDownloadCallback(AdsType adType, bool result, const std::string& errorCode,
                                        const std::string& errorMessage) {
  const Handler handler = currentDownloadArray[size_t(adType)];
  currentDownloadArray[size_t(adType)] = nullptr;
  if (handler) {
    adsLoadStateArray[size_t(adType)] = result ? AdsLoadState::Loaded : AdsLoadState::Error;
    if (!result) TrackingManager::I->TrackAdsDownloadFail(adType, errorCode, errorMessage);
    handler->OnAdAvailabilityUpdate(result);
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

// ---- Showing

void BaseAdsAdapter::AdDisplayResultCallback(AdsType adType, bool result, const std::string& errorCode,
                                             const std::string& errorMessage) {
  if (result) AdsManager::I->OnAdsShowSuccess(adType);
  else TrackingManager::I->TrackAdsShowFail(adType, errorCode, errorMessage);
}

BaseAdsAdapter::Handler BaseAdsAdapter::FindReady(AdsType type, const std::string& adId, float safeTime) {
  if (!adId.empty()) {
    Handler handler = FindHandler(adId);
    return handler && handler->IsAvailable(safeTime) ? handler : nullptr;
  }
  for (const Handler& handler : defaultAdList[size_t(type)])
    if (handler->IsAvailable(safeTime)) return handler;
  return nullptr;
}

bool BaseAdsAdapter::IsAdAvailable(AdsType type, const std::string& adId, float safeTime) {
  return FindReady(type, adId, safeTime) != nullptr;
}

bool BaseAdsAdapter::FullscreenAdShowing() const {
  return IsFullscreenAdRunning() || (hasClosed && Clock::RealTime() < lastFullScreenAdsTime + CLOSED_TIME);
}

void BaseAdsAdapter::SetFullScreenAdShowing(bool showing) {
  if (!showing && fullScreenAdShowing) {
    hasClosed = true;
    lastFullScreenAdsTime = Clock::RealTime();
  }
  fullScreenAdShowing = showing;
}
