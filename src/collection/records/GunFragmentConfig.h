// GunFragmentConfig.h: the chests with fragments of guns, as the server may set them. GunConfig.h draws what is in one.
#pragma once
#include "engine/core/Fields.h"

ENUM(GunRarity, Common, Rare, Epic, Legendary)
// Models of guns. In rewards: any gun of a rarity, or the default one.
ENUM(GunNameType, None = -2, Random = -1, Frogie = 10, Bird = 20, Scarab = 30, Mask = 40, Crossbow = 50, Canon = 60,
     AmazonMask = 70, PremiumMask = 80, SilverMonkey = 90, Monkey = 100, Maya = 110)

struct GunFragmentRewardConfigItem {
  FIELDS(GunFragmentRewardConfigItem)
  ::GunNameType GunNameType = ::GunNameType::Random;
  GunRarity Rarity = GunRarity::Common;
  int FragmentAmount = 0;
};

// What the n-th chest surely holds.
struct FragmentGuaranteedConfig {
  FIELDS(FragmentGuaranteedConfig)
  int OpenStep = 1;
  std::vector<GunFragmentRewardConfigItem> ListRandomConfig;
};

struct NormalGunChestRemoteConfig {
  FIELDS(NormalGunChestRemoteConfig)
  int duration = 21600;  // seconds to the next free chest
  int skip_time = 1;     // taps on its chest until the video comes that skips them
  int pieces = 10;
  int maximum = 8;       // of one gun
  std::vector<std::string> fragGrtConfig, firstOpenConfig;
};

struct VipGunChestRemoteConfig {
  FIELDS(VipGunChestRemoteConfig)
  int price = 1400;      // coins
  int pieces = 45;
  int maximum = 30;
  std::vector<std::string> fragGrtConfig, firstOpenConfig;
};

struct GunFragmentConfig {
  FIELDS(GunFragmentConfig)
  NormalGunChestRemoteConfig NormalGunChestConfig;
  VipGunChestRemoteConfig VipGunChestConfig;
  std::vector<FragmentGuaranteedConfig> NormalFragGrtConfig;
  std::vector<GunFragmentRewardConfigItem> NormalFirstOpenConfig;
  std::vector<FragmentGuaranteedConfig> VipFragGrtConfig;
  std::vector<GunFragmentRewardConfigItem> VipFirstOpenConfig;
};
