// CalendarRules.h: finds designers' mistakes in the calendar, content/events.json.
#pragma once

namespace home {

class EditedFile;
class World;

// A line that can't be used goes on as it was before; if it is new, it is taken out of the file. Also tells on which days an
// event is missing because another one has them.
void CheckCalendar(EditedFile& file, World& world);

}  // namespace home
