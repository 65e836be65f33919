/*
 * Defines the names of the pack kinds and album colours.
 */
#include "collection/records/CollectionEnums.h"

ENUM_NAMES(ECollectionPack)
ENUM_NAMES(ECollectionColor)
