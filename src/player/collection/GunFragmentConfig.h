// GunFragmentConfig.h: the settings of gun chests, which hold fragments of guns. The server may change them. There is a
// free chest every few hours, here called "normal", and a golden one for coins, here called "VIP". GunChestDraw
// draws what is in a chest.
#pragma once
#include "engine/types/Fields.h"

ENUM(GunRarity, Common, Rare, Epic, Legendary)
// The models of guns. In a reward, Random means any gun of a certain rarity, and None means the default gun.
ENUM(GunNameType, None = -2, Random = -1, Frogie = 10, Bird = 20, Scarab = 30, Mask = 40, Crossbow = 50, Canon = 60,
     AmazonMask = 70, PremiumMask = 80, SilverMonkey = 90, Monkey = 100, Maya = 110)

struct GunFragmentRewardConfigItem {
  FIELDS(GunFragmentRewardConfigItem)
  ::GunNameType GunNameType = ::GunNameType::Random;
  GunRarity Rarity = GunRarity::Common;
  int FragmentAmount = 0;
};

// Fragments that certain chests hold for sure.
struct FragmentGuaranteedConfig {
  FIELDS(FragmentGuaranteedConfig)
  int OpenStep = 1;  // Every how many chests; -1 for each chest.
  std::vector<GunFragmentRewardConfigItem> ListRandomConfig;
};

struct NormalGunChestRemoteConfig {
  FIELDS(NormalGunChestRemoteConfig)
  int duration = 21600;  // Seconds until the next free chest.
  int skip_time = 1;     // Meanwhile, so many taps on the chest start a video that opens it.
  int pieces = 10;       // Fragments in a chest.
  int maximum = 8;       // The most fragments of one gun.
  std::vector<std::string> fragGrtConfig, firstOpenConfig;  // Read by GetGuaranteedConfig and GetFirstOpenList below.
};

struct VipGunChestRemoteConfig {
  FIELDS(VipGunChestRemoteConfig)
  int price = 1400;  // Coins.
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

  // The server has sent other settings for a kind of chest. What their texts promise is read at once.
  void SetNormalChest(const NormalGunChestRemoteConfig& chest);
  void SetVipChest(const VipGunChestRemoteConfig& chest);

  // ---- Reading the server's texts. What can't be read is skipped.
  // "3;5;0;2" promises 5 common, no rare and 2 epic fragments for every third chest.
  static std::vector<FragmentGuaranteedConfig> GetGuaranteedConfig(const std::vector<std::string>& texts);
  // "Epic;4" promises 4 fragments of epic guns for the first chest, and "Mask;10" promises 10 of the mask.
  static std::vector<GunFragmentRewardConfigItem> GetFirstOpenList(const std::vector<std::string>& texts);
};
