/*
 * Names the zones and fields by which the table of section orders is read.
 */
#include "shop/store/RulesOrderShowOfferInShopConfig.h"

NAMES_OF(eZoneType, None, Zone_1, Zone_2, Zone_3, Zone_4, Zone_5, Length)
FIELDS_OF(RulesOrderShowOfferInShopConfigRecord, zoneType, totalPay, listSiblingPackageName)
FIELDS_OF(RulesOrderShowOfferInShopConfig, records)
