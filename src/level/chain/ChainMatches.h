// ChainMatches.h: which balls of a chain burst, and what that does to the balls beside them.
//
// A match is looked for when a shot is in its place (ShotLanding.h), when a gap has closed, and when balls of one color have
// met in another way (LateMatches.h).
#pragma once
#include "level/balls/BallColors.h"
#include "level/chain/GapShot.h"
#include "level/chain/LateMatches.h"

class PathController;

class ChainMatches {
 public:
  explicit ChainMatches(PathController& path) : path(path) {}

  GapShot gapShot;  // the gap that the last shot has flown through

  void ForgetLevel();

  // Bursts the run around the ball if it is long enough, and says whether it was.
  enum class eCause {
    Shot,
    Meeting,  // Two groups have met. The ball is the last one of the group in front.
  };
  // `spared`: a neighbor that the ball has struck already, so the match doesn't strike it again.
  bool CheckMatch(BallController* ball, eCause cause, const BallController* spared = nullptr);
  // A coin bursts with all coins that touch it in a row.
  void DestroyCoinsWith(BallController* coin, bool isBot);

  // ---- To be called in each frame
  // For the last ball of a group that is pulled back: it may have met the group behind it.
  void CheckMatchOnPushBack(BallController* ball);
  // `count` balls have come out of the start, `newest` as the last one; null if no ball is in sight.
  void CheckLateMatches(const BallController* newest, int count);

 private:
  // A run that bursts, as it was before.
  struct Match {
    int length = 0;
    int chained = 0;  // balls that only lose a link of their chain
    bool hasFairy = false;
    int shotsInRow = 0;  // how many have made a match
    Vec3 middle;
  };
  static Match Look(const std::vector<BallController*>& run, const BallController* origin);
  void PlaySound(const Match& match) const;
  void CountCombo(const Match& match, bool isBot);
  void Burst(const std::vector<BallController*>& run, BallController* origin, const BallController* spared);
  void CheckInteractNearBall(BallController* ball, BallStyle color, const BallController* spared);
  void MatchAfterMeeting(BallController* ball);
  void BounceAfterMeeting(const BallController* ball);

  PathController& path;
  LateMatches lateMatches;
};
