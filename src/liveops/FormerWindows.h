// FormerWindows.h: the last three windows of each event, as the player has left them. A clock that was wrong for an evening
// leads him into another window, and back again: then his own goes on, with all that he has bought, won and claimed in it.
#pragma once
#include <string>

#include "config/LiveOpsEnums.h"

namespace FormerWindows {
void RegisterSaveData();
void Keep(eDynamicEventType type, const std::string& window, std::string record);
// Its record, which is the event's own again; "" when there is none.
std::string TakeBack(eDynamicEventType type, const std::string& window);
}  // namespace FormerWindows
