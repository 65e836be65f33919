// RandomPowwerManager.cpp: the reserved powers.
#include "level/powers/RandomPowwerManager.h"

// Keeps two counts by power type; giving back a power that isn't reserved does nothing, and a
// count that reaches zero is removed.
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
