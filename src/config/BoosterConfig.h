// BoosterConfig.h: boosters and powers with their prices, icons and unlock levels.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "engine/render/Sprite.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct BoosterConfigItem {
  FIELDS(BoosterConfigItem)
  std::string Name;
  int Cost = 300;       // in coins
  BoosterType Type{-1};  // none
  Res<Sprite> LockIcon, UiIcon, UiIconGlow;
  int SellAmount = 0;   // for that price
  int LevelUnlock = 0;  // levels from 1
  int CollectValue = 20;
  Res<Sprite> ProgressSprite;
};

class BoosterConfig : public Resource {
  FIELDS(BoosterConfig)
  std::vector<BoosterConfigItem> Boosters;

  // None, with a log line, when there is none.
  const BoosterConfigItem* GetBoosterConfigItem(BoosterType type) const;
  // For icons: takes the older names of rewards.
  const BoosterConfigItem* GetBoosterConfigItem(ePrimitiveRewardType type) const;
  // For chests: takes the newer names; the first booster for all others.
  const BoosterConfigItem* GetBooster(ePrimitiveRewardType type) const;
  bool IsUnlocked(ePrimitiveRewardType type) const;
};

namespace BoosterTypeExtension {
std::string GetBoosterName(BoosterType type);  // for analytics
}  // namespace BoosterTypeExtension
