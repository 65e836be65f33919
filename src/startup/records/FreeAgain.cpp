#include "startup/records/FreeAgain.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "online/transport/TimeOnline.h"

constinit const FreeAgain FreeAgain::DAY("Day", DayHere), FreeAgain::SHOP_COINS("ShopCoins", DayAtHome),
    FreeAgain::SHOP_VIDEOS("ShopVideos", DayAtHome), FreeAgain::GUN_CHEST("GunChest", Wait),
    FreeAgain::CLUB_GIFT("ClubGift", DayUtc), FreeAgain::DAILY_OFFER("DailyOffer", Wait),
    FreeAgain::CHALLENGE("Challenge", DayAtHome), FreeAgain::TIMED_BATTLE("TimedBattle", DayAtHome);

static constexpr int64_t MOST = 7;  // turns ahead of the server's time

// ---- The record, in days or seconds

struct FreeAgainTurns {
  FIELDS(FreeAgainTurns)
  int64_t next = 0, length = 1;   // free from here on, and how long a turn lasts
  std::vector<int64_t> unproven;  // those that only the device's clock knows, in their order
  int64_t since = 0;              // the last known server's time before the first of them

  bool IsNew() const { return next == 0 && unproven.empty(); }
  bool Uses(int64_t time) const {
    return std::ranges::any_of(unproven, [&](int64_t taken) { return std::abs(time - taken) < length; });
  }
  // Those that were taken too early, whether the server knows of them or not.
  int64_t Ahead(int64_t serverTime) const {
    return int64_t(unproven.size()) + std::max<int64_t>(next - serverTime - length, 0) / length;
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
  }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FreeAgain", this); }
};
FIELDS_OF(FreeAgainTurns, next, length, unproven, since)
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
  DateTime time(utc * DateTime::SECOND);
  if (turn == DayHere) time = time.ToLocal();
  if (turn == DayAtHome) time = time.AddSeconds(double(TimeOnline::UtcOffsetSecond()));
  return time.DayNumber();
}

// A device's clock that was set back is wrong.
int64_t FreeAgain::Now() const {
  int64_t now = At(TimeOnline::Now());
  return TimeOnline::IsServerTimeReady() ? now : std::max(now, At(save.serverTime));
}

int64_t FreeAgain::NextTime() const {
  if (IsOpen()) return TimeOnline::Now();
  const FreeAgainTurns& turns = save.turns[name];
  if (Now() >= turns.next && !IsTimeSettled()) return TimeOnline::Now() + 1;  // it will be known soon
  bool isUsedUp = turns.Ahead(At(save.serverTime)) >= MOST;  // until the server's time is back
  int64_t next = std::max(turns.next, Now() + (isUsedUp ? turns.length : 1));
  for (int64_t taken : turns.unproven)
    if (std::abs(next - taken) < turns.length) next = taken + turns.length;
  if (turn == Wait) return next;
  DateTime midnight(next * TimeOnline::allSecondsInADay * DateTime::SECOND);
  if (turn == DayHere) midnight = midnight.ToUtc();
  if (turn == DayAtHome) midnight = midnight.AddSeconds(-double(TimeOnline::UtcOffsetSecond()));
  return midnight.Seconds();
}

// ---- Turns

// What was taken at a time that has come stays as it is. When the others were taken, nobody knows: each uses up the first free turn.
static void Settle(FreeAgainTurns& turns, int64_t now) {
  int64_t early = 0;
  for (int64_t taken : std::exchange(turns.unproven, {}))
    if (taken <= now) turns.next = std::max(turns.next, taken + turns.length);
    else early++;
  if (early > 0) turns.next = std::max(std::max(turns.next, turns.since) + early * turns.length, now + turns.length);
  save.SetDataChanged();
}

bool FreeAgain::IsOpen() const {
  FreeAgainTurns& turns = save.turns[name];
  int64_t now = Now();
  bool isKnown = TimeOnline::IsServerTimeReady();
  if (isKnown) NoteServerTime();
  if (isKnown && !turns.unproven.empty()) Settle(turns, now);
  if (now < turns.next) return false;
  if (isKnown || turns.IsNew()) return true;
  return IsTimeSettled() && !turns.Uses(now) && turns.Ahead(At(save.serverTime)) < MOST;
}

void FreeAgain::Take(int64_t length) const {
  IsOpen();  // settles what is still open
  FreeAgainTurns& turns = save.turns[name];
  int64_t now = Now();
  turns.length = std::max<int64_t>(length, 1);
  if (TimeOnline::IsServerTimeReady()) {
    turns.next = now + turns.length;
  } else {
    if (turns.unproven.empty()) turns.since = At(save.serverTime);
    turns.unproven.insert(std::ranges::upper_bound(turns.unproven, now), now);
  }
  save.SetDataChanged();
}

// ---- Older games

void FreeAgain::Remember(int64_t taken, int64_t length) const {
  FreeAgainTurns& turns = save.turns[name];
  if (turns.IsNew()) turns = {.length = std::max<int64_t>(length, 1), .unproven = {taken}};
}

// They kept the next time of some, the last one of others, in the zone of his country. A start learns that later: until then it is
// the device's, as nearly always.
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
