// UserSegment.h: what kind of player this one is, by the server's rules (LiveOpsAPIsImpl.h).
#pragma once
#include "config/LiveOpsEnums.h"

namespace UserSegment {
eUserPaySegment Payment();         // Ads while nothing is known
eUserActivitySegment Activity();   // Light_User while nothing is known
}  // namespace UserSegment
