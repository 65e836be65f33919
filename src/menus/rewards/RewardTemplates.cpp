// RewardTemplates.cpp: chooses the template for a reward. Older lists lack the templates at their end. Then others stand in.
#include "menus/rewards/RewardTemplates.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/GlobalInfo.h"

static RewardItemBase* TemplateAt(const RewardTemplates::Items& templates, int index) {
  // An index outside the list gives nullptr, so the choosers below may name a place that a short
  // list lacks.
  return index >= 0 && size_t(index) < templates.size() ? templates[size_t(index)].Get() : nullptr;
}

static int ChooseOfThree(size_t count, ePrimitiveRewardType type, ePrimitiveRewardAddType addType) {
  enum { THING, TIME, PACK };
  // A list of two has no place for packs; a pack is then treated like any other reward.
  if (IsCollectionPackType(type) && count > PACK) return PACK;
  return IsAddItem(addType) ? THING : TIME;
}

static int ChooseOfFive(size_t count, ePrimitiveRewardType type, ePrimitiveRewardAddType addType) {
  enum { THING, BOOSTER_TIME, POWER_TIME, BOOSTER, PACK };
  // In a list of four, a pack added as an item goes on to the next line and gets BOOSTER; in a
  // list of three it gets THING.
  if (IsCollectionPackType(type) && count > PACK) return PACK;
  if (IsAddItem(addType)) return !IsCoinType(type) && count > BOOSTER ? BOOSTER : THING;
  if (!IsAddTime(addType)) return THING;
  if (IsPowerupType(type)) return POWER_TIME;
  // Relies on the order of the enum: every type from Bomb to Laser counts as a booster.
  const bool isBooster = type >= ePrimitiveRewardType::Bomb && type <= ePrimitiveRewardType::Laser;
  return isBooster ? BOOSTER_TIME : THING;
}

RewardItemBase* RewardTemplates::GetItemReward(const Items& templates, ePrimitiveRewardType rewardType,
                                               ePrimitiveRewardAddType addType, int getIndex, bool isInfinityUI) {
  // An index from 0 up overrules the choice by type; a negative one leaves it to the chooser.
  if (getIndex >= 0) return TemplateAt(templates, getIndex);
  const auto choose = isInfinityUI ? &ChooseOfFive : &ChooseOfThree;
  return TemplateAt(templates, choose(templates.size(), rewardType, addType));
}

RewardItemBase* RewardTemplates::GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType) {
  const Items& usual = GlobalInfo::I->lstItemReward;
  return TemplateAt(usual, ChooseOfThree(usual.size(), rewardType, addType));
}

// For lists that start with a template for coins. Timed rewards are sorted out first, whatever
// their type, and use THING if the list has only two entries. A pack takes the TIME template if
// there are just three, and with fewer the result is nullptr.
RewardItemBase* RewardTemplates::GetItemReward(const Items& templates, ePrimitiveRewardType rewardType,
                                               ePrimitiveRewardAddType addType) {
  enum { COIN, THING, TIME, PACK };
  if (IsAddTime(addType)) return TemplateAt(templates, templates.size() > TIME ? TIME : THING);
  // Neither time nor item: with nullptr, a caller can turn to the usual templates.
  if (!IsAddItem(addType)) return nullptr;
  if (IsCollectionPackType(rewardType)) return TemplateAt(templates, templates.size() > PACK ? PACK : TIME);
  return TemplateAt(templates, IsCoinType(rewardType) ? COIN : THING);
}
