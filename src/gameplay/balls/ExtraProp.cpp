#include "gameplay/balls/ExtraProp.h"

FIELDS_OF(ExtraProp)
