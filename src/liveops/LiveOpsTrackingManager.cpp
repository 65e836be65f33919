#include "liveops/LiveOpsTrackingManager.h"

FIELDS_OF(LiveOpsTrackingManager)
