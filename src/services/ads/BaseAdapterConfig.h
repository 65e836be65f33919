// BaseAdapterConfig.h: the ad platform knows each place for ads by an id. This configuration lists the ids.
#pragma once
#include "framework/core/AssetConfig.h"
#include "services/ads/AdsType.h"

// Each text may hold several ids with ";" between them, the most important one first.
struct PlatformConfig {
  FIELDS(PlatformConfig)
  bool LoadMultipleAds = true;  // Ads of all kinds are loaded at the same time, and not one after the other.
  std::string AppId, BannerlId, InterstitialId, RewardedVideoId, InterstitialRewardedId, OfferWallId, AppOpenId;
  std::vector<std::string> placementConfig;  // for each kind of ads the placements: "name;id;name;id"
  std::string MediationSdkKey;

  std::vector<std::string> Ids(AdsType type) const;
  // Pairs of a placement's name and its id.
  std::vector<std::pair<std::string, std::string>> Placements(AdsType type) const;
};

class BaseAdapterConfig : public AssetConfig<BaseAdapterConfig> {
  FIELDS(BaseAdapterConfig)
  using PlatformConfig = ::PlatformConfig;
  float AdsErrorRetryInterval = 3;  // seconds until the next try, if an ad can't be loaded
  float AdsDownloadTimeout = 180;   // seconds
  std::optional<PlatformConfig> Android, iOS;
  const PlatformConfig* Platform() const { return Android ? &*Android : nullptr; }
};
