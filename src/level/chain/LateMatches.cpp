// LateMatches.cpp: looks for balls that have met without a shot, and asks whether they make a match.
#include "level/chain/LateMatches.h"

#include "level/chain/BallChain.h"

static bool IsInMatch(const BallChain& chain, BallController* ball) { return chain.GetMatchList(ball).size() >= BallChain::MATCH; }

BallController* LateMatches::TakeMeeting(const BallChain& chain) {
  for (size_t i = 0; i + 1 < chain.ballList.size(); i++) {
    BallController* ball = chain.ballList[i];
    if (!ball->hadGapBehind) continue;
    const BallController* behind = chain.ballList[i + 1];
    if (!chain.IsNear(ball, behind)) continue;
    // A meeting that is passed over here keeps its mark, so a later call can still take it.
    const bool isLookedAtElsewhere = ball->isSnapping() || behind->isSnapping() || ball->needCheckMatchWhenPushBack;
    if (isLookedAtElsewhere) continue;
    // The mark goes before the colors are compared, so a meeting without a match isn't looked at
    // again. If this call returns a ball, marks farther back stay for the next call.
    ball->hadGapBehind = false;
    if (BallChain::HaveSameColor(ball, behind) && IsInMatch(chain, ball) && chain.CanMatchOnPushBack(ball)) return ball;
  }
  return nullptr;
}

BallController* LateMatches::TakeShotAtStart(const BallChain& chain, const BallController* newest, int count) {
  if (newest == lastOut.Get()) return nullptr;
  lastOut = newest;
  const int last = newest->IndexOnPath;
  // With the newest ball at index 9 and a count of 3, balls 9, 8 and 7 are looked at. A count of 0
  // is taken as 1.
  const int first = std::max(0, last - std::max(count, 1) + 1);
  for (int i = last; i >= first; i--) {
    for (BallController* ball : chain.GetMatchList(chain.BallAt(i))) {
      const bool isWaitingShot = ball->gun && !ball->isSnapping();
      if (isWaitingShot && IsInMatch(chain, ball)) return ball;
    }
  }
  return nullptr;
}
