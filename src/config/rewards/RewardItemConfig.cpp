// RewardItemConfig.cpp: finds the picture of a reward.
#include "config/rewards/RewardItemConfig.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/routines/Routine.h"
#include "player/collection/GunConfig.h"

// GetRewardItemSprite and the daily bonus each have their own list of coin pictures. FindOther
// serves both, so an entry of Boosters shows the same picture in either place.
ENUM_NAMES(eCoinSpriteType)
FIELDS_OF(SpriteCoinConfig, type, sprite)
FIELDS_OF(RewardItemCoinConfig, from, to, sprite)
FIELDS_OF(RewardItemBoosterConfig, type, sprite)
FIELDS_OF(RewardItemConfig, SpriteCoins, Coins, Boosters, DailyBonusCoins, StarSprite)

Res<Sprite> RewardItemConfig::GetRewardItemSprite(const PrimitiveRewardInfo& info) const {
  return GetRewardItemSprite(info.Type, info.Amount, -1);
}

// The order matters. Stars and guns are settled first, then all that isn't a coin. Only coins
// reach the index: 50 coins with index -1 are looked up in Coins by amount, while index 2 takes
// SpriteCoins[2].
Res<Sprite> RewardItemConfig::GetRewardItemSprite(ePrimitiveRewardType type, int amount, int indexCoinType) const {
  if (type == ePrimitiveRewardType::Star) return StarSprite;
  // The amount is the gun's number here. If GunConfig doesn't know it, the search goes on in
  // FindOther.
  if (type == ePrimitiveRewardType::Gun)
    if (const GunInfor* gun = GunConfig::I->GetGunInfor(amount)) return gun->iconGunSprite;
  if (type != ePrimitiveRewardType::Coin) return FindOther(type);
  if (indexCoinType < 0) return FindCoins(Coins, amount);
  // Negative indices have left already, so the cast can't turn one into a huge number.
  if (size_t(indexCoinType) < SpriteCoins.size()) return SpriteCoins[size_t(indexCoinType)].sprite;
  Log::Error(Text::Format("Index coin {0} is out of range!", indexCoinType));
  return nullptr;
}

Res<Sprite> RewardItemConfig::GetSecondRewardItemSprite(const PrimitiveRewardInfo& info) const {
  if (info.SecondRewardType) return GetRewardItemSprite(*info.SecondRewardType, info.Amount, -1);
  Log::Error("Second reward type is null!");
  return nullptr;
}

Res<Sprite> RewardItemConfig::GetRewardItemSpriteDailyBonus(const PrimitiveRewardInfo& info) const {
  // Guns and stars have no special path here: they need an entry in Boosters, or the result is
  // null.
  return info.Type == ePrimitiveRewardType::Coin ? FindCoins(DailyBonusCoins, info.Amount) : FindOther(info.Type);
}

Res<Sprite> RewardItemConfig::FindCoins(const std::vector<RewardItemCoinConfig>& coins, int amount) const {
  // The first range that holds the amount wins. With 1 to 9 and 10 to 49, an amount of 10 gets the
  // second picture.
  for (const RewardItemCoinConfig& item : coins)
    if (item.Holds(amount)) return item.sprite;
  Log::Error(Text::Format("Can't find Sprite Coin amount {0}!", amount));
  return nullptr;
}

Res<Sprite> RewardItemConfig::FindOther(ePrimitiveRewardType type) const {
  for (const RewardItemBoosterConfig& item : Boosters)
    if (item.type == type) return item.sprite;
  Log::Error("Can't find Sprite of type " + NameOf(type) + "!");
  return nullptr;
}

static bool IsOneCoin(const std::vector<RewardItemCoinConfig>& coins, int amount) {
  // The first entry counts as the single coin, so the order of the list matters.
  if (!coins.empty()) return coins[0].Holds(amount);
  Log::Error("Config Coins is empty!");
  return false;
}

bool RewardItemConfig::IsSpriteOneCoin(int amount, int indexCoinType) const {
  // An index overrides the amount, as in GetRewardItemSprite.
  return indexCoinType >= 0 ? indexCoinType == 0 : IsOneCoin(Coins, amount);
}
bool RewardItemConfig::IsSpriteOneCoinDailyBonus(int amount) const { return IsOneCoin(DailyBonusCoins, amount); }
