// BombBooster.h: how the player gets a bomb into the gun. Matches fill a counter, and a full one gives a bomb for nothing.
// Otherwise the bomb is taken from the player's stock.
#pragma once
#include "level/boosters/LevelBooster.h"

class BombBooster : public LevelBooster {
 public:
  using LevelBooster::LevelBooster;
  void BeginLevel(int level);  // an index

  // ---- The counter
  bool isBombUnlocked = false;  // Before that, nothing fills the counter.
  float BombActivationCounter() const { return bombActivationCounter; }
  // While a bomb lies in the gun, both do nothing: the next one can't be earned before that is shot.
  void AddBombActivationCounter(float points);
  void SetBombActivationCounter(float points);

  // ---- The bomb
  bool IsFree() const override;
  void Begin() override;  // loads it
  bool IsBombEarned() const { return isBombEarned; }  // The one that was loaded last came from a full counter.
  void GiveBomb();  // A lesson puts a bomb into the player's gun.
  // The bomb of a miner's level was shot, so the miner takes its place again.
  void PutBombGunAway();

 private:
  void ReplaceMiner();
  float bombActivationCounter = 0;
  bool isBombEarned = false;
};
