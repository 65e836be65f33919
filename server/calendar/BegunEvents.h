// BegunEvents.h: gives each window of the calendar its id, by which games know whether an event is still the same one.
//
// An event that has begun is written down with its days. If a designer then changes its line, a window that shares a moment
// with the old days is still the same event, and keeps its id.
#pragma once
#include "Part.h"
#include "calendar/EventDays.h"

namespace home {

class BegunEvents : public Part {
 public:
  using Part::Part;

  // Gives the windows of a line their ids, and writes down what has begun or changed. If several windows share a moment with
  // the old days of an event, the first one in this list is that event.
  void Name(Transaction& change, const std::string& line, std::vector<Window>& windows);

  // The id of a window that `Name` has seen, or the one that it would get as a new event.
  std::string IdOf(const std::string& line, const Window& window) const;
};

}  // namespace home
