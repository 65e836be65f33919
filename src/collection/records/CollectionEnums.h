// CollectionEnums.h: kinds of the card collection. Some are stored by number.
#pragma once
#include "engine/core/Fields.h"

enum class ECollectionPack : int { None = -1, SHOOTER, BRONZE, SILVER, GOLD, DIAMOND, MYSTERY };
NAMES(ECollectionPack)

enum class ECollectionColor : int { GREEN, MINT, ORANGE, PINK, RED, SEAFOAM, YELLOW, NEWCARD, VIP };
NAMES(ECollectionColor)
