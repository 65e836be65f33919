// PlayerLuckySpin.h: when the player has a free lucky spin. Here the lucky spin is called "casino", as in saved games. It is a part
// of GameData.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "player/PlayerLevels.h"

struct LuckySpinRecord {
  std::string NextCasinoTime;  // when a spin is free again, as UTC
  int RotateLuckySpinCount = 0;  // today
  bool CanClaimX3LuckySpin = true;
};

class PlayerLuckySpin : RecordPart {
 public:
  PlayerLuckySpin(LuckySpinRecord& record, const LevelRecord& levels, ISaveData& whole)
      : RecordPart(whole), record(record), levels(levels) {}

  static inline constinit Event<> OnUseCasino;
  bool IsUnlockCasino() const;
  bool CanUseCasino() const;  // Is a spin free now?
  DateTime NextCasinoTime() const { return nextCasinoTime; }  // as UTC; see UseFreeCasino
  void SetNextCasinoTime(DateTime time) { nextCasinoTime = time; }
  // Counts a spin, and notes that the next free one comes so many seconds after midnight (UTC). That time changes nothing: the
  // player has one free spin a day, and the next day brings the next one.
  void UseFreeCasino(int cooldownTime);
  [[nodiscard]] bool TakeTripleSpin();  // True once a day: the player may triple a prize.

 protected:
  void ReadNextCasinoTime();  // from the record, after it was loaded
  void BeginCasinoDay();  // A spin is free, and none was used today.

 private:
  void FreeCasinoFrom(DateTime utc);
  LuckySpinRecord& record;
  const LevelRecord& levels;
  DateTime nextCasinoTime;
};
