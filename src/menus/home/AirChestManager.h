// AirChestManager.h: every few minutes a balloon (AirChestFlyMain) carries a chest across the home. If the player taps on it and
// watches a video (AirChestPopup), a power is free for five minutes. Remote settings switch the balloon on ("air_booster").
//
// This class knows when the balloon is due.
#pragma once
#include "framework/core/Singleton.h"

enum class ePrimitiveRewardType : int;

class AirChestManager : public ManualSingletonMono<AirChestManager> {
  FIELDS(AirChestManager)
  int NumShow = 0;  // flights in this run since the last opened chest

  // Is the balloon due?
  bool CanShowAirChest() const;
  // Starts the time until the first flight of this run. Does nothing before the player has reached the balloon's level, or
  // the second time.
  void BeginTimeLoop();
  // Starts the time until the next flight.
  void ResetTimeLoop();
  // The player has opened a chest.
  void NoteOpened();
  // The powers that a chest may hold: those that the player has unlocked.
  static std::vector<ePrimitiveRewardType> Powers();
  void Awake() override;

 private:
  bool IsReached() const;
  int64_t startTimeLoop = -1;  // by TimeOnline::Now; -1: not started
};
