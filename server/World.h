// World.h: the home server's parts, and what they share: the clock, the database, chance.
//
//   world.teams.Of(player)      any part asks any other
#pragma once
#include <ctime>
#include <random>

#include "Accounts.h"
#include "Calendar.h"
#include "Chat.h"
#include "Content.h"
#include "Gifts.h"
#include "Limits.h"
#include "Mates.h"
#include "Options.h"
#include "Players.h"
#include "TeamEvents.h"
#include "Teams.h"
#include "Tools.h"
#include "Words.h"

namespace home {

class World {
 public:
  explicit World(Options options);
  int64_t Now() const { return options.clock ? options.clock() : int64_t(::time(nullptr)); }
  std::string NewId(size_t letters = 16);
  // Where nobody has looked who calls, as in tests, it is who runs the server.
  bool IsOwner(const Request& request) const { return !request.user || (!request.user->empty() && *request.user == options.owner); }
  bool IsDeveloper(const Request& request) const { return options.developer && IsOwner(request); }

  Options options;
  Database database;
  int64_t born = 0;   // the day of the first start, as Unix seconds
  int64_t paced = 0;  // since then computed players win their levels at their team's pace

  Content content{*this};
  Words words{*this};
  Calendar calendar{*this};
  Players players{*this};
  Limits limits{*this};
  Gifts gifts{*this};
  Teams teams{*this};
  TeamEvents teamEvents{*this};
  Chat chat{*this};
  Mates mates{*this};
  Accounts accounts{*this};
  Tools tools{*this};

 private:
  int64_t FirstTime() const;

  std::mt19937_64 seeded;
};

}  // namespace home
