// WeeklyContestRecord.h: what is saved of the weekly contest: the players of the present contest, and then its result, which
// stays until the player has claimed the prize. The verbs below keep all fields in step.
#pragma once
#include "liveops/BaseDynamicEventSaveData.h"
#include "liveops/EventArtConfigs.h"
#include "liveops/boards/BotPlayerData.h"
#include "liveops/tables/EventItemInfo.h"

// The prize for some ranks.
struct WeeklyContestRewardConfig : RewardLists {
  FIELDS(WeeklyContestRewardConfig)
  Int2 rank;  // The first and the last of them.
  std::string chest;
};

struct WeeklyContestRecord : BaseDynamicEventSaveData {
  FIELDS(WeeklyContestRecord)
  using Prizes = std::vector<WeeklyContestRewardConfig>;

  eUserLeagueState state = eUserLeagueState::None;  // Ended: the player can claim the prize.
  int64_t startTime = 0;        // On the stopwatch. 0 in records of games from before 29 December 2026.
  int64_t endTime = -1;         // On the player's wall clock. WeeklyContestManager::EndOfContest gives the true end.
  bool isShowTutorial = false;  // The contest was explained.
  bool isShowNotify = false;    // Something new waits in the ranking area.
  int leadDay = 0;              // The day on which the home last led the player to the prize.
  // The players of the present and of the last contest, by rank. Their OldScore is what the player has seen last.
  std::vector<BotPlayerData> currentList, lastList;
  Prizes prizes;                // As they were when the contest began.
  std::vector<int> owedPlaces;  // Ranks of the player in earlier contests. For GiveLate.

  bool IsEnded() const { return state == eUserLeagueState::Ended; }
  // Those of the present contest, or of the last one until its prize is claimed.
  const std::vector<BotPlayerData>& Players() const { return IsEnded() ? lastList : currentList; }
  const BotPlayerData* OwnEntry() const;  // The player's. None without a contest.
  void SortPlayerList();                  // By score. Also sets their ranks.

  // ---- From one contest to the next
  void Begin(std::vector<BotPlayerData> players, int64_t monday, const Prizes& prizesOfNow);
  void End();
  // The result was claimed, or there is no contest any more.
  void Clear();
};
