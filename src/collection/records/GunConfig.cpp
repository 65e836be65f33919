// GunConfig.cpp: finds guns in the catalogue, and reads the server's texts on gun chests.
#include "collection/records/GunConfig.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Routine.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"

ENUM_NAMES(GunRarity)
ENUM_NAMES(GunUnlockType)
ENUM_NAMES(GunNameType)
FIELDS_OF(GunInfor, gunIndex, isUse, maxFragAmount, gunName, gunCodeName, gunNameType, packageName, gunRarity, iconGunSprite,
          iconGunUiPosition, gunTemplate, rotateOnWin)
FIELDS_OF(GunRarityConfig, Rarity, BackgroundColor, GemValue, FragNormalPercent, FragVipPercent)
FIELDS_OF(GunFragmentRewardConfigItem, GunNameType, Rarity, FragmentAmount)
FIELDS_OF(FragmentGuaranteedConfig, OpenStep, ListRandomConfig)
FIELDS_OF(NormalGunChestRemoteConfig, duration, skip_time, pieces, maximum, fragGrtConfig, firstOpenConfig)
FIELDS_OF(VipGunChestRemoteConfig, price, pieces, maximum, fragGrtConfig, firstOpenConfig)
FIELDS_OF(GunFragmentConfig, NormalGunChestConfig, VipGunChestConfig, NormalFragGrtConfig, NormalFirstOpenConfig, VipFragGrtConfig,
          VipFirstOpenConfig)
FIELDS_OF(GunConfig, defaultGunIndex, gunInfors, sortGunIndexs, rarityConfigs, gunFragmentConfig)

const GunInfor* GunConfig::GetGunInfor(int gunIndex) const {
  // Matches the gun's own gunIndex, not its place in the list. The pointer leads into gunInfors
  // and is valid only as long as that list isn't changed.
  for (const GunInfor& gun : gunInfors)
    if (gun.gunIndex == gunIndex) return &gun;
  return nullptr;
}

const GunInfor& GunConfig::DefaultGun() const {
  const GunInfor* gun = GetGunInfor(defaultGunIndex);
  // A gun without a template can't serve here, so the default gun gives way to the first one that
  // has one.
  if (gun && gun->gunTemplate) return *gun;
  for (const GunInfor& first : gunInfors)
    if (first.gunTemplate) return first;
  // Static, because a reference to it is returned. Apart from the template it keeps the default
  // values of GunInfor.
  static GunInfor pip;  // The gun of new players is called Pip.
  pip.gunTemplate = Layouts::Load("Prefabs/Guns/Pip");
  return pip;
}

const GunInfor* GunConfig::GetRandomUseGunInfor() const {
  std::vector<const GunInfor*> guns;
  // Crossbows in use may be picked here, unlike in DrawableGuns.
  for (const GunInfor& gun : gunInfors)
    if (gun.isUse) guns.push_back(&gun);
  return guns.empty() ? nullptr : Random::Engine().Pick(guns);
}

int GunConfig::GetGunIndexByGunCodeName(const std::string& codename) const {
  for (const GunInfor& gun : gunInfors)
    if (!codename.empty() && gun.gunCodeName == codename) return gun.gunIndex;
  return defaultGunIndex;
}

int GunConfig::GetGunIndexByGunNameType(::GunNameType gunNameType) const {
  auto found = std::ranges::find(gunInfors, gunNameType, &GunInfor::gunNameType);
  // Falls back to the default gun, so callers that count fragments by index always get one to
  // count with.
  return found == gunInfors.end() ? defaultGunIndex : found->gunIndex;
}

int GunConfig::GetGunIndexBy(const GunFragmentRewardConfigItem& configItem) const {
  // A named gun wins and its Rarity is ignored. Random goes by rarity; other negative values, and
  // rarities without a drawable gun, end at the default gun.
  if (int(configItem.GunNameType) >= 0) return GetGunIndexByGunNameType(configItem.GunNameType);
  if (configItem.GunNameType != GunNameType::Random) return defaultGunIndex;
  const GunInfor* gun = GetRandomGunInfoByRarity(configItem.Rarity);
  return gun ? gun->gunIndex : defaultGunIndex;
}

