// The team league begins only with settings that make sense.
#include "liveops/EventFixture.h"
#include "social/teamleague/TeamChestLeagueManager.h"

TEST_F(EventPlayer, ATeamLeagueNeedsItsRoundsAndTables) {
  ServeTables({"teamleague", "teamleague_rewards"});
  // A header and a row of empty cells: the file can be read, but it holds no level.
  files.Set("none.csv", "chestLevel,finishScore,chestNextLevel\n,,\n");
  // The first case is good, and each of the others spoils one setting: an empty round between two
  // numbers, an unlock level that is no number, a level table without levels. A round of 604800
  // seconds is a week.
  struct {
    const char *unlock, *rounds, *levels;
    eEventStatus end;
  } const cases[] = {
      {"100", "604800;604800", "teamleague.csv", eEventStatus::Running},
      {"100", "3;;4", "teamleague.csv", eEventStatus::Error},
      {"soon", "604800", "teamleague.csv", eEventStatus::Error},
      {"100", "604800", "none.csv", eEventStatus::Error},
  };
  for (const auto& test : cases) {
    list.data.clear();
    // The event's id is made from this time, so moving on gives each case an id of its own.
    now += 3 * DAY;
    Schedule("league-" + std::to_string(now), "TeamChestLeague", 2,
             {{{"UnlockLevel", test.unlock},
               {"RoundTimes", test.rounds},
               {"ConfigURL", std::string("https://files/") + test.levels},
               {"ConfigRewardURL", "https://files/teamleague_rewards.csv"}}});
    if (test.end == eEventStatus::Running) Start(120);
    else StartAgain();
    SignIn();
    EXPECT_EQ(TeamChestLeagueManager::I->EventStatus(), test.end) << test.unlock << " " << test.rounds << " " << test.levels;
  }
}
