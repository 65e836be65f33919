// Seasons.h: what happens when a season of the rankings ends. Seasons are months.
#pragma once
#include "Part.h"
#include "rankings/Player.h"

namespace home {

class Seasons : public Part {
 public:
  using Part::Part;

  // Gives a player the prizes of the last month in which the player was there, once that month is over, however long ago it
  // was.
  void PayPrizes(Transaction& change, const std::string& player);
  // Once after each month, a team hears who of its members was among the first ten.
  void TellRanks(Transaction& change, const std::string& room, const std::vector<Player>& members);
};

}  // namespace home
