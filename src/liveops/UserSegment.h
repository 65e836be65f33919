// UserSegment.h: how much a player spends, as the live-ops server judges it.
#pragma once
#include "engine/core/Fields.h"

enum class eUserPaySegment : int { Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid };
NAMES(eUserPaySegment)
