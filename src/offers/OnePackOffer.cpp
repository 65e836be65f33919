#include "offers/OnePackOffer.h"

FIELDS_OF(OnePackSave, packageName, checkClaimedPack)
FIELDS_OF(OnePackReward)
