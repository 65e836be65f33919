#include "liveops/UserSegment.h"

NAMES_OF(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
