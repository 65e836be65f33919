// LeagueRace.cpp: the time and the points of a race, and what follows from a place.
#include "social/league/LeagueRace.h"

#include "player/times/Lasting.h"
#include "services/server/TimeOnline.h"

ENUM_NAMES(eUserLeagueResultType)
FIELDS_OF(UserLeagueRewardConfig, Rank, Chest)

const UserLeagueRewardConfig* FindPrize(const std::vector<UserLeagueRewardConfig>& table, int rank) {
  // Both ends belong to the row, so one with Rank 4 to 10 serves places 4 and 10. If rows overlap,
  // the first one wins.
  for (const UserLeagueRewardConfig& row : table)
    if (row.Rank.x <= rank && rank <= row.Rank.y) return &row;
  return nullptr;
}

// ---- A race

int64_t LeagueRace::RaceTime() const { return std::min(Lasting::TimeSince(StartTime, TimeOnline::Stopwatch()), EndTime); }

void LeagueRace::AddPoints(int points) {
  BotPlayerData* own = LeagueBoard::Own(CurrentList);
  if (!own) return;
  IsJoinEvent = true;
  // Negative points count as 0, but the call still marks the player as joined and renews the time.
  // The list isn't sorted here, so places are out of date until Sort has run.
  own->Score += std::max(0, points);
  own->LastTimeUpdate = RaceTime();
}

void LeagueRace::NoteSeen() {
  BotPlayerData* own = LeagueBoard::Own(CurrentList);
  if (!own) return;
  own->Rank = LeagueBoard::OwnRank(CurrentList);
  own->OldScore = own->Score;
}

// ---- Its result

eUserLeagueResultType PastRace::ResultOf(int rank) {
  constexpr int LAST_UP = 30, LAST_STAY = 50, LAST = 100;  // places
  // OwnRank gives 0 for a list without the player, which ends here as Stay. Otherwise place 30
  // goes up, 31 and 50 stay, and 51 goes down.
  if (rank < 1 || rank > LAST) return eUserLeagueResultType::Stay;
  if (rank <= LAST_UP) return eUserLeagueResultType::Upgrade;
  return rank <= LAST_STAY ? eUserLeagueResultType::Stay : eUserLeagueResultType::Downgrade;
}

PastRace PastRace::Of(const LeagueRace& race) {
  PastRace past;
  // Needs the final order of the list, and must run before CurrentLeague moves on to the next
  // race.
  past.Result = ResultOf(LeagueBoard::OwnRank(race.CurrentList));
  past.LastEvent = race.CurrentEvent;
  past.LastLeague = race.CurrentLeague;
  past.LastList = race.CurrentList;
  past.LastPrizes = race.Prizes;
  return past;
}
