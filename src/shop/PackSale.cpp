#include "shop/PackSale.h"

#include "collection/CollectionManager.h"

FIELDS_OF(PackSale, content, rewards, cards, locationType, reason, priceType, packName, parts)

void PackSale::Claim() const {
  PrimitiveRewardInfo::ClaimAll(rewards, locationType, reason);
  for (int card : cards) CollectionManager::I->IncreaseCardQuantity(card);
}
