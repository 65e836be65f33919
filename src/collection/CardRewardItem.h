// CardRewardItem.h: a certain card of the collection among other rewards.
#pragma once
#include "menus/widgets/RewardItemBase.h"

class CollectionCardView;

class CardRewardItem : public RewardItemBase {
  FIELDS(CardRewardItem)
  Ref<CollectionCardView> card;
  using RewardItemBase::SetUI;
  void SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
             std::optional<ePrimitiveRewardType> secondType = {}, bool updateImg = true) override;
};
