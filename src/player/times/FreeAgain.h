// FreeAgain.h: when is something free again? Only this class answers that, for everything that
// comes back with the next day or after some hours.
//
//   if (!FreeAgain::SHOP_COINS.IsOpen()) return;
//   FreeAgain::SHOP_COINS.Take();     // together with the goods; then save both
//   timeBoard->SetTimeOnline(FreeAgain::SHOP_COINS.NextTime(), refresh);
//
// What the player takes in this way is called a turn. Each date gives one turn, even if the player
// flies west and meets the same date twice. Any clock may be wrong for a while, also the server's.
// So the last 28 turns of each kind are remembered:
//
// - A turn that lies ahead of the time known now was taken too early, and uses up the next free one. A player who took three
//   turns too early waits for three turns longer: see TurnsTaken.h.
// - A day whose turn was taken stays used, whatever the clock says later. So moving it back and forth brings nothing.
// - Right after the start the server's time is still on its way. Until it arrives, only the very first turn of a kind is free.
// - Without the server's time the device's clock decides, for at most 28 turns of a kind: then only the server can free the next
//   one (NeedsServer). If that clock stands before the last known time, time goes on from the known one.
#pragma once
#include <cstdint>
#include <string>

class FreeAfterWait;
struct TurnsTaken;

class FreeAgain {
 public:
  // Once a day:
  static const FreeAgain DAY,  // the wheel, the daily bonus and everything else that GameData counts by the day
      SHOP_COINS, SHOP_VIDEOS, CLUB_GIFT, CHALLENGE, TIMED_BATTLE, VIDEO_GIFT;
  // Some time after the last one:
  static const FreeAfterWait GUN_CHEST, DAILY_OFFER;

  // Is a turn free now? This also notes the server's time, by which turns are judged while there is no network.
  bool IsOpen() const;
  void Take() const { TakeFor(1); }
  // When the next turn is free, in seconds of TimeOnline::Now. That is now, if one is free already. If only the server can tell,
  // it is a guess that nobody should see.
  int64_t NextTime() const;
  // True if the player has taken all turns that can be had without the server's time.
  bool NeedsServer() const;
  // A game from before 29 December 2026 noted this day elsewhere. It is taken over, unless a turn is known already.
  void Remember(int64_t day) const { RememberFor(day, 1); }

  static void ReadOldRecord(const std::string& lastDay);  // takes over preferences from before 26 December 2026
  static bool IsTimeSettled();                            // The server's time is known, or can't be had.
  static void RegisterSaveData();

 protected:
  enum eTurn {
    DayHere,    // a day of the time zone in which the device is now
    DayAtHome,  // a day of the time zone in which the player is at home
    Wait,       // so many seconds
  };
  constexpr FreeAgain(const char* name, eTurn turn) : name(name), turn(turn) {}
  // In the units of the turn: days, or seconds.
  void TakeFor(int64_t length) const;
  void RememberFor(int64_t taken, int64_t length) const;

 private:
  TurnsTaken& Turns() const;
  int64_t At(int64_t utc) const;  // the number of the day, or the second
  int64_t Now() const;
  static bool HasAnyTurns();
  bool IsOpenByDeviceClock() const;
  bool HasTurnsWithoutServer() const;

  const char* name;  // in saved games
  eTurn turn;
};

// What comes back after some time. Whoever takes a turn says how long the player waits for the next one.
class FreeAfterWait : public FreeAgain {
 public:
  constexpr explicit FreeAfterWait(const char* name) : FreeAgain(name, Wait) {}
  void Take(int64_t seconds) const { TakeFor(seconds); }
  void Remember(int64_t taken, int64_t seconds) const { RememberFor(taken, seconds); }
};
