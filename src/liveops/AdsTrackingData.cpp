/*
 * Names no single field of AdsTrackingData to the field macro.
 */
#include "liveops/AdsTrackingData.h"

FIELDS_OF(AdsTrackingData)
