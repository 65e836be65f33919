// EventCheck.h: checks the calendar of events, and the tables that its lines name. The game gets a calendar with one line after the
// other, so that each fault can be told of the line that causes it.
#pragma once
#include <map>

#include "liveops/calendar/DynamicEventInfo.h"
#include "support/CalendarText.h"
#include "support/ContentFault.h"

namespace home {
class World;
}

// `events` receives the lines without mistakes, by their ids, as the game knows them.
void CheckEvents(home::World& world, const std::string& content, const CalendarText& calendar,
                 std::map<std::string, DynamicEventInfo>& events, std::vector<ContentFault>& faults);
