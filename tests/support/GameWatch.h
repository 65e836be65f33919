// GameWatch.h: watches a level while it is played, and measures how it went.
//
//   GameWatch watch;
//   while (…) watch.Look(canShoot);   // In each frame.
//   watch.Fill(result);
#pragma once
#include <vector>

struct LevelResult;

class GameWatch {
 public:
  void Look(bool canShoot);
  void Fill(LevelResult& result) const;  // All that this class measures, but nothing else of the result.

 private:
  void LookAtBosses();
  void LookAtGun();
  size_t LookAtChains();  // Returns how many balls are on all paths.

  std::vector<float> reaches;  // How far chains came in each second of play, as parts of their paths.
  float gleaning = 0;
  float walledOff = 0, lastOpen = 0;    // lastOpen: when a shot could last hit a boss.
  int moments = 0, uselessMoments = 0;  // How often LookAtGun looked, and how often neither ball was of any use.
  float nextLookAtBosses = 0, nextLookAtGun = 0;
};
