#include "liveops/DynamicLiveOpsManager.h"

FIELDS_OF(DynamicLiveOpsManager)
