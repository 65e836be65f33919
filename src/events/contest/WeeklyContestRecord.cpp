// WeeklyContestRecord.cpp: changes the record of the weekly contest, step by step.
#include "events/contest/WeeklyContestRecord.h"

using enum eUserLeagueState;

// Takes the record from no contest to a running one, then to its result, and back. Begin fills
// currentList, End moves it to lastList, and Clear empties both. Players picks the list by state,
// so state and lists must change together.
FIELDS_OF(WeeklyContestRewardConfig, rank, chest)
FIELDS_OF(WeeklyContestRecord, state, startTime, endTime, isShowTutorial, isShowNotify, leadDay, currentList, lastList,
          Named(prizes, "lastPrizes"), owedPlaces)

const BotPlayerData* WeeklyContestRecord::OwnEntry() const {
  const auto own = std::ranges::find_if(Players(), &BotPlayerData::IsPlayer);
  return own == Players().end() ? nullptr : &*own;
}

// Among players with equal scores, the one who reached that score first comes first.
void WeeklyContestRecord::SortPlayerList() {
  // The negated score puts high scores first while times still rise: 5 points at time 100, 5 at 80
  // and 7 at 90 become 7, 5 (80), 5 (100).
  std::ranges::stable_sort(currentList, {},
                           [](const BotPlayerData& player) { return std::pair(-player.Score, player.LastTimeUpdate); });
  for (size_t i = 0; i < currentList.size(); i++) currentList[i].Rank = int(i) + 1;
}

void WeeklyContestRecord::Begin(std::vector<BotPlayerData> players, int64_t monday, const Prizes& prizesOfNow) {
  state = Started;
  startTime = Now();
  endTime = monday;
  prizes = prizesOfNow;
  currentList = std::move(players);
  SortPlayerList();
}

void WeeklyContestRecord::End() {
  state = Ended;
  endTime = -1;
  lastList = std::exchange(currentList, {});
}

// Read the rank and prize before this call, since both are dropped here. The owed places and the
// tutorial flag stay.
void WeeklyContestRecord::Clear() {
  state = None;
  endTime = -1;
  currentList.clear();
  lastList.clear();
  prizes.clear();
}
