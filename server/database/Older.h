// Older.h: takes over what older servers have written. All of it happens in one transaction as the server starts, or
// nothing.
#pragma once
#include <string>

namespace home {

class Database;
class Transaction;
class World;

// Moves rows from older tables into today's. `owner` is the login name of the user who runs this server. Servers from before
// 31 December 2026 knew users by their numbers, and only the computer that gave these numbers can tell the names behind them.
void TakeOverOlder(Database& database, Transaction& change, const std::string& owner);

// Servers from before 31 December 2026 didn't write down when team events were on. Those that ended then pay their prizes as
// the calendar says now.
void TakeOverPastCourses(World& world, Transaction& change);

// Servers from before 31 December 2026 worked out at each call which computed players are in founded teams, and gave each a pace
// that had nothing to do with the team. Writes down who is there, and what the teams have reached. Call it once.
void TakeOverTeams(World& world, Transaction& change);

}  // namespace home
