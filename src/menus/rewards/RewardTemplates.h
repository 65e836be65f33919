// RewardTemplates.h: the widgets from which the pictures of rewards are copied. There is one for things, which show their number,
// one for what lasts for a time, and one for packs of cards. GlobalInfo holds those that most panels use.
#pragma once
#include "engine/core/Ref.h"

class Object;
class RewardItemBase;
enum class ePrimitiveRewardAddType : int;
enum class ePrimitiveRewardType : int;

class RewardTemplates {
 public:
  using Items = std::vector<Ref<RewardItemBase>>;
  Items lstItemReward;             // for things, for times, and for packs of cards
  Ref<RewardItemBase> cardReward;  // for a certain card, whatever the other templates are
  Ref<Object> imgPlus;             // the sign between two rewards

  // The template of `lstItemReward` for a reward.
  static RewardItemBase* GetItemReward(ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);

  // ---- For panels with templates of their own. Null if the list has none for the reward
  // `getIndex` chooses a template by its place; -1: the kind of reward decides. `isInfinityUI`: the list has five templates: for
  // things, boosters for a time, powers for a time, boosters, and packs of cards. Else it is like `lstItemReward`.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType,
                                       int getIndex, bool isInfinityUI);
  // For lists whose first template is for coins: coins, things, times, and packs of cards.
  static RewardItemBase* GetItemReward(const Items& templates, ePrimitiveRewardType rewardType, ePrimitiveRewardAddType addType);
};
