/*
 * Lists the names and fields of the wheel's configuration.
 */
#include "startup/config/CasinoConfig.h"

NAMES_OF(CasinoConfigItemType, Coin, Booster)
FIELDS_OF(CasinoConfigItem, Icon, SizeIcon, RewardValue, BoosterType, Type, RandomValue)
FIELDS_OF(CasinoConfig, Items)
