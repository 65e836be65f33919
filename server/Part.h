// Part.h: the base class of the home server's parts, such as Teams and Chat, and the times that they all count with.
//
//   class Gifts : public Part {
//    public:
//     using Part::Part;
//     json GetGifts(Transaction& change, Call& call);   // reads `database`, asks `world.teams`, and looks at `Now()`
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Call.h"
#include "Database.h"

namespace home {

// Times are Unix seconds, and so are lengths of time.
constexpr int64_t DAY = 86400, WEEK = 7 * DAY;
constexpr int64_t FIRST_MONDAY = 1704067200;  // 2024-01-01: weeks and the calendar count from here

// A number that looks like chance, but is always the same for the same two numbers. So nobody has to store what it has decided.
uint32_t Mix(int64_t first, int64_t second);

class World;

class Part {
 public:
  explicit Part(World& world);
  Part(const Part&) = delete;

 protected:
  int64_t Now() const;

  World& world;        // has all other parts
  Database& database;  // for reading; only a Transaction writes
};

}  // namespace home
