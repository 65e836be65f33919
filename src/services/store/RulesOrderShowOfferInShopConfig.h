// RulesOrderShowOfferInShopConfig.h: the table that says in which order the packs stand in each section (zone) of the shop.
// The order depends on what the player has paid so far.
#pragma once
#include "framework/core/SheetTable.h"

ENUM(eZoneType, None = -1, Zone_1, Zone_2, Zone_3, Zone_4, Zone_5, Length)

struct RulesOrderShowOfferInShopConfigRecord {
  FIELDS(RulesOrderShowOfferInShopConfigRecord)
  eZoneType zoneType = eZoneType::None;
  int totalPay = 0;  // The row holds for players in this bucket; see RulesOrderShowOfferInShop::BucketOf.
  std::vector<std::string> listSiblingPackageName;  // The packs of the section, in their order.
};

class RulesOrderShowOfferInShopConfig
    : public SheetTable<RulesOrderShowOfferInShopConfigRecord, &RulesOrderShowOfferInShopConfigRecord::zoneType> {
  FIELDS(RulesOrderShowOfferInShopConfig)
};
