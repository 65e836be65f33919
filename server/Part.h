// Part.h: the base of everything that the home server consists of, and what all of it counts with.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "Call.h"
#include "Database.h"

namespace home {

constexpr int64_t DAY = 86400, WEEK = 7 * DAY;
constexpr int64_t FIRST_MONDAY = 1704067200;  // 2024-01-01, where weeks and the calendar begin to count

// Chance that comes out the same each time.
uint32_t Mix(int64_t first, int64_t second);

class World;

class Part {
 public:
  explicit Part(World& world);
  Part(const Part&) = delete;

 protected:
  int64_t Now() const;

  World& world;        // where the others are
  Database& database;  // to read; a Transaction writes
};

}  // namespace home
