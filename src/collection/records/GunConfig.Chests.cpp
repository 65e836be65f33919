#include "collection/records/GunConfig.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "framework/util/GameHelper.h"

namespace {
constexpr int MOST_PIECES = 500;  // whatever remote configuration says
}

Map<int, int> GunConfig::GetRandomGunFragInPack(bool isVip, const GunFragmentConfig& config, int openCount) const {
  int pieces = isVip ? config.VipGunChestConfig.pieces : config.NormalGunChestConfig.pieces;
  int maximum = isVip ? config.VipGunChestConfig.maximum : config.NormalGunChestConfig.maximum;
  Map<int, int> drawn;
  int left = std::clamp(pieces, 0, MOST_PIECES);
  bool isFirst = openCount == 1;
  if (isFirst) {
    drawn = GetFirstOpenGunPack(isVip, config);
    for (const auto& [gunIndex, amount] : drawn) left -= amount;
  }
  for (GunRarity rarity : GetRandomGunFragRarityInPack(isVip, config, openCount, left, !isFirst))
    drawn[DrawGun(rarity, drawn, maximum)]++;
  return drawn;
}

int GunConfig::CountInPack(bool isVip, const GunFragmentConfig& config, int openCount) {
  int pieces = std::clamp(isVip ? config.VipGunChestConfig.pieces : config.NormalGunChestConfig.pieces, 0, MOST_PIECES), first = 0;
  if (openCount != 1) return std::max(pieces, int(GetListGuaranteedFragConfig(openCount, isVip, config).size()));
  for (const GunFragmentRewardConfigItem& item : isVip ? config.VipFirstOpenConfig : config.NormalFirstOpenConfig)
    first += std::clamp(item.FragmentAmount, 0, MOST_PIECES - first);
  return std::max(pieces, first);
}

Map<int, int> GunConfig::KeepLacking(Map<int, int> drawn, const Map<int, int>& lacking, int maximum) const {
  std::vector<GunRarity> surplus;
  for (auto& [gunIndex, amount] : drawn) {
    int kept = std::min(amount, lacking.Get(gunIndex));
    const GunInfor* gun = GetGunInfor(gunIndex);
    surplus.insert(surplus.end(), size_t(amount - kept), gun ? gun->gunRarity : GunRarity::Common);
    amount = kept;
  }
  for (GunRarity rarity : surplus) {
    std::vector<const GunInfor*> guns;
    for (const auto& [gunIndex, amount] : lacking)
      if (const GunInfor* gun = GetGunInfor(gunIndex); gun && drawn.Get(gunIndex) < amount) guns.push_back(gun);
    if (guns.empty()) break;
    auto prefer = [&](auto fits) {
      if (std::ranges::any_of(guns, fits)) std::erase_if(guns, std::not_fn(fits));
    };
    prefer([](const GunInfor* gun) { return gun->gunNameType != GunNameType::Crossbow; });
    prefer([&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) < maximum; });
    prefer([&](const GunInfor* gun) { return gun->gunRarity == rarity; });
    auto missing = [&](const GunInfor* gun) { return lacking.Get(gun->gunIndex) - drawn.Get(gun->gunIndex); };
    drawn[(*std::ranges::min_element(guns, {}, missing))->gunIndex]++;  // so one gun after another gets complete
  }
  Map<int, int> left;
  for (const auto& [gunIndex, amount] : drawn)
    if (amount > 0) left.Set(gunIndex, amount);
  return left;
}

// One that still has room in this chest: of this rarity, else any. When all are full, their rarity decides alone.
int GunConfig::DrawGun(GunRarity rarity, const Map<int, int>& drawn, int maximum) const {
  auto isFull = [&](const GunInfor* gun) { return drawn.Get(gun->gunIndex) >= maximum; };
  std::vector<const GunInfor*> guns = DrawableGuns(rarity);
  if (guns.empty() && drawn.Get(defaultGunIndex) < maximum) return defaultGunIndex;
  std::erase_if(guns, isFull);
  if (guns.empty()) {
    for (int each = 0; each <= int(GunRarity::Legendary); each++)
      for (const GunInfor* gun : DrawableGuns(GunRarity(each))) guns.push_back(gun);
    std::erase_if(guns, isFull);
  }
  if (guns.empty()) guns = DrawableGuns(rarity);
  return guns.empty() ? defaultGunIndex : Random::Engine().Pick(guns)->gunIndex;
}

Map<int, int> GunConfig::GetFirstOpenGunPack(bool isVip, const GunFragmentConfig& config) const {
  Map<int, int> drawn;
  int left = MOST_PIECES;  // it may hold more than later chests do: a whole gun
  for (const GunFragmentRewardConfigItem& item : isVip ? config.VipFirstOpenConfig : config.NormalFirstOpenConfig) {
    int amount = std::clamp(item.FragmentAmount, 0, left);
    left -= amount;
    // Of a rarity each fragment may be of another gun.
    if (int(item.GunNameType) < 0)
      for (int i = 0; i < amount; i++) drawn[GetGunIndexBy(item)]++;
    else if (amount > 0) drawn[GetGunIndexByGunNameType(item.GunNameType)] += amount;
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
    int place = GameHelper::GetRandomIndexBasedOnPercent(percents);
    rarities.push_back(place >= 0 && place < int(rarityConfigs.size()) ? rarityConfigs[size_t(place)].Rarity : GunRarity::Common);
  }
  std::ranges::stable_sort(rarities);
  return rarities;
}

// The last entry that fits decides: -1 fits every chest, n every n-th.
std::vector<GunRarity> GunConfig::GetListGuaranteedFragConfig(int openCount, bool isVip, const GunFragmentConfig& config) {
  const std::vector<FragmentGuaranteedConfig>& list = isVip ? config.VipFragGrtConfig : config.NormalFragGrtConfig;
  std::vector<GunRarity> rarities;
  for (size_t i = list.size(); i-- > 0;) {
    int step = list[i].OpenStep;
    if (step != -1 && (step == 0 ? openCount != 0 : openCount % step != 0)) continue;
    for (const GunFragmentRewardConfigItem& item : list[i].ListRandomConfig)
      rarities.insert(rarities.end(), size_t(std::clamp(item.FragmentAmount, 0, MOST_PIECES)), item.Rarity);
    break;
  }
  return rarities;
}
