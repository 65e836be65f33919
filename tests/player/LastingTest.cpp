// What lasts for a while, for players whose clock is wrong for an evening.
#include <gtest/gtest.h>

#include "player/PlayerFixture.h"
#include "player/times/Lasting.h"

// Tells a server time before each test. The destructor takes it back, so that tests after this one
// in the same program start without it.
struct LastingTest : Player {
  LastingTest() {
    Run();
    TimeOnline::UpdateServerTime(1);
  }
  ~LastingTest() { TimeOnline::UpdateServerTime(0); }
};

// A day that was begun at hour 1000.
TEST_F(LastingTest, NoLookTakesAnything) {
  // At this hour of the clock, so many hours must be left. Negative numbers say how long it has
  // been over.
  struct Look {
    int64_t hour, left;
  };
  const struct {
    const char* what;
    std::vector<Look> looks;
  } cases[] = {
      {"a right clock", {{1000, 24}, {1010, 14}, {1024, 0}, {1100, -76}}},
      {"ahead for an evening", {{1010, 14}, {2000, -976}, {1012, 12}}},
      {"behind for an evening", {{1010, 14}, {900, 24}, {903, 21}, {1012, 12}}},
      {"behind for days: it ends there, too", {{900, 24}, {924, 0}, {950, -26}, {1012, 12}}},
      {"begun a year ahead", {{10, 24}, {20, 14}, {34, 0}, {500, -466}, {1001, 23}}},
      {"begun ahead, then an evening behind", {{500, 24}, {400, 24}, {410, 14}, {510, 14}, {410, 14}, {524, 0}}},
      {"back and forth", {{900, 24}, {1010, 14}, {910, 14}, {1012, 12}, {900, 24}, {924, 0}}},
  };
  int64_t beginning = 1000;
  for (const auto& test : cases) {
    for (const Look& look : test.looks) {
      // Shifts the hours of the table, which begin at 1000, to the beginning of this case.
      int64_t now = beginning + look.hour - 1000;
      EXPECT_EQ(Lasting::End(beginning + 24, 24, now) - now, look.left) << test.what << ", hour " << look.hour;
      // Restarts between two looks, because what Lasting has noted of earlier clocks must come
      // back from the save.
      RunAgain();
    }
    // Moves the next case far away, so that notes from this one do not touch it.
    beginning += 10'000;
  }
  EXPECT_EQ(Lasting::End(5000, 0, 10), 5000) << "of an unknown length";

  constexpr int64_t AHEAD = 1'000'000;
  EXPECT_EQ(Lasting::End(AHEAD + 24, 24, 5000), 5024);
  // A hundred looks by clocks that are one hour behind must not crowd out the note of when the
  // thing began, at 5000.
  for (int64_t day = 5000; day < 5100; day++) Lasting::TimeSince(day, day - 1);
  EXPECT_EQ(Lasting::End(AHEAD + 24, 24, 5100), 5024) << "however often another clock is a little behind";
}

TEST_F(LastingTest, MoreOfItIsAddedToWhatIsLeftByAnyClock) {
  const struct {
    // A day that ends at 1024 gets six hours more. At 1004 there are 20 + 6 left. At 900 the day
    // counts as whole, so 24 + 6. At 1030 it is over and the six stand alone, but back at 1010 the
    // old 14 still hold.
    const char* what;
    int64_t now, left, leftAtHour1010;  // after six hours more
  } cases[] = {{"while it lasts", 1004, 26, 20},
               {"on an evening behind", 900, 30, 20},
               {"when it is over by a clock that may be ahead", 1030, 6, 14}};
  for (const auto& test : cases) {
    int64_t end = 1024, length = 24;
    Lasting::Former former;
    Lasting::Extend(end, length, former, 6, test.now);
    EXPECT_EQ(Lasting::End(end, length, former, test.now) - test.now, test.left) << test.what;
    EXPECT_EQ(Lasting::End(end, length, former, 1010) - 1010, test.leftAtHour1010) << test.what;
  }
  int64_t end = 1024, length = 0;  // from an older game
  Lasting::Former former;
  // The length is unknown, so it is counted from now: 1030 - 1000 = 30.
  Lasting::Extend(end, length, former, 6, 1000);
  EXPECT_EQ(std::pair(end, length), std::pair(int64_t(1030), int64_t(30)));
}

// The clock is ten days ahead for an evening, on which the player wins an hour now and then.
TEST_F(LastingTest, WhatIsWonAheadTakesNothingOfABoughtDay) {
  int64_t end = 0, length = 0;
  Lasting::Former former;
  auto left = [&](int64_t now) { return Lasting::End(end, length, former, now) - now; };
  Lasting::Extend(end, length, former, 24, 1000);
  for (int64_t hour : {1245, 1247, 1249}) {
    EXPECT_LE(left(hour), 0) << hour;
    Lasting::Extend(end, length, former, 1, hour);
    // Each hour has run out before the next win two hours later, so the wins do not add up.
    EXPECT_EQ(left(hour), 1) << hour;
  }
  // Back at the right time the bought day still ends at 1024. Two hours more move its end to 1026.
  EXPECT_EQ(left(1010), 14);
  Lasting::Extend(end, length, former, 2, 1010);
  EXPECT_EQ(left(1012), 14);
  EXPECT_LE(left(1026), 0);
  EXPECT_LE(left(1244), 0);
}
