// BoosterConfig.cpp: finds a booster in the configuration, by its type or by that of a reward.
#include "config/BoosterConfig.h"

#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "player/levels/PuzzleData.h"

// Two ways lead from a reward to a booster's row in Boosters: a fixed switch, and the table of
// BoosterInfo. Both use the search by BoosterType, which logs and returns null when no row fits.
// IsUnlocked takes its row from GetBooster and asks PuzzleData about the type. The returned
// pointers point into Boosters, so they hold only while that list stays unchanged.
FIELDS_OF(BoosterConfigItem, Name, Cost, Type, LockIcon, UiIcon, UiIconGlow, SellAmount, LevelUnlock, CollectValue, ProgressSprite)
FIELDS_OF(BoosterConfig, Boosters)

const BoosterConfigItem* BoosterConfig::GetBoosterConfigItem(BoosterType type) const {
  for (const BoosterConfigItem& item : Boosters)
    if (item.Type == type) return &item;
  Log::Error("Booster " + NameOf(type) + " does not exist");
  return nullptr;
}

// The pairs differ from those in BoosterInfo::All(): Bomb leads to Clock here, but to ColorBomb in
// GetBooster, so the two can't replace each other.
const BoosterConfigItem* BoosterConfig::GetBoosterConfigItem(ePrimitiveRewardType type) const {
  switch (type) {
    case ePrimitiveRewardType::Bomb: return GetBoosterConfigItem(BoosterType::Clock);
    case ePrimitiveRewardType::Rainbow: return GetBoosterConfigItem(BoosterType::ColorBomb);
    case ePrimitiveRewardType::Thunder: return GetBoosterConfigItem(BoosterType::Hammer);
    case ePrimitiveRewardType::Laser: return GetBoosterConfigItem(BoosterType::TNT);
    case ePrimitiveRewardType::ThunderBolt: return GetBoosterConfigItem(BoosterType::ThunderBolt);
    case ePrimitiveRewardType::Rocket: return GetBoosterConfigItem(BoosterType::Rocket);
    case ePrimitiveRewardType::ColorBrush: return GetBoosterConfigItem(BoosterType::ColorBrush);
    default: Log::Error("Cann't find booster!!!"); return nullptr;
  }
}

const BoosterConfigItem* BoosterConfig::GetBooster(ePrimitiveRewardType type) const {
  for (const BoosterInfo& info : BoosterInfo::All())
    if (info.reward == type && info.kind == eBoosterKind::Booster) return GetBoosterConfigItem(info.type);
  return Boosters.empty() ? nullptr : &Boosters[0];
}

// A reward that is no booster is judged by the first row, as GetBooster returns that one. Without
// a row the answer is false.
bool BoosterConfig::IsUnlocked(ePrimitiveRewardType type) const {
  const BoosterConfigItem* item = GetBooster(type);
  return item && PuzzleData::I->IsBoosterUnlocked(item->Type);
}

std::string BoosterTypeExtension::GetBoosterName(BoosterType type) {
  if (type == BoosterType::Boomerang) return "Horseshoe";
  if (type == BoosterType::ColorBomb) return "Bomb";
  return NameOf(type);
}
