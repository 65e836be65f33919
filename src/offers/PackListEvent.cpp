// PackListEvent.cpp: the fields of its record. The offer itself is a template.
#include "offers/PackListEvent.h"

FIELDS_OF(PackListSaveData, listCheckClaimed, listCheckClaimedChina)
