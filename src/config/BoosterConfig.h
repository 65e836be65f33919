// BoosterConfig.h: boosters and powers with their prices, icons and unlock levels.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct BoosterConfigItem {
  FIELDS(BoosterConfigItem)
  std::string Name;
  int Cost = 300;        // in coins
  BoosterType Type{-1};  // none
  Res<Sprite> LockIcon, UiIcon, UiIconGlow;
  int SellAmount = 0;   // how many the player gets for the cost
  int LevelUnlock = 0;  // the level that unlocks it, from 1
  int CollectValue = 20;
  Res<Sprite> ProgressSprite;
};

class BoosterConfig : public Resource {
  FIELDS(BoosterConfig)
  std::vector<BoosterConfigItem> Boosters;

  // Null if the booster isn't listed; the log says so.
  const BoosterConfigItem* GetBoosterConfigItem(BoosterType type) const;
  // The same by a reward's type. Icons use this one, which knows only the older names of boosters.
  const BoosterConfigItem* GetBoosterConfigItem(ePrimitiveRewardType type) const;
  // Chests use this one, which knows only the present names, and returns the first booster for all other rewards.
  const BoosterConfigItem* GetBooster(ePrimitiveRewardType type) const;
  bool IsUnlocked(ePrimitiveRewardType type) const;
};

namespace BoosterTypeExtension {
std::string GetBoosterName(BoosterType type);  // the name that statistics use
}  // namespace BoosterTypeExtension
