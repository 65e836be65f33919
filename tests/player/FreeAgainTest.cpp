// What is free again each day, for players whose clock is wrong or moved, who travel, or have no network.
#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "framework/core/SavedRecords.h"
#include "player/PlayerFixture.h"
#include "player/times/FreeAgain.h"
#include "services/server/TimeOnline.h"

struct FreeAgainTest : Player {
  FreeAgainTest() { Run(); }
  ~FreeAgainTest() {
    At({0, 0, false});
    Http::SetOffline(false);
  }

  struct Look {
    int day, device;  // after 2026-12-26, really and by the device's clock
    bool hasNetwork, isOpen = false;
  };
  // As a start of the game then.
  static void At(const Look& look, double hour = 12) {
    DateTime today(2026, 12, 26);
    DateTime::SetDeviceClock(today.AddDays(look.device).AddSeconds(hour * 3600));
    Http::SetOffline(!look.hasNetwork);
    TimeOnline::UpdateServerTime(look.hasNetwork ? today.AddDays(look.day).AddSeconds(hour * 3600).Seconds() : 0);
  }
};

TEST_F(FreeAgainTest, EachDayGivesOnce) {
  const struct {
    const char* who;
    std::vector<Look> looks;  // the player takes what is there
  } cases[] = {
      {"online, the clock moved back and forth",
       {{0, 0, true, true}, {0, 1, true}, {0, -1, true}, {0, 300, true}, {1, 0, true, true}, {1, 5, true}}},
      {"at New Year, and 365 days later", {{0, 0, true, true}, {6, 6, true, true}, {371, 371, true, true}}},
      {"a week without a network",
       {{0, 0, true, true},
        {1, 1, false, true},
        {1, 1, false},
        {2, 2, false, true},
        {4, 4, false, true},
        {5, 5, true, true},
        {5, 5, true}}},
      {"three too early",
       {{0, 0, true, true},
        {0, 1, false, true},
        {0, 2, false, true},
        {0, 3, false, true},
        {0, 1, false},
        {0, 0, true},
        {1, 1, true},
        {3, 3, true},
        {4, 4, true, true}}},
      {"eight too early, with a look at the server in between",
       {{0, 0, true, true},
        {0, 1, false, true},
        {0, 2, false, true},
        {0, 3, false, true},
        {0, 4, false, true},
        {0, 0, true},
        {0, 5, false, true},
        {0, 6, false, true},
        {0, 7, false, true},
        {0, 8, false, true},
        {8, 8, true},
        {9, 9, true, true}}},
      {"a clock that is years ahead",
       {{0, 0, true, true},
        {1, 2001, false, true},
        {2, 2002, false, true},
        {3, 2003, false, true},
        {3, 2003, true},
        {4, 2004, true, true}}},
      {"who sets it right again, still without a network",
       {{0, 0, true, true}, {1, 2001, false, true}, {2, 2, false, true}, {3, 3, true, true}}},
      {"a clock that fell back to its first day", {{0, 0, true, true}, {1, -9000, false}, {1, -9000, true, true}}},
      // Where the server's clock is that of the player's machine
      {"ahead for an evening, twice",
       {{0, 0, true, true},
        {20, 20, true, true},
        {0, 0, true},
        {20, 20, true},
        {1, 1, true},
        {2, 2, true, true},
        {3, 3, true, true},
        {20, 20, true, true}}},
      {"ahead for an evening, then without a network: one a day, and each uses up a later one",
       {{0, 0, true, true},
        {20, 20, true, true},
        {1, 1, false},
        {2, 2, false, true},
        {2, 2, false},
        {3, 3, false, true},
        {4, 4, true},
        {6, 6, true},
        {7, 7, true, true}}},
      {"to and fro between many days, each of which he pays for",
       {{0, 0, true, true},
        {1, 1, true, true},
        {365, 365, true, true},
        {0, 0, true},
        {40, 40, true},
        {1, 1, true},
        {365, 365, true},
        {2, 2, true},
        {3, 3, true, true}}},
      {"behind for an evening", {{0, 0, true, true}, {-40, -40, true}, {0, 0, true}, {-400, -400, true}, {1, 1, true, true}}},
      {"a first week with a clock that was a year ahead",
       {{365, 365, true, true}, {366, 366, true, true}, {2, 2, true}, {3, 3, true}, {4, 4, true, true}}},
  };
  for (const auto& test : cases) {
    Save();  // else what is unsaved would outlive the files
    Scene::CloseAll();
    SaveGameManager::I->DeleteAll(false);
    Run();
    int number = 0;
    for (const Look& look : test.looks) {
      At(look);
      EXPECT_EQ(FreeAgain::CLUB_GIFT.IsOpen(), look.isOpen) << test.who << ", look " << number;
      EXPECT_EQ(FreeAgain::CLUB_GIFT.NextTime() > TimeOnline::Now(), !look.isOpen) << test.who << ", look " << number;
      if (look.isOpen) FreeAgain::CLUB_GIFT.Take();
      number++;
    }
  }
}

