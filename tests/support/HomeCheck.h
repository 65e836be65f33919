// HomeCheck.h: how many buttons has the home on each day of the coming year, for a player who has reached everything?
#pragma once
#include <functional>
#include <map>

#include "liveops/DynamicEventInfo.h"
#include "support/ContentCheck.h"

namespace home {
class Calendar;
}

// `events`: by the ids of the calendar's lines, as the game knows them. All of their tables must be here. `lineOf` finds an id.
std::vector<ContentFault> CheckHome(const home::Calendar& calendar, const std::map<std::string, DynamicEventInfo>& events,
                                    const std::function<size_t(const std::string& id)>& lineOf);
