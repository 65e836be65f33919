// HomeChest.h: one of the two chests at home. One fills with won levels, the other with stars.
//
//   const HomeChest chest(eHomeChest::Levels);
//   if (chest.IsFull()) chest.Open();
#pragma once
#include "config/rewards/GivenRewards.h"

struct ChestDataSave;

enum class eHomeChest { Levels, Stars };

class HomeChest {
 public:
  explicit HomeChest(eHomeChest kind) : isLevelChest(kind == eHomeChest::Levels) {}

  const ChestDataSave& Record() const;  // what was counted for it, from its start to its end
  float PartOf(int value) const;  // how full it is when so much was counted, from 0 to 1
  float CurrentPercent() const;  // the same for what is counted now
  bool IsFull() const;  // It can be opened.
  // After the last level of the game no chest can be filled any more.
  bool CanBeFilled() const;

  // Gives the player what is in it, tells the player's team, and begins to fill the next chest.
  GivenRewards Open() const;

 private:
  bool isLevelChest;
};
