// UserSegment.h: what kind of player this one is, by the server's rules (LiveOpsAPIsImpl.h).
#pragma once
#include "engine/core/Fields.h"

enum class eUserPaySegment : int { Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid };
NAMES(eUserPaySegment)
enum class eUserActivitySegment : int { Light_User, Middle_User, Heavy_User, Super_User, Invalid };
NAMES(eUserActivitySegment)

namespace UserSegment {
eUserPaySegment Payment();         // Ads while nothing is known
eUserActivitySegment Activity();   // Light_User while nothing is known
}  // namespace UserSegment
