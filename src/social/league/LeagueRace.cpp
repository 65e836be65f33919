// LeagueRace.cpp: the time and the points of a race, and what follows from a place.
#include "social/league/LeagueRace.h"

#include "player/times/Lasting.h"
#include "services/server/TimeOnline.h"

ENUM_NAMES(eUserLeagueResultType)
FIELDS_OF(UserLeagueRewardConfig, Rank, Chest)

const UserLeagueRewardConfig* FindPrize(const std::vector<UserLeagueRewardConfig>& table, int rank) {
  for (const UserLeagueRewardConfig& row : table) {
    const bool isForRank = row.Rank.x <= rank && rank <= row.Rank.y;
    if (isForRank && !row.Rewards().empty()) return &row;
  }
  return nullptr;
}

// ---- A race

int64_t LeagueRace::RaceTime() const { return std::min(Lasting::TimeSince(StartTime, TimeOnline::Stopwatch()), EndTime); }

void LeagueRace::AddPoints(int points) {
  BotPlayerData* own = LeagueBoard::Own(CurrentList);
  if (!own) return;
  IsJoinEvent = true;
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
  if (rank < 1 || rank > LAST) return eUserLeagueResultType::Stay;
  if (rank <= LAST_UP) return eUserLeagueResultType::Upgrade;
  return rank <= LAST_STAY ? eUserLeagueResultType::Stay : eUserLeagueResultType::Downgrade;
}

PastRace PastRace::Of(const LeagueRace& race, const std::vector<UserLeagueRewardConfig>& prizes) {
  const int rank = LeagueBoard::OwnRank(race.CurrentList);
  // A slip may have cut the table of prizes short while the race ran. What it promised at the beginning holds.
  const int placesWithPrize = std::max(race.PaidPlaces, LastPaidPlace(prizes, &UserLeagueRewardConfig::Rank));
  PastRace past;
  past.Result = ResultOf(rank);
  past.LastEvent = race.CurrentEvent;
  past.LastLeague = race.CurrentLeague;
  past.LastList = race.CurrentList;
  past.LastPrizes = prizes;
  past.IsPrizePromised = rank <= placesWithPrize;
  return past;
}
