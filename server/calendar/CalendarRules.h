// CalendarRules.h: finds designers' mistakes in the calendar, content/events.json.
#pragma once
#include <cstdint>
#include <string>

namespace home {

class EditedFile;

// Takes the lines that can't be used out of the file. Also tells on which days an event is missing because another one has
// them. `contentFolder` is where the tables lie that the lines name.
void CheckCalendar(EditedFile& file, const std::string& contentFolder, int64_t now);

}  // namespace home
