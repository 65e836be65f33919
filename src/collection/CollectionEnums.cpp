/*
 * Gives the values of ECollectionPack their names as text.
 */
#include "collection/CollectionEnums.h"

NAMES_OF(ECollectionPack, None, SHOOTER, BRONZE, SILVER, GOLD, DIAMOND, MYSTERY)
