// World.h: holds all parts of the home server, and what they share: the clock, the database and chance. Any part may ask any other:
//
//   std::string team = world.teams.Of(player);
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
  std::string NewId(size_t letters = 16);  // by chance, so that nobody can guess it

  // Whether the caller is the user of this computer who runs the server. Where nobody has looked who calls, as in tests, it
  // counts as that user.
  bool IsOwner(const Request& request) const { return !request.user || (!request.user->empty() && *request.user == options.owner); }
  bool IsDeveloper(const Request& request) const { return options.developer && IsOwner(request); }

  Options options;
  Database database;
  int64_t born = 0;  // the first second of the day on which this server first started
  int64_t paced = 0;  // since when computed players win levels at their team's pace; older servers gave each a pace of its own

  // The parts. They are made in this order, and none asks another before all are made.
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

  std::mt19937_64 seeded;  // chance that comes out the same each time, for tests
};

}  // namespace home
