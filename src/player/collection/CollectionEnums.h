// CollectionEnums.h: the kinds of card packs, and the colors of albums. Saved games and the server know packs by their
// numbers.
#pragma once
#include "engine/types/Fields.h"

ENUM(ECollectionPack, None = -1, SHOOTER, BRONZE, SILVER, GOLD, DIAMOND, MYSTERY)

ENUM(ECollectionColor, GREEN, MINT, ORANGE, PINK, RED, SEAFOAM, YELLOW, NEWCARD, VIP)
