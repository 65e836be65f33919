// TokenFeed.h: decides when tokens come onto the balls of a running level. A token (ExtraProp) hangs on a ball, and does
// something good for the player when that ball bursts, as slowing down the chains.
#pragma once
#include "level/config/LevelConfig.h"

class BallController;
class RollixController;

class TokenFeed {
 public:
  explicit TokenFeed(RollixController& session) : session(session) {}
  TokenFeed(const TokenFeed&) = delete;  // Its routine needs this very object.
  // For a new level. `newKinds` are the tokens that may come in it, `newChance` is that of each time.
  void Begin(std::vector<ExtraPropInfo> newKinds, float newChance);
  bool IsEmpty() const { return kinds.empty(); }
  float Chance() const { return chance; }
  // Runs until the level is won or cleared. While the level stands still, it waits.
  Routine CRFeed();

 private:
  bool RollIfDue();
  void PutTokens(std::vector<BallController*> balls);
  float DistanceToNext() const;
  int TokensAtOnce() const;

  RollixController& session;
  std::vector<ExtraPropInfo> kinds;
  float chance = 1;
  int timesRolled = 0;  // how often tokens have come, or could have come
  float travelledAtRoll = 0;  // how far the first chain had come by then, as a part of its path
  double lastTime = 0;  // of the last token, in seconds of the Clock
};
