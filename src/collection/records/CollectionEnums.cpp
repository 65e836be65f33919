#include "collection/records/CollectionEnums.h"

NAMES_OF(ECollectionPack, None, SHOOTER, BRONZE, SILVER, GOLD, DIAMOND, MYSTERY)
NAMES_OF(ECollectionColor, GREEN, MINT, ORANGE, PINK, RED, SEAFOAM, YELLOW, NEWCARD, VIP)
