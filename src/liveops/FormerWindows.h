// FormerWindows.h: the records of the last three windows of each event that the player has left. A window is one run of an
// event: see BaseDynamicEvent.h. A clock that is wrong for an evening leads the player into another window, and back the
// next day. Then the old record comes back, with everything that the player has bought, won and claimed.
#pragma once
#include <string>

#include "config/LiveOpsEnums.h"

namespace FormerWindows {
void RegisterSaveData();
// Saves the record of a window that the player leaves.
void Keep(eDynamicEventType type, const std::string& window, std::string record);
// Gives the record of this window back, and forgets it here. "" if there is none.
std::string TakeBack(eDynamicEventType type, const std::string& window);
}  // namespace FormerWindows
