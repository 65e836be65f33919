// CalendarRules.h: finds designers' mistakes in the calendar, content/events.json.
#pragma once
#include <string>
#include <vector>

namespace home {

class EditedFile;
class World;

// What may stand in a line of the calendar.
inline const std::vector<std::string> MEMBERS_OF_LINE = {"id",   "type",   "days",     "yearly", "always",   "server",
                                                         "keys", "tables", "segments", "tags",   "eventMode"};

// A line that can't be used goes on as it was before; if it is new, it is taken out of the file. Also tells on which days an
// event is missing because another one has them.
void CheckCalendar(EditedFile& file, World& world);

}  // namespace home
