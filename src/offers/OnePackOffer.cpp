// OnePackOffer.cpp: the fields of its records. The offer itself is a template.
#include "offers/OnePackOffer.h"

FIELDS_OF(OnePackSave, packageName, checkClaimedPack)
