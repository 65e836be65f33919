// RandomPowwerManager.h: the powers with which the next level begins. Those of the stock are only reserved here, and paid for
// as they reach the chain: a level that is left before costs nothing. Those of a streak are kept apart, and free.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"

class RandomPowwerManager : public SingletonMono<RandomPowwerManager> {
  FIELDS(RandomPowwerManager)
  // One was chosen before its tutorial had been seen. Nobody asks for the first of these.
  static inline bool IsUserPowerFromTutorial = false;
  static inline BoosterType TutorialPowerType = BoosterType::None;

  // One of the stock.
  void UsePower(BoosterType type) { usePowers[type]++; }
  void UnUsePower(BoosterType type);
  int GetUseBoosterNumber(BoosterType type) const { return std::max(usePowers.Get(type), 0); }
  // Of the streak, besides.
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
