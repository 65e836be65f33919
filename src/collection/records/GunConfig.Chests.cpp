// GunConfig.Chests.cpp: draws the fragments that a gun chest holds.
#include "collection/records/GunConfig.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"

static constexpr int MOST_PIECES = 500;  // In one chest. The server's settings may name more by mistake.
static constexpr int FIRST_CHEST = 1;

static int PiecesIn(bool isVip, const GunFragmentConfig& config) {
  const int pieces = isVip ? config.VipGunChestConfig.pieces : config.NormalGunChestConfig.pieces;
  return std::clamp(pieces, 0, MOST_PIECES);
}

Map<int, int> GunConfig::GetRandomGunFragInPack(bool isVip, const GunFragmentConfig& config, int openCount) const {
  const int maximum = isVip ? config.VipGunChestConfig.maximum : config.NormalGunChestConfig.maximum;
  const bool isFirst = openCount == FIRST_CHEST;
  int piecesToDraw = PiecesIn(isVip, config);
  Map<int, int> drawn;
  if (isFirst) {
    drawn = GetFirstOpenGunPack(isVip, config);
    for (const auto& [gunIndex, amount] : drawn) piecesToDraw -= amount;
  }
  const bool hasGuaranteedPieces = !isFirst;
  for (GunRarity rarity : GetRandomGunFragRarityInPack(isVip, config, openCount, piecesToDraw, hasGuaranteedPieces)) {
    const int gunIndex = DrawGun(rarity, drawn, maximum);
    drawn[gunIndex]++;
  }
  return drawn;
}

int GunConfig::CountInPack(bool isVip, const GunFragmentConfig& config, int openCount) {
  int promised = 0;
  if (openCount == FIRST_CHEST) {
    for (const GunFragmentRewardConfigItem& item : isVip ? config.VipFirstOpenConfig : config.NormalFirstOpenConfig)
      promised += std::clamp(item.FragmentAmount, 0, MOST_PIECES - promised);
  } else {
    promised = int(GetListGuaranteedFragConfig(openCount, isVip, config).size());
  }
  return std::max(PiecesIn(isVip, config), promised);
}

// Leaves only the guns that fit, unless none does.
template <class Condition>
static void Prefer(std::vector<const GunInfor*>& guns, Condition fits) {
  if (std::ranges::any_of(guns, fits)) std::erase_if(guns, std::not_fn(fits));
}

Map<int, int> GunConfig::KeepLacking(Map<int, int> drawn, const Map<int, int>& lacking, int maximum) const {
  // Take out what the player doesn't need.
  std::vector<GunRarity> surplus;
  for (auto& [gunIndex, amount] : drawn) {
    const int needed = std::min(amount, lacking.Get(gunIndex));
    const GunInfor* gun = GetGunInfor(gunIndex);
    surplus.insert(surplus.end(), size_t(amount - needed), gun ? gun->gunRarity : GunRarity::Common);
    amount = needed;
  }
  // Put something in for each of these fragments, as long as any gun lacks one.
  const auto stillLacking = [&](const GunInfor* gun) { return lacking.Get(gun->gunIndex) - drawn.Get(gun->gunIndex); };
  for (GunRarity rarity : surplus) {
    std::vector<const GunInfor*> guns;
    for (const auto& [gunIndex, amount] : lacking) {
      const GunInfor* gun = GetGunInfor(gunIndex);
      if (gun && stillLacking(gun) > 0) guns.push_back(gun);
    }
    if (guns.empty()) break;
    Prefer(guns, [](const GunInfor* gun) { return gun->gunNameType != GunNameType::Crossbow; });
    Prefer(guns, [&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) < maximum; });
    Prefer(guns, [&](const GunInfor* gun) { return gun->gunRarity == rarity; });
    const GunInfor* nearestToComplete = *std::ranges::min_element(guns, {}, stillLacking);
    drawn[nearestToComplete->gunIndex]++;
  }
  Map<int, int> result;
  for (const auto& [gunIndex, amount] : drawn)
    if (amount > 0) result.Set(gunIndex, amount);
  return result;
}

