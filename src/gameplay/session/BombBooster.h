// BombBooster.h: how the player gets a bomb into the gun. Matches fill a counter, and a full one gives a bomb for nothing.
// Otherwise it is taken from the player's stock. This is a part of LevelBoosters, which has these functions, too.
#pragma once

class BombBooster {
 public:
  virtual ~BombBooster() = default;

  // ---- The counter
  bool isBombUnlocked = false;  // Before that, nothing fills the counter.
  float BombActivationCounter() const { return bombActivationCounter; }
  // While a bomb lies in the gun, both do nothing: the next one can't be earned before that is shot.
  void AddBombActivationCounter(float points);
  void SetBombActivationCounter(float points);

  // ---- The bomb
  bool IsBombEarned() const { return isBombEarned; }  // The one that was loaded last came from a full counter.
  void GiveBomb();  // A lesson puts a bomb into the player's gun.
  // The bomb of a miner's level was shot, so the miner takes its place again.
  void PutBombGunAway();

 protected:
  void BeginLevel(int level);  // an index
  void LoadBomb();
  virtual void PayForBomb() = 0;  // takes one from the player's stock

 private:
  void ReplaceMiner();
  float bombActivationCounter = 0;
  bool isBombEarned = false;
};
