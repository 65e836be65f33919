// GunConfig.cpp: finds guns in the catalogue.
#include "player/collection/GunConfig.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/layouts/Layouts.h"

ENUM_NAMES(GunUnlockType)
FIELDS_OF(GunInfor, gunIndex, isUse, maxFragAmount, gunName, gunCodeName, gunNameType, packageName, gunRarity, iconGunSprite,
          iconGunUiPosition, gunTemplate, rotateOnWin)
FIELDS_OF(GunRarityConfig, Rarity, BackgroundColor, GemValue, FragNormalPercent, FragVipPercent)
FIELDS_OF(GunConfig, defaultGunIndex, gunInfors, sortGunIndexs, rarityConfigs, gunFragmentConfig)

const GunInfor* GunConfig::GetGunInfor(int gunIndex) const {
  // Compares the stored number instead of using it as a position, so the table may be in any
  // order. Of two guns with the same number, the first is found.
  for (const GunInfor& gun : gunInfors)
    if (gun.gunIndex == gunIndex) return &gun;
  return nullptr;
}

const GunInfor& GunConfig::DefaultGun() const {
  const GunInfor* gun = GetGunInfor(defaultGunIndex);
  // A gun without a template can't be loaded, so the default number alone isn't enough. The first
  // gun of the table that has one steps in.
  if (gun && gun->gunTemplate) return *gun;
  for (const GunInfor& first : gunInfors)
    if (first.gunTemplate) return first;
  // The table lacks all guns that can be loaded.
  static GunInfor pip;
  // One object serves all calls, so the returned reference stays valid. Its other fields keep
  // their initial values, among them gunIndex 0.
  pip.gunTemplate = Layouts::Load("Prefabs/Guns/Pip");
  return pip;
}

const GunInfor* GunConfig::GetRandomUseGunInfor() const {
  std::vector<const GunInfor*> guns;
  for (const GunInfor& gun : gunInfors)
    if (gun.isUse) guns.push_back(&gun);
  return guns.empty() ? nullptr : Random::Engine().Pick(guns);
}

int GunConfig::GetGunIndexByGunCodeName(const std::string& codename) const {
  // Without the check for an empty name, it would match the first gun that has no code name.
  for (const GunInfor& gun : gunInfors)
    if (!codename.empty() && gun.gunCodeName == codename) return gun.gunIndex;
  return defaultGunIndex;
}

int GunConfig::GetGunIndexByGunNameType(::GunNameType gunNameType) const {
  // Neither isUse nor the crossbow is checked here, so a table can name a gun that DrawableGuns
  // leaves out.
  auto found = std::ranges::find(gunInfors, gunNameType, &GunInfor::gunNameType);
  return found == gunInfors.end() ? defaultGunIndex : found->gunIndex;
}

int GunConfig::GetGunIndexBy(const GunFragmentRewardConfigItem& configItem) const {
  // Values from 0 on name a certain gun, and the rarity is ignored. Random draws anew on each
  // call, which is why the first chest asks once per fragment. Other negative values give the
  // default gun.
  if (int(configItem.GunNameType) >= 0) return GetGunIndexByGunNameType(configItem.GunNameType);
  if (configItem.GunNameType != GunNameType::Random) return defaultGunIndex;
  const GunInfor* gun = GetRandomGunInfoByRarity(configItem.Rarity);
  return gun ? gun->gunIndex : defaultGunIndex;
}

std::vector<const GunInfor*> GunConfig::GetGunInforFollowSortList() const {
  std::vector<const GunInfor*> guns;
  // Numbers without a gun are skipped. Guns that the list doesn't name are left out, unless no
  // entry fits: then all come in the order of the table.
  for (int gunIndex : sortGunIndexs)
    if (const GunInfor* gun = GetGunInfor(gunIndex)) guns.push_back(gun);
  if (guns.empty())
    for (const GunInfor& gun : gunInfors) guns.push_back(&gun);
  return guns;
}

std::vector<const GunInfor*> GunConfig::DrawableGuns(GunRarity rarity) const {
  std::vector<const GunInfor*> guns;
  // GunChestDraw and GetRandomGunInfoByRarity both draw from this list, so a new condition here
  // changes every random draw of fragments.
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
  return config ? config->GemValue : 1;
}

Color GunConfig::GetBackgroundColorByRarity(GunRarity rarity) const {
  const GunRarityConfig* config = GetRarityConfigByType(rarity);
  return config ? config->BackgroundColor : Color();
}
