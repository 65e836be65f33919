#include "liveops/BaseDynamicEvent.h"

FIELDS_OF(BaseDynamicEvent)
