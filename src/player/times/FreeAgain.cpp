// FreeAgain.cpp: decides which clock counts, and asks the turns that were taken when the next one is free.
#include "player/times/FreeAgain.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/times/Lasting.h"
#include "player/times/TurnsTaken.h"
#include "services/server/TimeOnline.h"

constinit const FreeAgain FreeAgain::DAY("Day", DayHere), FreeAgain::SHOP_COINS("ShopCoins", DayAtHome),
    FreeAgain::SHOP_VIDEOS("ShopVideos", DayAtHome), FreeAgain::CLUB_GIFT("ClubGift", DayHere),
    FreeAgain::CHALLENGE("Challenge", DayAtHome), FreeAgain::TIMED_BATTLE("TimedBattle", DayAtHome),
    FreeAgain::VIDEO_GIFT("VideoGift", DayAtHome);
constinit const FreeAfterWait FreeAgain::GUN_CHEST("GunChest"), FreeAgain::DAILY_OFFER("DailyOffer");

// ---- The record

struct FreeAgainSave : ISaveData {
  FIELDS(FreeAgainSave)
  int64_t serverTime = 0;  // the last known one, in seconds
  Map<std::string, TurnsTaken> turns;

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override {
    auto saved = Json::ReadNew<FreeAgainSave>(data);
    serverTime = saved.serverTime;
    turns = saved.turns;
    for (auto& [name, own] : turns) own.TakeOverOldFields();
  }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FreeAgain", this); }
};
FIELDS_OF(FreeAgainSave, serverTime, turns)
static FreeAgainSave save;

void FreeAgain::RegisterSaveData() { save.RegisterSaveData(); }

TurnsTaken& FreeAgain::Turns() const { return save.turns[name]; }
bool FreeAgain::HasAnyTurns() { return !save.turns.Empty(); }

// ---- Which time counts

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

// Without the server's time, the device's clock counts. If it stands before the last known time, one of the two was wrong:
// then time goes on from the known one.
static int64_t KnownTime() {
  int64_t now = TimeOnline::Now();
  return TimeOnline::IsServerTimeReady() ? now : Lasting::TimeSince(save.serverTime, now);
}

int64_t FreeAgain::At(int64_t utc) const {
  if (turn == Wait) return utc;
  const bool isHere = turn == DayHere;
  return TimeOnline::FromTimeStamp(isHere ? utc : TimeOnline::WallClock(utc), isHere).DayNumber();
}

int64_t FreeAgain::Now() const { return At(KnownTime()); }

// ---- Turns

bool FreeAgain::IsOpen() const {
  if (!TimeOnline::IsServerTimeReady()) return IsOpenByDeviceClock();
  NoteServerTime();
  const int64_t now = Now();
  if (Turns().Settle(now)) save.SetDataChanged();
  return now >= Turns().Next(now);
}

bool FreeAgain::IsOpenByDeviceClock() const {
  const TurnsTaken& turns = Turns();
  if (turns.taken.empty()) return true;
  const int64_t now = Now();
  return IsTimeSettled() && now >= turns.Next(now) && HasTurnsWithoutServer();
}

bool FreeAgain::HasTurnsWithoutServer() const {
  const size_t takenSinceKnownTime = Turns().CountAfter(At(save.serverTime));
  return takenSinceKnownTime < TurnsTaken::MOST_TURNS;
}

bool FreeAgain::NeedsServer() const { return !TimeOnline::IsServerTimeReady() && IsTimeSettled() && !HasTurnsWithoutServer(); }

void FreeAgain::TakeFor(int64_t length) const {
  TurnsTaken& turns = Turns();
  const int64_t knownTime = At(save.serverTime);
  const bool isFirstSinceKnownTime = turns.CountAfter(knownTime) == 0;
  if (TimeOnline::IsServerTimeReady()) save.serverTime = TimeOnline::Now();
  else if (isFirstSinceKnownTime) turns.since = knownTime;
  turns.Take(Now(), length);
  save.SetDataChanged();
}

void FreeAgain::RememberFor(int64_t taken, int64_t length) const {
  TurnsTaken& turns = Turns();
  if (!turns.taken.empty()) return;
  turns = {};
  turns.length = std::max<int64_t>(length, 1);
  turns.taken = {taken};
}

int64_t FreeAgain::NextTime() const {
  if (IsOpen()) return TimeOnline::Now();
  const TurnsTaken& turns = Turns();
  int64_t next = Now();
  const bool isFreeByClock = next >= turns.Next(next);
  if (isFreeByClock && !IsTimeSettled()) return TimeOnline::Now() + 1;  // The right time will be known soon.
  // The player has taken all turns that can be had without the server's time.
  if (isFreeByClock) next += turns.length;
  // At that time fewer turns may lie ahead, so the answer can be a later one. Ask until it stays.
  while (next < turns.Next(next)) next = turns.Next(next);

  const int64_t secondsAheadOfClock = KnownTime() - TimeOnline::Now();
  if (turn == Wait) return next - secondsAheadOfClock;
  const int64_t midnight = next * DateTime::SECONDS_PER_DAY;  // by the clocks of that time zone
  const bool isHere = turn == DayHere;
  const int64_t utc = isHere ? TimeOnline::ToTimeStamp(TimeOnline::FromTimeStamp(midnight)) : TimeOnline::UtcAt(midnight);
  return utc - secondsAheadOfClock;
}
