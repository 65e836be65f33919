// CardRewardItem.h: a reward that is a certain card of the collection, as it is shown among other rewards. Its amount is
// the card's id.
#pragma once
#include "menus/rewards/RewardItemBase.h"

class CollectionCardView;

class CardRewardItem : public RewardItemBase {
  FIELDS(CardRewardItem)
  Ref<CollectionCardView> card;

 protected:
  void ShowReward(bool updateImg) override;
};
