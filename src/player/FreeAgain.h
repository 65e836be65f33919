// FreeAgain.h: when is something free again? Only this class answers that, for everything that
// comes back with the next day or after some hours.
//
//   if (!FreeAgain::SHOP_COINS.IsOpen()) return;
//   FreeAgain::SHOP_COINS.Take();     // together with the goods; then save both
//   timeBoard->SetTimeOnline(FreeAgain::SHOP_COINS.NextTime(), refresh);
//
// What the player takes in this way is called a turn. Each date gives one turn, even if the player
// flies west and meets the same date twice. Any clock may be wrong for a while, also the server's.
// So the last seven turns of each kind are remembered:
//
// - A turn that lies ahead of the time known now was taken too early, and uses up the next free one. A player who took three
//   turns too early waits for three turns longer.
// - A day whose turn was taken stays used, whatever the clock says later. So moving it back and forth brings nothing.
// - Right after the start the server's time is still on its way, and nothing is free until it arrives.
// - Without a network the device's clock decides, for at most seven turns of a kind. If that clock stands before the last
//   known time, time goes on from the known one.
#pragma once
#include <cstdint>
#include <string>

class FreeAgain {
 public:
  static const FreeAgain DAY,  // the wheel, the daily bonus and everything else that GameData counts by the day
      SHOP_COINS, SHOP_VIDEOS, GUN_CHEST, CLUB_GIFT, DAILY_OFFER, CHALLENGE, TIMED_BATTLE, VIDEO_GIFT;

  // Is a turn free now? This also notes the server's time, by which turns are judged while there is no network.
  bool IsOpen() const;
  // Takes the turn. The next one comes after `length`: days, or seconds for GUN_CHEST and DAILY_OFFER.
  void Take(int64_t length = 1) const;
  // When the next turn is free, in seconds of TimeOnline::Now. That is now, if one is free already.
  int64_t NextTime() const;

  // Older games kept the last turn elsewhere. It is taken over, unless a turn is known already.
  void Remember(int64_t taken, int64_t length = 1) const;
  static void ReadOldRecord(const std::string& lastDay);

  static bool IsTimeSettled();  // The server's time is known, or can't be had.
  static void RegisterSaveData();

 private:
  enum eTurn {
    DayHere,    // a day of the time zone in which the device is now
    DayAtHome,  // a day of the time zone in which the player is at home
    Wait,       // so many seconds
  };
  constexpr FreeAgain(const char* name, eTurn turn) : name(name), turn(turn) {}
  int64_t At(int64_t utc) const;  // the number of the day, or the second
  int64_t Now() const;

  const char* name;  // in saved games
  eTurn turn;
};
