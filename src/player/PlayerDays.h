// PlayerDays.h: how many days and sessions the player has played, and the player's habits, by which offers are chosen. It is a
// part of GameData, whose CheckDay begins a new day.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "player/RecordPart.h"

struct DayRecord {
  int DayPlayed = -1;                    // the first day is 0
  int DayPlayInYear = -1;                // for games from before 26 December 2026 on the player's other devices
  int UserSession = -1;                  // the first one is 0
  int64_t firstOpenDay = 0;              // when the game was first opened, as a file time
  int64_t lastCloseDay = 0;              // meant for the time when the game was last left. Nothing sets it.
  std::vector<int> sessionTime;          // meant for the lengths of sessions, in seconds. Nothing adds to it.
  std::vector<float> totalIAPDaily;      // what was paid on each day
  std::vector<int> totalPlayTimeDaily;   // how long the game was played on each day, in seconds
};

class PlayerDays : RecordPart {
 public:
  PlayerDays(DayRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  static inline constinit Event<int> OnUserSessionChanged, OnDayPlayedChanged;
  static std::string Today();  // "2026-05-31", in the device's time zone, by the server's clock once that is known
  // These two are saved together with the next other change.
  void SetDayPlayed(int day);
  void SetUserSession(int session);
  // In local time.
  DateTime FirstOpenTime() const;
  void SetFirstOpenTime(DateTime time);
  DateTime LastCloseTime() const;  // Nothing sets this time, so reports of logins name the present one.
  void SetLastCloseTime(DateTime time);

  // ---- Habits
  static constexpr int MONTH = 30;  // days
  int TotalDayPlayed();             // days since FirstOpenTime, with that day
  int GetPayIapLastMonth() const;   // in cents
  float PayIapPerDay();
  int PayIapPerMonth();                     // in cents
  int GetAveragePlayTimeLastMonth() const;  // minutes a day
  int GetAverageSessionNumDaily();
  int GetAverageTimeSession() const;  // in minutes; 0, since nothing notes the lengths of sessions

 protected:
  void NoteFirstDay();  // Does nothing after the first time, and as long as the clock may be wrong.
  void NoteEndOfDay();  // Adds what the player has played and paid on the day that ends.

 private:
  DayRecord& record;
};
