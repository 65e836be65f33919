/*
 * Turns the configured ad ids into places and finds one that has an ad ready. Add sorts the ids
 * into loading order, has the caller's maker create the places, and files them by id, by loading
 * group and, except for placements, as defaults of their kind. FindReady then searches by id or
 * among those defaults, so it finds nothing before Add has run. Each place remembers the
 * platform's last answer and its time, which IsAvailable and OnAdAvailabilityUpdate share.
 */
#include "services/ads/AdPlaces.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "services/ads/AdsManager.h"

// ---- One place

bool AdStatusHandler::IsAvailable(float safeTime) {
  constexpr float SECONDS_IF_READY = 5, SECONDS_IF_NOT = 1;  // between two questions to the platform
  const float now = float(Clock::Time());
  const float pause = _Available ? SECONDS_IF_READY : SECONDS_IF_NOT;
  // Since lastCheckTime starts at -1 and the first pause is 1 second, the platform is asked as
  // soon as the game's time is above 0.
  if (now > lastCheckTime + pause) {
    const bool isAvailable = AdAvailable();
    // An unchanged answer moves only the time of the check. OnAdAvailabilityUpdate would also
    // restart adAvailableTime, and an ad that stays ready would have to wait for its safeTime
    // again.
    if (isAvailable == _Available) lastCheckTime = now;
    else OnAdAvailabilityUpdate(isAvailable);
  }
  // An ad found ready at second 10 counts as available from second 12 if safeTime is 2.
  return _Available && now >= adAvailableTime + safeTime;
}

void AdStatusHandler::OnAdAvailabilityUpdate(bool result) {
  lastCheckTime = float(Clock::Time());
  _Available = result;
  adAvailableTime = result ? lastCheckTime : MaxAvailableTime;
}

// ---- All places

namespace {
// An id of the configuration.
struct WantedPlace {
  // First ids come first. Then placements follow: the first one of each kind, the second one of each kind, and so on. The other
  // ids come last, in the same way.
  enum eGroup { FirstId, Placement, OtherId } group;
  size_t number;
  AdsType type;
  std::string id;
};
}  // namespace

static std::vector<WantedPlace> WantedPlaces(const PlatformConfig& platform) {
  static constexpr AdsType ORDER[] = {AdsType::AppOpen,      AdsType::RewardedVideo, AdsType::OfferWall,
                                      AdsType::Interstitial, AdsType::Banner,        AdsType::InterstitialRewardedVideo};
  std::vector<WantedPlace> wanted;
  for (AdsType type : ORDER) {
    if (!AdsManager::I->IsAdEnabled(type)) continue;
    const std::vector<std::string> ids = platform.Ids(type);
    for (size_t i = 0; i < ids.size(); i++)
      wanted.push_back({i == 0 ? WantedPlace::FirstId : WantedPlace::OtherId, i, type, ids[i]});
    size_t number = 0;
    for (const auto& [name, id] : platform.Placements(type)) wanted.push_back({WantedPlace::Placement, number++, type, id});
  }
  // The sort must be stable, so that places with equal group and number keep the order of ORDER.
  // Videos a, b and interstitials c, d come out as a, c, b, d.
  std::ranges::stable_sort(wanted, {}, [](const WantedPlace& place) { return std::pair(place.group, place.number); });
  return wanted;
}

void AdPlaces::Add(const PlatformConfig& platform, const Maker& make) {
  for (const WantedPlace& wanted : WantedPlaces(platform)) {
    const bool isFirst = wanted.group == WantedPlace::FirstId;
    // A first id is left out only if it is empty, so two kinds may share one id and each still
    // gets a place. Any other id is left out if it is known already.
    const bool isLeftOut = isFirst ? wanted.id.empty() : byId.Contains(wanted.id);
    if (isLeftOut) continue;
    const Place place = make(wanted.type, wanted.id);
    // With a shared id, Find returns the place that was made first.
    if (!byId.Contains(wanted.id)) byId.Set(wanted.id, place);
    (isFirst ? firstOnes : otherOnes).push_back(place);
    // Placements serve only ads that name them.
    if (wanted.group != WantedPlace::Placement) defaults[size_t(wanted.type)].push_back(place);
  }
}

AdPlaces::Place AdPlaces::FindReady(AdsType type, const std::string& id, float safeTime) const {
  // An ad that names an id gets that place or none; it never falls back to the defaults.
  if (!id.empty()) {
    const Place place = Find(id);
    return place && place->IsAvailable(safeTime) ? place : nullptr;
  }
  for (const Place& place : defaults[size_t(type)])
    if (place->IsAvailable(safeTime)) return place;
  return nullptr;
}

AdPlaces::Place AdPlaces::FirstDefault(AdsType type) const {
  const std::vector<Place>& places = defaults[size_t(type)];
  return places.empty() ? nullptr : places.front();
}

std::vector<AdPlaces::Place> AdPlaces::OfType(const std::vector<Place>& places, AdsType type) {
  std::vector<Place> found;
  for (const Place& place : places)
    if (type == AdsType::NUM || place->_Type == type) found.push_back(place);
  return found;
}
