#include "collection/CardRewardItem.h"

#include "collection/CollectionCardView.h"

FIELDS_OF(CardRewardItem, card)

void CardRewardItem::SetUI(ePrimitiveRewardType type, ePrimitiveRewardAddType addType, int amount,
                           std::optional<ePrimitiveRewardType> secondType, bool) {
  Take(type, addType, amount, secondType);
  card->ShowWon(amount);
}
