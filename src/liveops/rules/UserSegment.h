// UserSegment.h: how much the player pays and plays, as a group of players ("segment"). The rules for it come from the
// live-ops server: see LiveOpsAPIsImpl.h.
#pragma once
#include "config/LiveOpsEnums.h"

namespace UserSegment {
eUserPaySegment Payment();        // Ads while nothing is known.
eUserActivitySegment Activity();  // Light_User while nothing is known.
}                                 // namespace UserSegment
