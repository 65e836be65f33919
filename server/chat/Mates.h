// Mates.h: lets the computed members of a team take part in its life. They talk, answer players, help, and buy gifts for
// all.
//
// Nothing happens by itself: whenever somebody looks at a team's room, they first catch up on all that they would have done
// since the last time. What they have said is written down as messages, so that it stays said.
#pragma once
#include <map>

#include "Part.h"
#include "chat/Company.h"

namespace home {

struct HelpRequest;

class Mates : public Part {
 public:
  using Part::Part;

  // Lets them say and do in a room what is due by now. If something goes wrong with that, it is printed, and the players go on.
  void LetCatchUp(Transaction& change, const std::string& room);
  bool HaveCaughtUp(const std::string& room) const;  // in this very second

 private:
  void CatchUp(Transaction& change, const std::string& room);
  void BuyForAll(Transaction& change, const Company& company);
  void BuyInWeek(Transaction& change, const Company& company, int64_t week);  // a number as that of WeekOf
  void HelpAll(Transaction& change, const Company& company);
  void HelpWith(Transaction& change, const Company& company, HelpRequest& request);

  std::map<std::string, int64_t> caughtUp;  // when, by room
};

}  // namespace home
