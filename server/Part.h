// Part.h: the base class of the home server's parts, such as Teams and Chat.
//
//   class Gifts : public Part {
//    public:
//     explicit Gifts(World& world);                          // adds its calls: see Calls.h
//     bool Had(const std::string& player, const std::string& cause);   // reads `database`, asks `world.teams`, and looks at `Now()`
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Dates.h"
#include "calls/Call.h"
#include "database/Database.h"

namespace home {

// A number that looks like chance, but is always the same for the same two numbers. So nobody has to store what it has
// decided.
uint32_t Mix(int64_t first, int64_t second);

class World;

class Part {
 public:
  explicit Part(World& world);
  Part(const Part&) = delete;

 protected:
  int64_t Now() const;

  World& world;  // has all parts, so it lives as long as they do
  Database& database;  // for reading; only a Transaction writes
};

}  // namespace home
