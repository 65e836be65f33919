/*
 * Works out which fragments the player lacks, and draws chests against that. The number of chests
 * opened before, kept in GameData for each kind, picks the next draw, so CountIn and Open speak of
 * the same chest. Open trims the draw to what is lacking, raises the number and hands over the
 * fragments; saving is left to the caller.
 */
#include "collection/guns/GunChests.h"

#include <algorithm>
#include <limits>

#include "config/remote/GameRemoteConfig.h"
#include "player/GameData.h"

GunFragments GunChests::Lacking() {
  GunFragments lacking;
  for (const GunInfor& gun : GunConfig::I->gunInfors) {
    // More fragments than the maximum give a negative number here, and the gun is left out, like
    // one that isn't in use.
    const int missing = gun.maxFragAmount - GameData::I->GetGunFragAmount(gun.gunIndex);
    if (gun.isUse && missing > 0) lacking.Set(gun.gunIndex, missing);
  }
  return lacking;
}

static int OpenedBefore(eGunChest kind) {
  return kind == eGunChest::Vip ? GameData::I->VipGunChestOpenCount() : GameData::I->FreeGunChestOpenCount();
}

static GunChestDraw NextChest(eGunChest kind) {
  return GunChestDraw(kind, *GunConfig::I, GameRemoteConfig::I->GunFragmentConfig, OpenedBefore(kind) + 1);
}

// With 4 and 2 fragments lacking and a chest of 10, the answer is 6.
int GunChests::CountIn(eGunChest kind) {
  int lacking = 0;
  for (const auto& [gunIndex, missing] : Lacking()) lacking += missing;
  return std::min(lacking, NextChest(kind).Count());
}

static GunFragments SortedByRarity(const GunFragments& fragments) {
  std::vector<std::pair<int, int>> entries = fragments.Entries();
  std::ranges::stable_sort(entries, {}, [](const auto& entry) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(entry.first);
    return gun ? gun->gunRarity : GunRarity::Common;
  });
  GunFragments sorted;
  for (const auto& [gunIndex, amount] : entries) sorted.Set(gunIndex, amount);
  return sorted;
}

GunFragments GunChests::Open(eGunChest kind) {
  const GunFragments lacking = Lacking();
  if (lacking.Empty()) return {};
  const bool isVip = kind == eGunChest::Vip;
  const GunFragmentConfig& tables = GameRemoteConfig::I->GunFragmentConfig;
  int maximum = isVip ? tables.VipGunChestConfig.maximum : tables.NormalGunChestConfig.maximum;
  // The first chest holds a whole gun. If the player has that one already, the first chest completes another gun instead of
  // giving a few fragments of several guns.
  const bool isFirst = OpenedBefore(kind) == 0;
  if (isFirst) maximum = std::numeric_limits<int>::max();
  // NextChest reads the number of opened chests, so the draw must come before that number is
  // raised below. Otherwise it would be the draw for the chest after this one.
  const GunFragments drawn = NextChest(kind).GetRandomGunFragInPack();
  const GunFragments fragments = SortedByRarity(GunChestDraw::KeepLacking(*GunConfig::I, drawn, lacking, maximum));

  if (isVip) GameData::I->SetVipGunChestOpenCount(OpenedBefore(kind) + 1);
  else GameData::I->SetFreeGunChestOpenCount(OpenedBefore(kind) + 1);
  GameData::I->AddMultilGunFragAmount(fragments);
  return fragments;
}
