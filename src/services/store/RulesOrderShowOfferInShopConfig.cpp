/*
 * Lists the fields of the table and its rows, and names the zones.
 */
#include "services/store/RulesOrderShowOfferInShopConfig.h"

ENUM_NAMES(eZoneType)
FIELDS_OF(RulesOrderShowOfferInShopConfigRecord, zoneType, totalPay, listSiblingPackageName)
FIELDS_OF(RulesOrderShowOfferInShopConfig, records)
