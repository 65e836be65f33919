// GunChestDraw.h: draws what a gun chest holds. Chests hold fragments of guns; with enough fragments of a gun, the player can play
// with it.
//
//   const GunFragments drawn = GunChestDraw(eGunChest::Vip, guns, tables, openCount).GetRandomGunFragInPack();
//
// The tables promise some fragments: for the player's first chest a list of its own, and for every so many chests fragments of
// certain rarities. All others are drawn by the chances of the rarities.
#pragma once
#include "player/collection/GunConfig.h"

enum class eGunChest { Normal, Vip };  // The free chest, and the golden one for coins.

using GunFragments = Map<int, int>;  // How many fragments of each gun, by its number.

class GunChestDraw {
 public:
  // `openCount` says which chest of its kind the player opens: 1 for the first. `guns` and `tables` must live as long as this.
  GunChestDraw(eGunChest kind, const GunConfig& guns, const GunFragmentConfig& tables, int openCount);

  GunFragments GetRandomGunFragInPack() const;
  // How many fragments it will hold.
  int Count() const;

  // Exchanges drawn fragments that the player doesn't need, because the gun would have too many, for fragments of guns in
  // `lacking`. If possible they are of the same rarity, and no gun gets more than `maximum`. Among several guns, the one
  // that lacks the fewest fragments gets them, so that one gun after another is completed.
  static GunFragments KeepLacking(const GunConfig& guns, GunFragments drawn, const GunFragments& lacking, int maximum);

 private:
  GunFragments GetFirstOpenGunPack() const;
  std::vector<GunRarity> GetRandomGunFragRarityInPack(int totalGunFrag) const;
  std::vector<GunRarity> GetListGuaranteedFragConfig() const;
  int DrawGun(GunRarity rarity, const GunFragments& drawn) const;

  const GunConfig& guns;
  const std::vector<FragmentGuaranteedConfig>& promises;         // for every so many chests
  const std::vector<GunFragmentRewardConfigItem>& firstPromise;  // for the first one
  std::vector<float> rarityPercents;                             // in the order of GunConfig::rarityConfigs
  int pieces, maximum;                                           // How many fragments in all, and of one gun.
  int openCount;
};
