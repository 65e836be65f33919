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

static constexpr size_t MOST = 7;  // turns that are remembered, and turns without the server's time

// ---- The record, in days or seconds

struct FreeAgainTurns {
  FIELDS(FreeAgainTurns)
  int64_t length = 1;          // how long a turn lasts
  std::vector<int64_t> taken;  // the last ones, in the order of their times
  int64_t since = 0;           // the known time from which on those that lie ahead use up the turns
  int64_t next = 0;               // for older games on his other devices,
  std::vector<int64_t> unproven;  // and from them

  using Turn = std::vector<int64_t>::const_iterator;
  Turn FirstAhead(int64_t now) const { return std::ranges::upper_bound(taken, now); }
  // From here on each of those that lie ahead uses up one turn.
  int64_t Begin(Turn ahead) const { return ahead == taken.begin() ? since : std::max(ahead[-1] + length, since); }

  // When it is free, by a clock that shows `now`.
  int64_t Next(int64_t now) const {
    Turn ahead = FirstAhead(now);
    if (ahead == taken.end()) return taken.empty() ? now : taken.back() + length;
    int64_t next = Begin(ahead) + (taken.end() - ahead) * length;
    return *ahead - now < length ? std::max(next, *ahead + length) : next;  // it was only set back a little
  }

  // The time is known. True when something was found to lie ahead of it.
  bool Settle(int64_t now) {
    Turn ahead = FirstAhead(now);
    int64_t last = ahead == taken.begin() ? 1 : ahead[-1];
    if (ahead == taken.end() || (since >= last && since <= now)) return false;
    since = now;
    return true;
  }

  void Take(int64_t now, int64_t newLength) {
    size_t known = size_t(FirstAhead(now) - taken.begin());
    int64_t begin = Begin(taken.begin() + ptrdiff_t(known));
    for (size_t i = known; i < taken.size(); i++) taken[i] = begin + int64_t(i - known) * length;  // paid for
    if (known > 0 && taken[known - 1] + length > now) taken.erase(taken.begin() + ptrdiff_t(known) - 1);  // begun anew
    length = std::max<int64_t>(newLength, 1);
    next = now + length;
    taken.insert(std::ranges::upper_bound(taken, now), now);
    if (taken.size() > MOST) taken.erase(taken.begin());
  }

  void TakeOver() {
    if (!taken.empty()) return;
    taken = std::exchange(unproven, {});
    if (next > 0) taken.push_back(next - length);
    std::ranges::sort(taken);
  }
};

struct FreeAgainSave : ISaveData {
  FIELDS(FreeAgainSave)
  int64_t serverTime = 0;  // the last that was known
  Map<std::string, FreeAgainTurns> turns;

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override {
    auto saved = Json::ReadNew<FreeAgainSave>(data);
    serverTime = saved.serverTime;
    turns = saved.turns;
    for (auto& [name, own] : turns) own.TakeOver();
  }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FreeAgain", this); }
};
FIELDS_OF(FreeAgainTurns, length, taken, since, next, unproven)
FIELDS_OF(FreeAgainSave, serverTime, turns)
static FreeAgainSave save;

void FreeAgain::RegisterSaveData() { save.RegisterSaveData(); }

// ---- Times

bool FreeAgain::IsTimeSettled() {
  constexpr double PATIENCE = 6;  // seconds after the start
  return TimeOnline::IsServerTimeReady() || !DeviceInfo::Online() || Clock::SinceStart() > PATIENCE;
}

static void NoteServerTime() {
  constexpr int64_t OFTEN = 600;  // seconds
  if (std::abs(TimeOnline::Now() - save.serverTime) < OFTEN) return;
  save.serverTime = TimeOnline::Now();
  save.SetDataChanged();
}

int64_t FreeAgain::At(int64_t utc) const {
  if (turn == Wait) return utc;
  bool isHere = turn == DayHere;
  return TimeOnline::FromTimeStamp(isHere ? utc : TimeOnline::WallClock(utc), isHere).DayNumber();
}

// Where the device's clock stands before the last known time, one of the two was wrong: it goes on from that.
static int64_t KnownTime() {
  int64_t now = TimeOnline::Now();
  return TimeOnline::IsServerTimeReady() ? now : Lasting::TimeSince(save.serverTime, now);
}

int64_t FreeAgain::Now() const { return At(KnownTime()); }

int64_t FreeAgain::NextTime() const {
  if (IsOpen()) return TimeOnline::Now();
  const FreeAgainTurns& turns = save.turns[name];
  int64_t next = Now();
  if (next >= turns.Next(next)) {
    if (!IsTimeSettled()) return TimeOnline::Now() + 1;  // it will be known soon
    next += turns.length;  // used up until the server's time is back
  }
  while (next < turns.Next(next)) next = turns.Next(next);
  int64_t ahead = KnownTime() - TimeOnline::Now();
  if (turn == Wait) return next - ahead;
  int64_t midnight = next * TimeOnline::allSecondsInADay;
  return (turn == DayHere ? TimeOnline::ToTimeStamp(TimeOnline::FromTimeStamp(midnight)) : TimeOnline::UtcAt(midnight)) - ahead;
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
  size_t alone = size_t(turns.taken.end() - turns.FirstAhead(At(save.serverTime)));
  return IsTimeSettled() && now >= turns.Next(now) && alone < MOST;
}

void FreeAgain::Take(int64_t length) const {
  FreeAgainTurns& turns = save.turns[name];
  if (TimeOnline::IsServerTimeReady()) save.serverTime = TimeOnline::Now();
  else if (turns.FirstAhead(At(save.serverTime)) == turns.taken.end()) turns.since = At(save.serverTime);
  turns.Take(Now(), length);
  save.SetDataChanged();
}

// ---- Older games

void FreeAgain::Remember(int64_t taken, int64_t length) const {
  FreeAgainTurns& turns = save.turns[name];
  if (turns.taken.empty()) turns = {.length = std::max<int64_t>(length, 1), .taken = {taken}};
}

// They kept the next time of some, the last one of others, in the zone of his country: the device's, as nearly always.
void FreeAgain::ReadOldRecord(const std::string& lastDay) {
  if (!save.turns.Empty()) return;
  if (auto day = DateTime::Parse(lastDay, "yyyy-MM-dd")) DAY.Remember(day->DayNumber());
  auto next = [](const char* name) { return DateTime::Parse(Preferences::GetText(name)); };
  if (auto time = next("AdsCoinTime")) SHOP_COINS.Remember(time->DayNumber() - 1);
  if (auto time = next("LimitAdsCoinTime")) {
    bool isOver = time->DayNumber() > TimeOnline::DateLocalNow().DayNumber();  // all videos of that day were watched
    if (isOver) Preferences::SetInt("AdsCoinWatchedNUmber", INT16_MAX);
    SHOP_VIDEOS.Remember(time->DayNumber() - isOver);
  }
  constexpr int64_t CHEST = 21600;
  if (auto time = next("AdsGunFragTime")) GUN_CHEST.Remember(time->ToUtc().Seconds() - CHEST, CHEST);
  if (int day = Preferences::GetInt("ClubGiftDay")) CLUB_GIFT.Remember(day);
}
