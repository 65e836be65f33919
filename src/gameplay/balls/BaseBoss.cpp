#include "gameplay/balls/BaseBoss.h"

FIELDS_OF(BaseBoss)