std::vector<const GunInfor*> GunConfig::GetGunInforFollowSortList() const {
  std::vector<const GunInfor*> guns;
  // Indexes without a gun are dropped. Only if none remains does the catalogue's own order serve;
  // otherwise guns absent from the sort list stay out.
  for (int gunIndex : sortGunIndexs)
    if (const GunInfor* gun = GetGunInfor(gunIndex)) guns.push_back(gun);
  if (guns.empty())
    for (const GunInfor& gun : gunInfors) guns.push_back(&gun);
  return guns;
}

std::vector<const GunInfor*> GunConfig::DrawableGuns(GunRarity rarity) const {
  std::vector<const GunInfor*> guns;
  // Draws by rarity rely on this filter to leave out crossbows. One can still be given by naming
  // it in an entry.
  for (const GunInfor& gun : gunInfors)
    if (gun.gunRarity == rarity && gun.isUse && gun.gunNameType != GunNameType::Crossbow) guns.push_back(&gun);
  return guns;
}

const GunInfor* GunConfig::GetRandomGunInfoByRarity(GunRarity rarity) const {
  std::vector<const GunInfor*> guns = DrawableGuns(rarity);
  return guns.empty() ? nullptr : Random::Engine().Pick(guns);
}

const GunRarityConfig* GunConfig::GetRarityConfigByType(GunRarity rarity) const {
  auto found = std::ranges::find(rarityConfigs, rarity, &GunRarityConfig::Rarity);
  return found == rarityConfigs.end() ? nullptr : &*found;
}

int GunConfig::GetGemValueByRarity(GunRarity rarity) const {
  const GunRarityConfig* config = GetRarityConfigByType(rarity);
  // A rarity without an entry is worth 1 gem, not 0.
  return config ? config->GemValue : 1;
}

Color GunConfig::GetBackgroundColorByRarity(GunRarity rarity) const {
  const GunRarityConfig* config = GetRarityConfigByType(rarity);
  return config ? config->BackgroundColor : Color();
}

// The first number is the step, the others are amounts for rarities 0 to 3. "3;2;0;1" gives step 3
// with two pieces of rarity 0 and one of rarity 2.
std::vector<FragmentGuaranteedConfig> GunConfig::GetGuaranteedConfig(const std::vector<std::string>& texts) {
  constexpr size_t RARITIES = 4;
  std::vector<FragmentGuaranteedConfig> list;
  for (const std::string& text : texts) {
    std::vector<std::string> parts = Text::Split(text, ';');
    FragmentGuaranteedConfig& config = list.emplace_back();
    // An unreadable step becomes 0, which IsForChest matches only with an openCount of 0.
    config.OpenStep = int(Text::ToInt(parts[0], true).value_or(0));
    for (size_t i = 1; i < parts.size() && i <= RARITIES; i++) {
      int amount = int(Text::ToInt(parts[i], true).value_or(0));
      if (amount > 0) config.ListRandomConfig.push_back({GunNameType::Random, GunRarity(i - 1), amount});
    }
  }
  return list;
}

std::vector<GunFragmentRewardConfigItem> GunConfig::GetFirstOpenList(const std::vector<std::string>& texts) {
  std::vector<GunFragmentRewardConfigItem> list;
  for (const std::string& text : texts) {
    std::vector<std::string> parts = Text::Split(text, ';');
    if (parts.size() != 2) continue;
    // An unreadable amount becomes 0. The entry stays in the list, but GetFirstOpenGunPack draws
    // nothing for it.
    int amount = int(Text::ToInt(parts[1], true).value_or(0));
    // Rarities are tried before guns, so a word that names both is taken as a rarity. For a gun,
    // Common only fills the field; GetGunIndexBy doesn't read it there.
    if (auto rarity = Parse<GunRarity>(parts[0])) list.push_back({GunNameType::Random, *rarity, amount});
    else if (auto model = Parse<GunNameType>(parts[0])) list.push_back({*model, GunRarity::Common, amount});
  }
  return list;
}
