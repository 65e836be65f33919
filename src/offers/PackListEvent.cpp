#include "offers/PackListEvent.h"

FIELDS_OF(PackListSaveData, listCheckClaimed, listCheckClaimedChina)
