// FreeAgain.cpp: the record of the turns that the player has taken, and the times at which the next ones are free.
#include "player/FreeAgain.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "online/transport/TimeOnline.h"
#include "player/Lasting.h"

constinit const FreeAgain FreeAgain::DAY("Day", DayHere), FreeAgain::SHOP_COINS("ShopCoins", DayAtHome),
    FreeAgain::SHOP_VIDEOS("ShopVideos", DayAtHome), FreeAgain::GUN_CHEST("GunChest", Wait),
    FreeAgain::CLUB_GIFT("ClubGift", DayHere), FreeAgain::DAILY_OFFER("DailyOffer", Wait),
    FreeAgain::CHALLENGE("Challenge", DayAtHome), FreeAgain::TIMED_BATTLE("TimedBattle", DayAtHome),
    FreeAgain::VIDEO_GIFT("VideoGift", DayAtHome);

// So many turns are remembered, and so many can be taken without the server's time.
static constexpr size_t MOST_TURNS = 7;

// ---- The record

// The turns of one kind. All times are numbers of days, or seconds for those that come after some hours.
struct FreeAgainTurns {
  FIELDS(FreeAgainTurns)
  int64_t length = 1;          // from one turn to the next
  std::vector<int64_t> taken;  // the last turns, in the order of their times
  int64_t since = 0;           // From this time on, turns that were taken too early use up free ones.
  // An older game on another device of the player reads and writes these two.
  int64_t next = 0;
  std::vector<int64_t> unproven;

  // The first turn that was taken too early, since it lies ahead of the present time.
  using Turn = std::vector<int64_t>::const_iterator;
  Turn FirstAhead(int64_t now) const { return std::ranges::upper_bound(taken, now); }

  // The time of the first free turn that is used up by those taken too early. Each of the others uses up the next one.
  int64_t FirstUsedUp(Turn firstAhead) const {
    if (firstAhead == taken.begin()) return since;
    const int64_t lastRightfulTurn = firstAhead[-1];
    return std::max(lastRightfulTurn + length, since);
  }

  // When a turn is free, as it looks at the time `now`.
  int64_t Next(int64_t now) const {
    const Turn firstAhead = FirstAhead(now);
    const bool isAnyAhead = firstAhead != taken.end();
    if (!isAnyAhead) return taken.empty() ? now : taken.back() + length;
    const int64_t next = FirstUsedUp(firstAhead) + (taken.end() - firstAhead) * length;
    const bool isClockOnlySetBackALittle = *firstAhead - now < length;
    return isClockOnlySetBackALittle ? std::max(next, *firstAhead + length) : next;
  }

  // The right time is known. If turns lie ahead of it, they use up free ones from
  // now on. Returns whether `since` has changed.
  bool Settle(int64_t now) {
    const Turn firstAhead = FirstAhead(now);
    if (firstAhead == taken.end()) return false;
    const int64_t lastRightfulTurn = firstAhead == taken.begin() ? 1 : firstAhead[-1];
    const bool isSettledAlready = since >= lastRightfulTurn && since <= now;
    if (isSettledAlready) return false;
    since = now;
    return true;
  }

  void Take(int64_t now, int64_t newLength) {
    // The player has waited for the turns that were taken too early. They get the times of the free turns that they used up.
    size_t rightful = size_t(FirstAhead(now) - taken.begin());
    const int64_t firstUsedUp = FirstUsedUp(taken.begin() + ptrdiff_t(rightful));
    for (size_t i = rightful; i < taken.size(); i++) taken[i] = firstUsedUp + int64_t(i - rightful) * length;

    // If the last turn isn't over yet, this one takes its place.
    const bool isLastOneRunning = rightful > 0 && taken[rightful - 1] + length > now;
    if (isLastOneRunning) taken.erase(taken.begin() + ptrdiff_t(rightful) - 1);

    length = std::max<int64_t>(newLength, 1);
    next = now + length;
    taken.insert(std::ranges::upper_bound(taken, now), now);
    if (taken.size() > MOST_TURNS) taken.erase(taken.begin());
  }

  void TakeOverOldFields() {
    if (!taken.empty()) return;
    taken.swap(unproven);
    if (next > 0) taken.push_back(next - length);
    std::ranges::sort(taken);
  }
};

struct FreeAgainSave : ISaveData {
  FIELDS(FreeAgainSave)
  int64_t serverTime = 0;  // the last known one, in seconds
  Map<std::string, FreeAgainTurns> turns;

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override {
    auto saved = Json::ReadNew<FreeAgainSave>(data);
    serverTime = saved.serverTime;
    turns = saved.turns;
    for (auto& [name, own] : turns) own.TakeOverOldFields();
  }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FreeAgain", this); }
};
FIELDS_OF(FreeAgainTurns, length, taken, since, next, unproven)
FIELDS_OF(FreeAgainSave, serverTime, turns)
static FreeAgainSave save;

void FreeAgain::RegisterSaveData() { save.RegisterSaveData(); }

// ---- Times

