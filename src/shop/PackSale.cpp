/*
 * Pays out a sale: claims the rewards for its place and reason, then adds and notes each card. A
 * card listed twice is counted twice.
 */
#include "shop/PackSale.h"

#include "collection/CollectionManager.h"
#include "services/analytics/ExportResourceManager.h"

FIELDS_OF(PackSale, content, rewards, cards, locationType, reason, priceType, packName, parts)

void PackSale::Claim() const {
  ExportResourceManager::Detail price({.priceType = priceType, .packName = packName});
  PrimitiveRewardInfo::ClaimAll(rewards, locationType, reason);
  for (int card : cards) {
    CollectionManager::I->IncreaseCardQuantity(card);
    ExportResourceManager::Earnings::NoteCard(card);
  }
}