// Draws the gun to which a fragment belongs. A gun with `maximum` fragments in this chest is full. The gun is, if possible,
//
// - one of this rarity that isn't full,
// - one of any rarity that isn't full,
// - one of this rarity.
int GunConfig::DrawGun(GunRarity rarity, const Map<int, int>& drawn, int maximum) const {
  const auto isFull = [&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) >= maximum; };
  std::vector<const GunInfor*> guns = DrawableGuns(rarity);
  const bool isDefaultGunFull = drawn.Get(defaultGunIndex) >= maximum;
  if (guns.empty() && !isDefaultGunFull) return defaultGunIndex;
  std::erase_if(guns, isFull);
  if (guns.empty()) {
    for (GunRarity any : {GunRarity::Common, GunRarity::Rare, GunRarity::Epic, GunRarity::Legendary})
      for (const GunInfor* gun : DrawableGuns(any)) guns.push_back(gun);
    std::erase_if(guns, isFull);
  }
  if (guns.empty()) guns = DrawableGuns(rarity);
  return guns.empty() ? defaultGunIndex : Random::Engine().Pick(guns)->gunIndex;
}

// The first chest may hold more than later ones: enough for a whole gun.
Map<int, int> GunConfig::GetFirstOpenGunPack(bool isVip, const GunFragmentConfig& config) const {
  Map<int, int> drawn;
  int room = MOST_PIECES;
  for (const GunFragmentRewardConfigItem& item : isVip ? config.VipFirstOpenConfig : config.NormalFirstOpenConfig) {
    const int amount = std::clamp(item.FragmentAmount, 0, room);
    room -= amount;
    const bool isCertainGun = int(item.GunNameType) >= 0;
    if (isCertainGun && amount > 0) drawn[GetGunIndexByGunNameType(item.GunNameType)] += amount;
    if (isCertainGun) continue;
    for (int i = 0; i < amount; i++) {  // Each fragment may belong to another gun of the rarity.
      const int gunIndex = GetGunIndexBy(item);
      drawn[gunIndex]++;
    }
  }
  return drawn;
}

std::vector<GunRarity> GunConfig::GetRandomGunFragRarityInPack(bool isVip, const GunFragmentConfig& config, int openCount,
                                                               int totalGunFrag, bool isAddGuaranteedFrags) const {
  std::vector<float> percents;
  for (const GunRarityConfig& rarity : rarityConfigs)
    percents.push_back(float(isVip ? rarity.FragVipPercent : rarity.FragNormalPercent));
  std::vector<GunRarity> rarities;
  if (isAddGuaranteedFrags) rarities = GetListGuaranteedFragConfig(openCount, isVip, config);
  for (int i = int(rarities.size()); i < totalGunFrag; i++) {
    const int index = GameHelper::GetRandomIndexBasedOnPercent(percents);
    const bool isDrawn = index >= 0 && index < int(rarityConfigs.size());
    rarities.push_back(isDrawn ? rarityConfigs[size_t(index)].Rarity : GunRarity::Common);
  }
  std::ranges::stable_sort(rarities);
  return rarities;
}

static bool IsForChest(const FragmentGuaranteedConfig& promise, int openCount) {
  constexpr int EVERY_CHEST = -1;
  if (promise.OpenStep == EVERY_CHEST) return true;
  if (promise.OpenStep == 0) return openCount == 0;
  return openCount % promise.OpenStep == 0;
}

// If several entries of the table are for this chest, the last one decides.
std::vector<GunRarity> GunConfig::GetListGuaranteedFragConfig(int openCount, bool isVip, const GunFragmentConfig& config) {
  const FragmentGuaranteedConfig* promise = nullptr;
  for (const FragmentGuaranteedConfig& each : isVip ? config.VipFragGrtConfig : config.NormalFragGrtConfig)
    if (IsForChest(each, openCount)) promise = &each;
  std::vector<GunRarity> rarities;
  if (!promise) return rarities;
  for (const GunFragmentRewardConfigItem& item : promise->ListRandomConfig)
    rarities.insert(rarities.end(), size_t(std::clamp(item.FragmentAmount, 0, MOST_PIECES)), item.Rarity);
  return rarities;
}
