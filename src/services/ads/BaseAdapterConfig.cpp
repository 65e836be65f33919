// BaseAdapterConfig.cpp: splits the configured texts into ids and placements.
#include "services/ads/BaseAdapterConfig.h"

#include <cassert>

#include "engine/core/Text.h"
#include "engine/routines/Routine.h"

FIELDS_OF(PlatformConfig, LoadMultipleAds, AppId, BannerlId, InterstitialId, RewardedVideoId, InterstitialRewardedId, OfferWallId,
          AppOpenId, placementConfig, MediationSdkKey)
FIELDS_OF(BaseAdapterConfig, AdsErrorRetryInterval, AdsDownloadTimeout, Android, iOS)

std::vector<std::string> PlatformConfig::Ids(AdsType type) const {
  // The order must match AdsType, since the kind is used as the index. NUM has no entry here.
  const std::string* const IDS[] = {&BannerlId,   &InterstitialId, &RewardedVideoId, &InterstitialRewardedId,
                                    &OfferWallId, &AppOpenId};
  assert(size_t(type) < std::size(IDS));
  return Text::Split(*IDS[size_t(type)], ';');
}

std::vector<std::pair<std::string, std::string>> PlatformConfig::Placements(AdsType type) const {
  std::vector<std::pair<std::string, std::string>> pairs;
  // The list may be shorter than the number of kinds. A kind beyond its end simply has no
  // placements.
  if (size_t(type) >= placementConfig.size()) return pairs;
  std::vector<std::string> items = Text::Split(placementConfig[size_t(type)], ';');
  // `i` stands on the id, with the name just before it. "shop;a1;home" gives the pair shop and a1,
  // and a last name without an id is left out.
  for (size_t i = 1; i < items.size(); i += 2) pairs.emplace_back(items[i - 1], items[i]);
  return pairs;
}
