// RandomPowwerManager.h: notes the powers with which the next level begins. The player chooses some from the stock; others
// are free, for a win streak.
//
// Here powers of the stock are only reserved. The player pays for each of them when it reaches its chain (StreakStartLevel),
// so a level that is left before that costs nothing.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"

class RandomPowwerManager : public SingletonMono<RandomPowwerManager> {
  FIELDS(RandomPowwerManager)
  // The player has chosen a power in the lesson about it. Nothing reads the first of these two.
  static inline bool IsUserPowerFromTutorial = false;
  static inline BoosterType TutorialPowerType = BoosterType::None;

  // ---- From the stock
  void UsePower(BoosterType type) { usePowers[type]++; }  // reserves one more
  void UnUsePower(BoosterType type);
  int GetUseBoosterNumber(BoosterType type) const { return std::max(usePowers.Get(type), 0); }
  // ---- For a streak
  void AddStreakPowerAmount(BoosterType type, int amount) { streakPower[type] += amount; }
  int GetStreakPowerAmount(BoosterType type) const { return std::max(streakPower.Get(type), 0); }

  void ClearUsePower();  // forgets all powers of both kinds

 private:
  Map<BoosterType, int> usePowers, streakPower;
};
