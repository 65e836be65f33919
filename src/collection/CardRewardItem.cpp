#include "collection/CardRewardItem.h"

#include "collection/CollectionCardView.h"

FIELDS_OF(CardRewardItem, card)

void CardRewardItem::SetCard(int id) {
  Take(ePrimitiveRewardType::None, ePrimitiveRewardAddType::Item, 1, {});
  card->ShowPrize(id);
}
