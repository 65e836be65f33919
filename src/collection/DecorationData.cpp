#include "collection/DecorationData.h"

FIELDS_OF(DecorationData)
