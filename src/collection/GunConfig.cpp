/*
 * Looks up guns and rarity values in the configuration, and turns texts with parts separated by
 * semicolons into lists of fragment rewards. The lookups by index, code name and rarity take the
 * first match and have their own fallback if there is none. The two parsers use only the texts
 * they are given.
 */
#include "collection/GunConfig.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"

NAMES_OF(GunRarity, Common, Rare, Epic, Legendary)
NAMES_OF(GunUnlockType, COLLECT, IAP)
NAMES_OF(GunNameType, None, Random, Frogie, Bird, Scarab, Mask, Crossbow, Canon, AmazonMask, PremiumMask, SilverMonkey, Monkey, Maya)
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
  // The result points into gunInfors, so it must not be kept beyond a change of that list. An
  // unknown index gives null, which callers have to check.
  for (const GunInfor& gun : gunInfors)
    if (gun.gunIndex == gunIndex) return &gun;
  return nullptr;
}

const GunInfor* GunConfig::GetRandomUseGunInfor() const {
  std::vector<const GunInfor*> guns;
  for (const GunInfor& gun : gunInfors)
    if (gun.isUse) guns.push_back(&gun);
  // Without a gun in use there is nothing to pick from, and the result is null.
  return guns.empty() ? nullptr : Random::Engine().Pick(guns);
}

int GunConfig::GetGunIndexByGunCodeName(const std::string& codename) const {
  // An empty name skips all guns, even one whose own code name is empty, and so gives the default
  // gun.
  for (const GunInfor& gun : gunInfors)
    if (!codename.empty() && gun.gunCodeName == codename) return gun.gunIndex;
  return defaultGunIndex;
}

int GunConfig::GetGemValueByRarity(GunRarity rarity) const {
  for (const GunRarityConfig& config : rarityConfigs)
    if (config.Rarity == rarity) return config.GemValue;
  // A rarity without an entry counts as 1 gem.
  return 1;
}

std::vector<FragmentGuaranteedConfig> GunConfig::GetGuaranteedConfig(const std::vector<std::string>& texts) {
  std::vector<FragmentGuaranteedConfig> list;
  for (const std::string& text : texts) {
    std::vector<std::string> parts = Text::Split(text, ';');
    FragmentGuaranteedConfig& config = list.emplace_back();
    config.OpenStep = int(Text::ToInt(parts[0], true).value_or(0));
    // Part i belongs to the rarity with the value i - 1, so the order of GunRarity is part of the
    // format. "3;10;0;2" gives OpenStep 3, then 10 fragments for value 0 and 2 for value 2. Zero
    // or unreadable amounts add no entry, and parts after the fourth amount are ignored.
    for (size_t i = 1; i < parts.size() && i <= 4; i++) {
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
    // Texts that don't have exactly two parts are skipped.
    if (parts.size() != 2) continue;
    int amount = int(Text::ToInt(parts[1], true).value_or(0));
    // The first part is tried as a rarity, then as a model. "Rare;5" gives 5 fragments of a random
    // Rare gun, and "Bird;5" gives 5 for Bird, entered as Common. A name that is neither is
    // dropped.
    if (auto rarity = Parse<GunRarity>(parts[0])) list.push_back({GunNameType::Random, *rarity, amount});
    else if (auto model = Parse<GunNameType>(parts[0])) list.push_back({*model, GunRarity::Common, amount});
  }
  return list;
}
