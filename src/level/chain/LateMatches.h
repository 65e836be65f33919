// LateMatches.h: finds matches that no shot completes by coming to its place: balls of one color have met in another way.
// Each such meeting is taken, that is looked at, only once.
#pragma once
#include "engine/core/Ref.h"

class BallChain;
class BallController;

class LateMatches {
 public:
  // Two groups have met without a pull. That happens when a second gap is open while the first one closes, or when the chain
  // is faster than the group that is pulled back. Returns the last ball of the front group if the two make a match,
  // otherwise null.
  BallController* TakeMeeting(const BallChain& chain);
  // `count` balls have come out of the start, `newest` as the last one. Each may be the third ball for a shot that has
  // waited there. Returns that shot, or null.
  BallController* TakeShotAtStart(const BallChain& chain, const BallController* newest, int count);

 private:
  Ref<BallController> lastOut;  // the last ball that has come out of the start
};
