#include "player/collection/GunChestDraw.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"

static constexpr int MOST_PIECES = 500;  // In one chest. The server's settings may name more by mistake.
static constexpr int FIRST_CHEST = 1;

GunChestDraw::GunChestDraw(eGunChest kind, const GunConfig& guns, const GunFragmentConfig& tables, int openCount)
    : guns(guns),
      promises(kind == eGunChest::Vip ? tables.VipFragGrtConfig : tables.NormalFragGrtConfig),
      firstPromise(kind == eGunChest::Vip ? tables.VipFirstOpenConfig : tables.NormalFirstOpenConfig),
      openCount(openCount) {
  const bool isVip = kind == eGunChest::Vip;
  pieces = std::clamp(isVip ? tables.VipGunChestConfig.pieces : tables.NormalGunChestConfig.pieces, 0, MOST_PIECES);
  maximum = isVip ? tables.VipGunChestConfig.maximum : tables.NormalGunChestConfig.maximum;
  for (const GunRarityConfig& rarity : guns.rarityConfigs)
    rarityPercents.push_back(float(isVip ? rarity.FragVipPercent : rarity.FragNormalPercent));
}

GunFragments GunChestDraw::GetRandomGunFragInPack() const {
  GunFragments drawn;
  if (openCount == FIRST_CHEST) drawn = GetFirstOpenGunPack();
  int piecesToDraw = pieces;
  for (const auto& [gunIndex, amount] : drawn) piecesToDraw -= amount;
  for (GunRarity rarity : GetRandomGunFragRarityInPack(piecesToDraw)) {
    const int gunIndex = DrawGun(rarity, drawn);
    drawn[gunIndex]++;
  }
  return drawn;
}

int GunChestDraw::Count() const {
  int promised = int(GetListGuaranteedFragConfig().size());
  if (openCount == FIRST_CHEST)
    for (const GunFragmentRewardConfigItem& item : firstPromise)
      promised += std::clamp(item.FragmentAmount, 0, MOST_PIECES - promised);
  return std::max(pieces, promised);
}

// ---- What the tables promise

// The first chest may hold more than later ones: enough for a whole gun.
GunFragments GunChestDraw::GetFirstOpenGunPack() const {
  GunFragments drawn;
  int room = MOST_PIECES;
  for (const GunFragmentRewardConfigItem& item : firstPromise) {
    const int amount = std::clamp(item.FragmentAmount, 0, room);
    room -= amount;
    const bool isCertainGun = int(item.GunNameType) >= 0;
    if (isCertainGun && amount > 0) drawn[guns.GetGunIndexByGunNameType(item.GunNameType)] += amount;
    if (isCertainGun) continue;
    for (int i = 0; i < amount; i++) {  // Each fragment may belong to another gun of the rarity.
      const int gunIndex = guns.GetGunIndexBy(item);
      drawn[gunIndex]++;
    }
  }
  return drawn;
}

static bool IsForChest(const FragmentGuaranteedConfig& promise, int openCount) {
  constexpr int EVERY_CHEST = -1;
  if (promise.OpenStep == EVERY_CHEST) return true;
  if (promise.OpenStep == 0) return openCount == 0;
  return openCount % promise.OpenStep == 0;
}

// The rarities that are promised for this chest, but not for the first one, which has a list of its own. If several entries of
// the table are for this chest, the last one decides.
std::vector<GunRarity> GunChestDraw::GetListGuaranteedFragConfig() const {
  std::vector<GunRarity> rarities;
  if (openCount == FIRST_CHEST) return rarities;
  const FragmentGuaranteedConfig* promise = nullptr;
  for (const FragmentGuaranteedConfig& each : promises)
    if (IsForChest(each, openCount)) promise = &each;
  if (!promise) return rarities;
  for (const GunFragmentRewardConfigItem& item : promise->ListRandomConfig) {
    const int room = MOST_PIECES - int(rarities.size());
    rarities.insert(rarities.end(), size_t(std::clamp(item.FragmentAmount, 0, room)), item.Rarity);
  }
  return rarities;
}

// ---- What is drawn

