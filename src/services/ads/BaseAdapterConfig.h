// BaseAdapterConfig.h: the places for ads that were registered with the ad platform.
#pragma once
#include "framework/core/AssetConfig.h"
#include "services/ads/AdsType.h"

// Ids are separated by ";", the most important first.
struct PlatformConfig {
  FIELDS(PlatformConfig)
  bool LoadMultipleAds = true;     // all kinds at the same time
  std::string AppId, BannerlId, InterstitialId, RewardedVideoId, InterstitialRewardedId, OfferWallId, AppOpenId;
  std::vector<std::string> placementConfig;  // for each kind "name;id;name;id"
  std::string MediationSdkKey;

  std::vector<std::string> Ids(AdsType type) const;
  std::vector<std::pair<std::string, std::string>> Placements(AdsType type) const;
};

class BaseAdapterConfig : public AssetConfig<BaseAdapterConfig> {
  FIELDS(BaseAdapterConfig)
  using PlatformConfig = ::PlatformConfig;
  float AdsErrorRetryInterval = 3;   // seconds after a load that failed
  float AdsDownloadTimeout = 180;
  std::optional<PlatformConfig> Android, iOS;
  const PlatformConfig* Platform() const { return Android ? &*Android : nullptr; }
};
