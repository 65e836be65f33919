/*
 * Leaves the whole display of a card reward to its CollectionCardView, whatever the flag says.
 */
#include "collection/CardRewardItem.h"

#include "collection/CollectionCardView.h"

FIELDS_OF(CardRewardItem, card)

void CardRewardItem::ShowReward(bool) { card->ShowWon(Amount); }