// Draws the rarities of so many fragments, and sorts them from common to legendary. Those that the tables promise are among them,
// even if these are more.
std::vector<GunRarity> GunChestDraw::GetRandomGunFragRarityInPack(int totalGunFrag) const {
  std::vector<GunRarity> rarities = GetListGuaranteedFragConfig();
  for (int i = int(rarities.size()); i < totalGunFrag; i++) {
    const int index = GameHelper::GetRandomIndexBasedOnPercent(rarityPercents);
    const bool isDrawn = index >= 0 && index < int(guns.rarityConfigs.size());
    rarities.push_back(isDrawn ? guns.rarityConfigs[size_t(index)].Rarity : GunRarity::Common);
  }
  std::ranges::stable_sort(rarities);
  return rarities;
}

// Draws the gun to which a fragment belongs. A gun with `maximum` fragments in this chest is full.
int GunChestDraw::DrawGun(GunRarity rarity, const GunFragments& drawn) const {
  const auto isFull = [&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) >= maximum; };
  // If possible, it is one of this rarity that isn't full. If the rarity has no guns at all, the default gun takes their place.
  std::vector<const GunInfor*> candidates = guns.DrawableGuns(rarity);
  const bool isDefaultGunFull = drawn.Get(guns.defaultGunIndex) >= maximum;
  if (candidates.empty() && !isDefaultGunFull) return guns.defaultGunIndex;
  std::erase_if(candidates, isFull);
  // Otherwise it is one of any rarity that isn't full.
  if (candidates.empty()) {
    for (GunRarity any : {GunRarity::Common, GunRarity::Rare, GunRarity::Epic, GunRarity::Legendary})
      for (const GunInfor* gun : guns.DrawableGuns(any)) candidates.push_back(gun);
    std::erase_if(candidates, isFull);
  }
  // All guns are full: then one of this rarity gets more than the maximum.
  if (candidates.empty()) candidates = guns.DrawableGuns(rarity);
  return candidates.empty() ? guns.defaultGunIndex : Random::Engine().Pick(candidates)->gunIndex;
}

// ---- What the player needs

// Leaves only the guns that fit, unless none does.
template <class Condition>
static void Prefer(std::vector<const GunInfor*>& candidates, Condition fits) {
  if (std::ranges::any_of(candidates, fits)) std::erase_if(candidates, std::not_fn(fits));
}

GunFragments GunChestDraw::KeepLacking(const GunConfig& guns, GunFragments drawn, const GunFragments& lacking, int maximum) {
  // Take out what the player doesn't need.
  std::vector<GunRarity> surplus;
  for (auto& [gunIndex, amount] : drawn) {
    const int needed = std::min(amount, lacking.Get(gunIndex));
    const GunInfor* gun = guns.GetGunInfor(gunIndex);
    surplus.insert(surplus.end(), size_t(amount - needed), gun ? gun->gunRarity : GunRarity::Common);
    amount = needed;
  }
  // Put something in for each of these fragments, as long as any gun lacks one.
  const auto stillLacking = [&](const GunInfor* gun) { return lacking.Get(gun->gunIndex) - drawn.Get(gun->gunIndex); };
  for (GunRarity rarity : surplus) {
    std::vector<const GunInfor*> candidates;
    for (const auto& [gunIndex, amount] : lacking) {
      const GunInfor* gun = guns.GetGunInfor(gunIndex);
      if (gun && stillLacking(gun) > 0) candidates.push_back(gun);
    }
    if (candidates.empty()) break;
    Prefer(candidates, [](const GunInfor* gun) { return gun->gunNameType != GunNameType::Crossbow; });
    Prefer(candidates, [&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) < maximum; });
    Prefer(candidates, [&](const GunInfor* gun) { return gun->gunRarity == rarity; });
    const GunInfor* nearestToComplete = *std::ranges::min_element(candidates, {}, stillLacking);
    drawn[nearestToComplete->gunIndex]++;
  }
  GunFragments result;
  for (const auto& [gunIndex, amount] : drawn)
    if (amount > 0) result.Set(gunIndex, amount);
  return result;
}
