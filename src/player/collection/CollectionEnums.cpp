/*
 * Holds the names of the pack kinds and album colors.
 */
#include "player/collection/CollectionEnums.h"

ENUM_NAMES(ECollectionPack)
ENUM_NAMES(ECollectionColor)