TEST_F(FreeAgainTest, ADeviceAloneGivesSomeWeeksAndThenNeedsTheServer) {
  constexpr int WAIT = 21600, MOST_TURNS = 28;
  for (int day = 0; day < MOST_TURNS; day++) {
    At({0, day, false});
    EXPECT_TRUE(FreeAgain::GUN_CHEST.IsOpen()) << day;
    EXPECT_FALSE(FreeAgain::GUN_CHEST.NeedsServer()) << day;
    FreeAgain::GUN_CHEST.Take(WAIT);
  }
  At({0, MOST_TURNS, false});
  EXPECT_FALSE(FreeAgain::GUN_CHEST.IsOpen());
  EXPECT_TRUE(FreeAgain::GUN_CHEST.NeedsServer());
  At({MOST_TURNS, MOST_TURNS, true});
  EXPECT_TRUE(FreeAgain::GUN_CHEST.IsOpen());
  EXPECT_FALSE(FreeAgain::GUN_CHEST.NeedsServer());
}

// The player flies west, seven hours behind the sun, and lands on the date of the departure.
TEST_F(FreeAgainTest, WhoFliesWestGetsOneForEachDate) {
  const struct {
    double hour;  // of 2026-12-26, UTC
    int zone;
    bool isOpen;
  } cases[] = {{20, 9, true}, {30, -8, false}, {32.1, -8, false}, {55.9, -8, false}, {56.1, -8, true}};
  for (const auto& test : cases) {
    DateTime::SetDeviceZone(test.zone * 3600);
    At({0, 0, true}, test.hour);
    EXPECT_EQ(FreeAgain::DAY.IsOpen(), test.isOpen) << test.hour;
    if (test.isOpen) FreeAgain::DAY.Take();
    if (test.hour == 32.1) {
      EXPECT_EQ(FreeAgain::DAY.NextTime(), DateTime(2026, 12, 28, 8).Seconds()) << "his midnight";
    }
  }
}

// An evening in New York, where UTC is in the next day already.
TEST_F(FreeAgainTest, TheClubsGiftComesOnEachOfHisDays) {
  DateTime::SetDeviceZone(-4 * 3600);
  int day = 0;
  for (double hour : {20.5, 19.5, 20.5, 19.5}) {
    At({day++, 0, true}, hour + 4);
    EXPECT_TRUE(FreeAgain::CLUB_GIFT.IsOpen()) << day;
    FreeAgain::CLUB_GIFT.Take();
    EXPECT_FALSE(FreeAgain::CLUB_GIFT.IsOpen()) << day;
  }
}

// On the day of an update nothing is free twice, and nothing is shut for long.
TEST_F(FreeAgainTest, RecordsOfOlderGamesKeepWhatTheyHold) {
  At({0, 0, true});
  GameData::I->CheckDay();
  int days = GameData::I->DayPlayed();
  Preferences::SetText("AdsCoinTime", "2026-12-27 09:30:00");       // taken today
  Preferences::SetText("LimitAdsCoinTime", "2026-12-26 00:00:00");  // one of its videos
  Preferences::SetText("AdsGunFragTime", "2033-01-01 00:00:00");    // opened while the clock was wrong
  Preferences::SetInt("ClubGiftDay", int(DateTime(2026, 12, 25).DayNumber()));
  SaveGameManager::I->Save({.optional = false, .hasBackup = false});
  SavedRecords::Texts records = SavedRecords::OfPlayer();
  records.Remove("FreeAgain");
  ASSERT_TRUE(SavedRecords::PutInPlace(records));
  SaveGameManager::I->Load();
  EXPECT_EQ(GameData::I->DayPlayed(), days);
  for (const FreeAgain* taken : std::initializer_list<const FreeAgain*>{&FreeAgain::DAY, &FreeAgain::SHOP_COINS,
                                                                        &FreeAgain::SHOP_VIDEOS, &FreeAgain::GUN_CHEST})
    EXPECT_FALSE(taken->IsOpen());
  EXPECT_TRUE(FreeAgain::CLUB_GIFT.IsOpen());
  EXPECT_EQ(FreeAgain::GUN_CHEST.NextTime() - TimeOnline::Now(), 6 * 3600);
  At({1, 1, true});
  for (const FreeAgain* next : std::initializer_list<const FreeAgain*>{&FreeAgain::DAY, &FreeAgain::SHOP_COINS,
                                                                       &FreeAgain::SHOP_VIDEOS, &FreeAgain::GUN_CHEST})
    EXPECT_TRUE(next->IsOpen());
}
