// RulesOrderShowOfferInShopConfig.h: the order of the shop's sections, by what the player has paid so far.
#pragma once
#include "framework/core/SheetTable.h"

ENUM(eZoneType, None = -1, Zone_1, Zone_2, Zone_3, Zone_4, Zone_5, Length)

struct RulesOrderShowOfferInShopConfigRecord {
  FIELDS(RulesOrderShowOfferInShopConfigRecord)
  eZoneType zoneType = eZoneType::None;
  int totalPay = 0;
  std::vector<std::string> listSiblingPackageName;
};

class RulesOrderShowOfferInShopConfig
    : public SheetTable<RulesOrderShowOfferInShopConfigRecord, &RulesOrderShowOfferInShopConfigRecord::zoneType> {
  FIELDS(RulesOrderShowOfferInShopConfig)
};
