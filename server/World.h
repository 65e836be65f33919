// World.h: what the parts of the home server share: the clock, the database, chance, and each other.
//
//   world.teams.Of(player)      any part asks any other, and includes its header
#pragma once
#include <ctime>
#include <memory>
#include <random>

#include "Call.h"
#include "Database.h"
#include "Options.h"

namespace home {

class Content;
class Words;
class Calendar;
class Players;
class Gifts;
class Teams;
class TeamEvents;
class Chat;
class Mates;
class Accounts;
class Tools;

class World {
 public:
  explicit World(Options options);
  ~World();
  int64_t Now() const { return options.clock ? options.clock() : int64_t(::time(nullptr)); }
  std::string NewId(size_t letters = 16);
  // Where nobody has looked who calls, as in tests, it is who runs the server.
  bool IsDeveloper(const Request& request) const {
    return options.developer && request.user.value_or(options.owner) == options.owner;
  }

  Options options;
  Database database;
  int64_t born = 0;   // the day of the first start, as Unix seconds
  int64_t paced = 0;  // since then computed players win their levels at their team's pace

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;

 public:
  Content& content;
  Words& words;
  Calendar& calendar;
  Players& players;
  Gifts& gifts;
  Teams& teams;
  TeamEvents& teamEvents;
  Chat& chat;
  Mates& mates;
  Accounts& accounts;
  Tools& tools;

 private:
  int64_t FirstTime() const;

  std::mt19937_64 seeded;
};

}  // namespace home
