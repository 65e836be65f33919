// GunFragmentConfig.cpp: reads the server's texts on gun chests.
#include "player/collection/GunFragmentConfig.h"

#include "engine/core/Text.h"

ENUM_NAMES(GunRarity)
ENUM_NAMES(GunNameType)
FIELDS_OF(GunFragmentRewardConfigItem, GunNameType, Rarity, FragmentAmount)
FIELDS_OF(FragmentGuaranteedConfig, OpenStep, ListRandomConfig)
FIELDS_OF(NormalGunChestRemoteConfig, duration, skip_time, pieces, maximum, fragGrtConfig, firstOpenConfig)
FIELDS_OF(VipGunChestRemoteConfig, price, pieces, maximum, fragGrtConfig, firstOpenConfig)
FIELDS_OF(GunFragmentConfig, NormalGunChestConfig, VipGunChestConfig, NormalFragGrtConfig, NormalFirstOpenConfig, VipFragGrtConfig,
          VipFirstOpenConfig)

void GunFragmentConfig::SetNormalChest(const NormalGunChestRemoteConfig& chest) {
  // The chest keeps its texts, but GunChestDraw reads the two parsed lists. All three must be set
  // together, or the promises wouldn't match the chest.
  NormalGunChestConfig = chest;
  NormalFragGrtConfig = GetGuaranteedConfig(chest.fragGrtConfig);
  NormalFirstOpenConfig = GetFirstOpenList(chest.firstOpenConfig);
}

void GunFragmentConfig::SetVipChest(const VipGunChestRemoteConfig& chest) {
  VipGunChestConfig = chest;
  VipFragGrtConfig = GetGuaranteedConfig(chest.fragGrtConfig);
  VipFirstOpenConfig = GetFirstOpenList(chest.firstOpenConfig);
}

// A text that isn't a number counts as 0.
static int NumberIn(const std::string& text) { return int(Text::ToInt(text, true).value_or(0)); }

std::vector<FragmentGuaranteedConfig> GunFragmentConfig::GetGuaranteedConfig(const std::vector<std::string>& texts) {
  constexpr size_t RARITIES = 4;
  std::vector<FragmentGuaranteedConfig> list;
  for (const std::string& text : texts) {
    std::vector<std::string> parts = Text::Split(text, ';');
    FragmentGuaranteedConfig& config = list.emplace_back();
    // For example, "5;0;2;1" promises, for chests 5, 10 and so on, two fragments of GunRarity(1)
    // and one of GunRarity(2). A step of 0 fits only an openCount of 0.
    config.OpenStep = NumberIn(parts[0]);
    for (size_t i = 1; i < parts.size() && i <= RARITIES; i++) {
      int amount = NumberIn(parts[i]);
      // The position gives the rarity, so a 0 must stay in the text as a placeholder. An entry
      // without amounts still stays in the list, and as the last match decides, it can cancel an
      // earlier promise.
      if (amount > 0) config.ListRandomConfig.push_back({GunNameType::Random, GunRarity(i - 1), amount});
    }
  }
  return list;
}

std::vector<GunFragmentRewardConfigItem> GunFragmentConfig::GetFirstOpenList(const std::vector<std::string>& texts) {
  std::vector<GunFragmentRewardConfigItem> list;
  for (const std::string& text : texts) {
    std::vector<std::string> parts = Text::Split(text, ';');
    if (parts.size() != 2) continue;
    int amount = NumberIn(parts[1]);
    // A rarity is tried first, then a gun's name. With a certain gun, Common only fills the field:
    // GetGunIndexBy doesn't look at it. Negative amounts pass here, and GunChestDraw raises them
    // to 0.
    if (auto rarity = Parse<GunRarity>(parts[0])) list.push_back({GunNameType::Random, *rarity, amount});
    else if (auto model = Parse<GunNameType>(parts[0])) list.push_back({*model, GunRarity::Common, amount});
  }
  return list;
}
