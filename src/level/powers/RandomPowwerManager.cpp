// RandomPowwerManager.cpp: the reserved powers, and the amounts that testers set.
#include "level/powers/RandomPowwerManager.h"

#include "engine/files/Preferences.h"

FIELDS_OF(RandomPowwerManager, Optional(usePowers), Optional(streakPower))
METHODS_OF(RandomPowwerManager, UsePower, UnUsePower)

void RandomPowwerManager::UnUsePower(BoosterType type) {
  int* amount = usePowers.Find(type);
  if (!amount) return;
  (*amount)--;
  if (*amount <= 0) usePowers.Remove(type);
}

void RandomPowwerManager::ClearUsePower() {
  usePowers.Clear();
  streakPower.Clear();
}

int RandomPowwerManager::streakThunder() { return Preferences::GetInt("streakThunder"); }
void RandomPowwerManager::SetstreakThunder(int amount) { Preferences::SetInt("streakThunder", amount); }
int RandomPowwerManager::streakColorBrush() { return Preferences::GetInt("streakColorBrush"); }
void RandomPowwerManager::SetstreakColorBrush(int amount) { Preferences::SetInt("streakColorBrush", amount); }
int RandomPowwerManager::streakRocket() { return Preferences::GetInt("streakRocket"); }
void RandomPowwerManager::SetstreakRocket(int amount) { Preferences::SetInt("streakRocket", amount); }