bool FreeAgain::IsTimeSettled() {
  constexpr double LONGEST_WAIT = 6;  // seconds after the start of the game
  return TimeOnline::IsServerTimeReady() || !DeviceInfo::Online() || Clock::SinceStart() > LONGEST_WAIT;
}

static void NoteServerTime() {
  constexpr int64_t SECONDS_BETWEEN_NOTES = 600;
  if (std::abs(TimeOnline::Now() - save.serverTime) < SECONDS_BETWEEN_NOTES) return;
  save.serverTime = TimeOnline::Now();
  save.SetDataChanged();
}

int64_t FreeAgain::At(int64_t utc) const {
  if (turn == Wait) return utc;
  const bool isHere = turn == DayHere;
  return TimeOnline::FromTimeStamp(isHere ? utc : TimeOnline::WallClock(utc), isHere).DayNumber();
}

// Without the server's time, the device's clock counts. If it stands before the last known time, one of the two was wrong:
// then time goes on from the known one.
static int64_t KnownTime() {
  int64_t now = TimeOnline::Now();
  return TimeOnline::IsServerTimeReady() ? now : Lasting::TimeSince(save.serverTime, now);
}

int64_t FreeAgain::Now() const { return At(KnownTime()); }

int64_t FreeAgain::NextTime() const {
  if (IsOpen()) return TimeOnline::Now();
  const FreeAgainTurns& turns = save.turns[name];
  int64_t next = Now();
  const bool isFreeByClock = next >= turns.Next(next);
  if (isFreeByClock && !IsTimeSettled()) return TimeOnline::Now() + 1;  // The right time will be known soon.
  // The player has taken all turns that can be had without the server's time.
  if (isFreeByClock) next += turns.length;
  // At that time fewer turns may lie ahead, so the answer can be a later one. Ask until it stays.
  while (next < turns.Next(next)) next = turns.Next(next);

  const int64_t secondsAheadOfClock = KnownTime() - TimeOnline::Now();
  if (turn == Wait) return next - secondsAheadOfClock;
  const int64_t midnight = next * TimeOnline::allSecondsInADay;  // by the clocks of that time zone
  const bool isHere = turn == DayHere;
  const int64_t utc = isHere ? TimeOnline::ToTimeStamp(TimeOnline::FromTimeStamp(midnight)) : TimeOnline::UtcAt(midnight);
  return utc - secondsAheadOfClock;
}

// ---- Turns

bool FreeAgain::IsOpen() const {
  FreeAgainTurns& turns = save.turns[name];
  int64_t now = Now();
  if (TimeOnline::IsServerTimeReady()) {
    NoteServerTime();
    if (turns.Settle(now)) save.SetDataChanged();
    return now >= turns.Next(now);
  }
  if (turns.taken.empty()) return true;
  const ptrdiff_t takenSinceKnownTime = turns.taken.end() - turns.FirstAhead(At(save.serverTime));
  return IsTimeSettled() && now >= turns.Next(now) && size_t(takenSinceKnownTime) < MOST_TURNS;
}

void FreeAgain::Take(int64_t length) const {
  FreeAgainTurns& turns = save.turns[name];
  const int64_t knownTime = At(save.serverTime);
  const bool isFirstSinceKnownTime = turns.FirstAhead(knownTime) == turns.taken.end();
  if (TimeOnline::IsServerTimeReady()) save.serverTime = TimeOnline::Now();
  else if (isFirstSinceKnownTime) turns.since = knownTime;
  turns.Take(Now(), length);
  save.SetDataChanged();
}

// ---- Older games

void FreeAgain::Remember(int64_t taken, int64_t length) const {
  FreeAgainTurns& turns = save.turns[name];
  if (turns.taken.empty()) turns = {.length = std::max<int64_t>(length, 1), .taken = {taken}};
}

// Older games kept the last turn of some kinds, and the next one of others, as times in the time zone of the player's
// country. They are read as times of the device's zone, which is nearly always the same.
void FreeAgain::ReadOldRecord(const std::string& lastDay) {
  if (!save.turns.Empty()) return;
  if (auto day = DateTime::Parse(lastDay, "yyyy-MM-dd")) DAY.Remember(day->DayNumber());
  auto savedTime = [](const char* name) { return DateTime::Parse(Preferences::GetText(name)); };
  if (auto time = savedTime("AdsCoinTime")) SHOP_COINS.Remember(time->DayNumber() - 1);
  if (auto time = savedTime("LimitAdsCoinTime")) {
    const bool areAllVideosWatched = time->DayNumber() > TimeOnline::DateLocalNow().DayNumber();
    if (areAllVideosWatched) Preferences::SetInt("AdsCoinWatchedNUmber", INT16_MAX);
    SHOP_VIDEOS.Remember(areAllVideosWatched ? time->DayNumber() - 1 : time->DayNumber());
  }
  constexpr int64_t SECONDS_BETWEEN_CHESTS = 21600;
  if (auto time = savedTime("AdsGunFragTime"))
    GUN_CHEST.Remember(time->ToUtc().Seconds() - SECONDS_BETWEEN_CHESTS, SECONDS_BETWEEN_CHESTS);
  if (int day = Preferences::GetInt("ClubGiftDay")) CLUB_GIFT.Remember(day);
}
