// TeamHeads.h: chooses who leads the teams that players have founded. Players call this member the captain.
#pragma once
#include <cstdint>

namespace home {

class Database;
class Transaction;

// Gives each founded team one of its players as a head. A head who hasn't played for a month hands the team on to somebody
// who has.
void ChooseHeads(Database& database, Transaction& change, int64_t now);

}  // namespace home
