// TeamHeads.h: chooses who leads the teams that players have founded. Players call this member the captain.
#pragma once
#include "Part.h"

namespace home {

class TeamHeads : public Part {
 public:
  using Part::Part;
  // Gives each founded team one of its players as a head. A head who hasn't played for a month hands the team on to somebody
  // who has.
  void Choose(Transaction& change);
};

}  // namespace home
