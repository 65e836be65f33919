// LostChains.h: chains that have reached their holes run into them, faster and faster. If the player buys a chance to go on,
// they are seen to come out again. The balls are only moved, never destroyed.
#pragma once
#include "engine/scene/Component.h"

class BallController;
class PathController;

class LostChains : public Component {
  FIELDS(LostChains)
  Ref<Object> swallowFx;  // The hole swallows a ball.
  float rushStart = 2;  // a chain's speed at first, in units a second
  float rushGain = 30;  // how much faster it becomes in a second. A long chain gains more, to be gone in time.
  float rushTime = 1.1f;  // the latest time at which the whole chain is gone, in seconds. The popups wait for it.

  Routine CRRushIn();  // to be started when a level is lost
  void LateUpdate() override;  // So the chains are whole again before they move for the first time.
  void Forget();  // The level goes, with its balls.

 private:
  // A ball with the place to which it may return.
  struct LostBall {
    Ref<PathController> path;
    Ref<BallController> ball;
    int life;  // BallController::life. It tells whether the holder still carries this ball.
    float distance;
    float turn = 0;  // its place in the chain: from 0 for the first ball to nearly 1 for the last
    bool IsStillThere() const;
  };
  struct RushingChain {
    Ref<PathController> path;
    float gain;
  };

  RushingChain Note(PathController* path);
  bool Rush(PathController* path, float step);
  void SwallowBall(PathController* path);
  void PullOut();
  void ShowPulledOut();
  void ShowPulledOut(const LostBall& lostBall);

  std::vector<LostBall> lost;  // of the chains that run into their holes
  std::vector<LostBall> pulledOut;  // These are at their places again, and are seen to come there.
  float sincePulled = 0, sinceSwallow = 0;  // seconds
};
