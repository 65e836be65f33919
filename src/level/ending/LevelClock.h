// LevelClock.h: counts the time of levels that the clock ends, and decides how they end when the time is up. Boards and bars
// only show it.
//
//   the level        lasts                    and then
//   a boss           `levelBossTime`          is lost, unless the boss is beaten
//   a gold miner     as its target says       is won
//   holding out      as its target says       is won
//   a match          `pvpTime`                is won by the side that has collected more; if both have as much, it is a draw
//
// The clock runs while the chains move, or a clock booster holds them. When it is up, the player can begin nothing more. But what
// is at work by then may still win: a shot in flight, a hammer in the air, or dynamite that burns.
#pragma once
#include "framework/core/Singleton.h"

class LevelClock : public SingletonMono<LevelClock> {
  FIELDS(LevelClock)
  int pvpTime = 90;  // seconds

  void Begin();  // for the level that has just been loaded
  bool HasBegun() const { return left < length; }
  bool IsUp() const { return kind != eKind::None && left <= 0; }
  float RemainLivingTime() const { return left; }  // seconds
  int pvpTimeCountdown() const;  // the same in whole seconds. In a match OnPvpTimeChanged tells of each

  void OnEnable() override;

 private:
  enum class eKind { None, Boss, Miner, Living, Match };
  void SetKind(eKind newKind, int seconds);
  void Stop() { SetKind(eKind::None, 0); }
  bool IsRunning() const;
  Routine CRTime();
  Routine CREndLevel();
  Routine CRPvpStick();
  void JudgeMatch() const;

  eKind kind = eKind::None;
  float length = 0, left = 0;  // seconds
};
