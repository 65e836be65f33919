// BackMoves.h: the two ways in which some balls of a chain go back along their path. Each move knows the balls that take
// part in it, and how fast they go. ChainGaps decides when a move begins, and for which balls.
//
//   PushBackMove   A gap closes: the group in front of it is pulled back until it meets the group behind it.
//   SnapBackMove   Two groups have met: one of them bounces back a little, and returns.
//
// A ball that takes part says so in its `IsPushBack` or `IsSnapBack`. Its `targetDistance` is the place where it should be;
// the path rolls it there.
#pragma once
#include "engine/tweens/Tween.h"
#include "level/chain/ChainPlace.h"

class BallController;

// BackMove: what both have in common.
class BackMove {
 public:
  // From now on the ball takes part. The second time does nothing.
  void Add(BallController* ball);
  float Speed() const { return speed; }

 protected:
  ~BackMove() = default;
  // The ball's note that it takes part in this move.
  virtual bool& MarkOn(ChainPlace& ball) const = 0;
  void ForgetBalls();

  std::vector<Ref<BallController>> balls;
  float speed = 1;
  Tween acceleration;  // changes `speed`
};

class PushBackMove : public BackMove {
 public:
  // ---- Tuning
  float startSpeed = 0.1f, endSpeed = 2;
  float accelerationSeconds = 0.666667f;  // from the first speed to the second
  Curve movingGroupCurve;                 // how the speed grows if the group behind the gap rolls forward meanwhile
  Curve stoppingGroupCurve;               // and if it stands

  // Lets the balls that are added start slowly. `path` is the owner of this move.
  void Accelerate(const Component& path, const Curve& curve);
  // The group behind the gap has rolled on by `distance`, so the groups will meet farther along the path.
  void ShiftMeetingPlace(float distance);
  void End();
  bool IsRunning() const { return !balls.empty(); }

 private:
  bool& MarkOn(ChainPlace& ball) const override { return ball.IsPushBack; }
};

class SnapBackMove : public BackMove {
 public:
  // ---- Tuning. Times are in seconds
  float delay = 0.1666666f;  // before the way back
  float startSpeed = 3.5f;   // of the way back, on which the balls slow down until they stand
  float backSeconds = 0.25f;
  eEase backEase = eEase::OutQuart;
  float returnSeconds = 0.25f;
  eEase returnEase = eEase::OutQuad;

  // Lets the balls that are added go back. `path` is the owner of this move.
  void Begin(const Component& path);
  // To be called in each frame. `chainSpeed` is in units a second.
  void ShiftBalls(float chainSpeed);
  // To be called in each frame, after the balls have moved: those that have come to a stand return.
  void ReturnWhenDue(const Component& path);
  void End();
  bool IsGoingBack() const { return phase == ePhase::GoingBack; }  // False again while the balls return.

 private:
  bool& MarkOn(ChainPlace& ball) const override { return ball.IsSnapBack; }

  enum class ePhase { Resting, GoingBack, Returning };
  ePhase phase = ePhase::Resting;
  float secondsGoingBack = 0;
};
