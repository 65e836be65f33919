// LevelClock.h: the time of levels that the clock ends. Here alone it is counted, and here it is said how a level ends when it is
// up; boards and bars only show it.
//
//   the level        lasts                    and then
//   a boss           `levelBossTime`          is lost, unless he is beaten
//   a miner          as its target says       is won
//   holding out      as its target says       is won
//   a match          `pvpTime`                is won by who alone has collected anything, else drawn
//
// It runs while the chains do. Once it is up nobody can begin anything; but what is at work by then, a shot in flight, a hammer in the
// air or dynamite that burns, is waited for and may win.
#pragma once
#include "framework/core/Singleton.h"

class LevelClock : public SingletonMono<LevelClock> {
  FIELDS(LevelClock)
  int pvpTime = 90;  // seconds

  void Begin();  // for the level that has just been loaded
  bool HasBegun() const { return left < length; }
  bool IsUp() const { return kind != eKind::None && left <= 0; }
  // So many seconds the level still lives. A match counts them in whole ones, and tells of each by OnPvpTimeChanged.
  float RemainLivingTime() const { return left; }
  int pvpTimeCountdown() const;

  void OnEnable() override;

 private:
  enum class eKind { None, Boss, Miner, Living, Match };
  void SetKind(eKind newKind, int seconds);
  void Stop() { SetKind(eKind::None, 0); }
  bool IsRunning() const;
  Routine CRTime();
  Routine CRPvpStick();
  void JudgeMatch() const;

  eKind kind = eKind::None;
  float length = 0, left = 0;
};
