// EventList.h: tells games which events and offers there are. What designers write into the calendar is one thing; this is
// the form in which games read it.
#pragma once
#include "Part.h"

namespace home {

struct EventSettings;

class EventList : public Part {
 public:
  explicit EventList(World& world);

  json GetEvents(Transaction&, Call&);

 private:
  json InSeason(const EventSettings& settings, int64_t time) const;
  json GetRules(Transaction&, Call&);
};

}  // namespace home
