/*
 * Registers the fields of the wheel's prizes and their type's names.
 */
#include "config/CasinoConfig.h"

ENUM_NAMES(CasinoConfigItemType)
FIELDS_OF(CasinoConfigItem, Icon, SizeIcon, RewardValue, BoosterType, Type, RandomValue)
FIELDS_OF(CasinoConfig, Items)
