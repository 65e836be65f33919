// FreeAgain.h: when is something free again? The one owner of that, for all that comes back with the next day or after some hours.
//
//   if (!FreeAgain::SHOP_COINS.IsOpen()) return;
//   FreeAgain::SHOP_COINS.Take();     // with the goods; then save both
//   timeBoard->SetTimeOnline(FreeAgain::SHOP_COINS.NextTime(), refresh);
//
// A turn counts if it is later than the last one that counted: each date has one, also for who flies west. Right after the start the
// server's time is still on its way, and nothing opens. Without a network the device's clock decides, for seven turns of a kind at
// most; where it stands before the last known time, it goes on from that.
//
// Any clock may have been wrong, the server's too where it is that of the player's own machine. So the last seven turns are remembered.
// What lies ahead of the time that is known now was taken too early: each uses up the next free turn. And a day whose turn was taken
// stays used, whatever the clock says meanwhile. Who took three too early waits three longer, an evening ahead costs one day, an
// evening behind none, and going back and forth brings nothing.
#pragma once
#include <cstdint>
#include <string>

class FreeAgain {
 public:
  static const FreeAgain DAY,  // the wheel, the daily bonus and all else that GameData counts by the day
      SHOP_COINS, SHOP_VIDEOS, GUN_CHEST, CLUB_GIFT, DAILY_OFFER, CHALLENGE, TIMED_BATTLE, VIDEO_GIFT;

  bool IsOpen() const;
  void Take(int64_t length = 1) const;  // so many days, or seconds
  int64_t NextTime() const;  // of the next turn, on the online clock

  // For older games, which kept it elsewhere: the day or second of the last turn.
  void Remember(int64_t taken, int64_t length = 1) const;
  static void ReadOldRecord(const std::string& lastDay);

  static bool IsTimeSettled();  // the server's time is known, or can't be had
  static void RegisterSaveData();

 private:
  enum eTurn { DayHere, DayAtHome, Wait };  // a day of the zone in which the device is now, one of his home; or so many seconds
  constexpr FreeAgain(const char* name, eTurn turn) : name(name), turn(turn) {}
  int64_t At(int64_t utc) const;
  int64_t Now() const;

  const char* name;  // in saved games
  eTurn turn;
};
