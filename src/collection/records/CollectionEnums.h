// CollectionEnums.h: kinds of the card collection. Some are stored by number.
#pragma once
#include "engine/core/Fields.h"

ENUM(ECollectionPack, None = -1, SHOOTER, BRONZE, SILVER, GOLD, DIAMOND, MYSTERY)

ENUM(ECollectionColor, GREEN, MINT, ORANGE, PINK, RED, SEAFOAM, YELLOW, NEWCARD, VIP)
