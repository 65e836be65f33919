/*
 * Gives out the rewards of a sale while a Detail with its price type and pack name exists.
 */
#include "services/store/PackSale.h"

#include "services/analytics/ExportResourceManager.h"

FIELDS_OF(PackSale, content, rewards, locationType, reason, priceType, packName, team, parts, ready)

void PackSale::Claim() const {
  ExportResourceManager::Detail price({.priceType = priceType, .packName = packName});
  PrimitiveRewardInfo::ClaimAll(rewards, locationType, reason);
}
