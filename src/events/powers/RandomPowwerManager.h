// RandomPowwerManager.h: the powers with which the next level begins: chosen before it, free for a while, or won by a streak.
// They are counted here alone, and only while the game runs.
#pragma once
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/BoosterType.h"

class RandomPowwerManager : public SingletonMono<RandomPowwerManager> {
  FIELDS(RandomPowwerManager)
  // One was chosen before its tutorial had been seen.
  static inline bool IsUserPowerFromTutorial = false;
  static inline BoosterType TutorialPowerType = BoosterType::None;

  void UsePower(BoosterType type) { usePowers[type]++; }
  void UnUsePower(BoosterType type);
  int GetUseBoosterNumber(BoosterType type) const { return std::max(usePowers.Get(type), 0); }
  // How many of those come from the streak.
  void AddStreakPowerAmount(BoosterType type, int amount) { streakPower[type] += amount; }
  int GetStreakPowerAmount(BoosterType type) const { return std::max(streakPower.Get(type), 0); }
  void ClearUsePower();

  // Developers set these.
  static int streakThunder();
  static void SetstreakThunder(int amount);
  static int streakColorBrush();
  static void SetstreakColorBrush(int amount);
  static int streakRocket();
  static void SetstreakRocket(int amount);

 private:
  Map<BoosterType, int> usePowers, streakPower;
};
