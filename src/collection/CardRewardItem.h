// CardRewardItem.h: a single card of the collection among other rewards. It has no amount, and stays where it is shown: cards fly to no
// counter.
#pragma once
#include "menus/widgets/RewardItemBase.h"

class CollectionCardView;

class CardRewardItem : public RewardItemBase {
  FIELDS(CardRewardItem)
  Ref<CollectionCardView> card;
  void SetCard(int id);
};
