// CardRewardItem.h: a reward that is a certain card of the collection, as it is shown among other rewards. Its amount is
// the card's id.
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
