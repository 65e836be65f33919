// LeagueRace.h: the race that runs in the league, and the result of the one before it. Both are parts of UserLeagueManager's
// record, and know nothing of the game around them.
#pragma once
#include "liveops/EventArtConfigs.h"
#include "liveops/tables/EventItemInfo.h"
#include "social/league/LeagueBoard.h"

ENUM(eUserLeagueResultType, Downgrade = -1, Stay, Upgrade)

// A row of the table of prizes.
struct UserLeagueRewardConfig : RewardLists {
  FIELDS(UserLeagueRewardConfig)
  Int2 Rank;  // the first and the last place that get this
  std::string Chest;
};
// Null if the table has no prize for this place.
const UserLeagueRewardConfig* FindPrize(const std::vector<UserLeagueRewardConfig>& table, int rank);

struct LeagueRace {
  bool IsJoinEvent = false;                              // The player has scored.
  int64_t StartTime = 0, EndTime = 0;                    // by TimeOnline::Stopwatch
  eUserLeagueType CurrentEvent = eUserLeagueType::None;  // what counts
  eLeagueType CurrentLeague = eLeagueType::Stone;        // after a race already the league of the next one
  std::vector<BotPlayerData> CurrentList;                // all players, by their place
  std::vector<UserLeagueRewardConfig> Prizes;            // as they were when it began

  // The time within the race, from StartTime to EndTime. A clock that is wrong for an evening can't move it out of there (see
  // Lasting.h).
  int64_t RaceTime() const;
  int64_t SecondsLeft() const { return EndTime - RaceTime(); }
  void AddPoints(int points);  // for the player
  void NoteSeen();             // The player's row notes place and score, from which it climbs the next time.
};

// The result is new at first, then shown, and its prize is claimed. If the player goes on without looking, the next race
// begins: a great result then waits for the player at home, and any other one is only told there in a line.
struct PastRace {
  eUserLeagueResultType Result = eUserLeagueResultType::Stay;  // Stay again from the beginning of the next race on
  eUserLeagueType LastEvent = eUserLeagueType::None;
  eLeagueType LastLeague = eLeagueType::Stone;
  std::vector<BotPlayerData> LastList;
  std::vector<UserLeagueRewardConfig> LastPrizes;
  bool IsResultShown = false;                      // The player has seen the result.
  bool IsClaimed = false;                          // The prize was given.
  bool IsResultWaiting = false;                    // The next race runs, and the great result waits.
  bool IsUntold = false;                           // The next race runs, the prize was given, and the line is still to come.

  // The result of a race that is over now.
  static PastRace Of(const LeagueRace& race);
  static eUserLeagueResultType ResultOf(int rank);
};
