// HomeCheck.h: counts the buttons at home for each day of the coming year, for a player who has unlocked everything. Too many
// don't fit.
#pragma once
#include <functional>
#include <map>

#include "liveops/calendar/DynamicEventInfo.h"
#include "support/ContentCheck.h"

namespace home {
class Calendar;
}

// `events` holds the lines of the calendar by their ids, as the game knows them, and the game must have all their tables.
// `lineOf` returns the line of the calendar's file in which an id stands.
std::vector<ContentFault> CheckHome(const home::Calendar& calendar, const std::map<std::string, DynamicEventInfo>& events,
                                    const std::function<size_t(const std::string& id)>& lineOf);
