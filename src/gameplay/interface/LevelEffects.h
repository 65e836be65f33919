// LevelEffects.h: effects of a level that change nothing in it: the gate shakes as the chain comes out, balls give way to a
// shot that joins them, the gun celebrates a win, and a lost chain runs into its hole. This class listens to the level's
// events; the level doesn't know it.
#pragma once
#include "engine/scene/Component.h"

class BaseGun;
class BallController;
class PathController;
class StartGateController;

class LevelEffects : public Component {
  FIELDS(LevelEffects)
  Ref<Object> insertFx;  // A ball joins the chain.
  Ref<Object> winFx, raysFx;  // confetti over the screen; rays behind the gun
  Ref<Object> swallowFx;  // The hole swallows a ball.
  Ref<Object> gateFx;  // The chain comes out of its gate.
  Ref<Object> rushGateFx, rushFx;  // Waiting balls are about to rush in; the dust that they raise.
  // These are created before play begins, so that the first match doesn't cost a slow frame.
  std::vector<Ref<Object>> frequentFx;
  Map<std::string, Ref<Object>> scenery;  // what moves in a background, by the name of the background's picture
  // A lost chain runs into its hole, faster and faster.
  float rushStart = 2;  // its speed at first, in units a second
  float rushGain = 30;  // how much faster it becomes in a second. A long chain gains more, to be gone in time.
  float rushTime = 1.1f;  // the latest time at which the whole chain is gone, in seconds. The popups wait for it.

  void OnEnable() override;
  void Update() override;
  void LateUpdate() override;

 private:
  // A ball of a lost chain, with the place that it returns to if the player buys a chance to go on.
  struct LostBall {
    Ref<PathController> path;
    Ref<BallController> ball;
    int life;  // BallController::life. It tells whether the holder still carries this ball.
    float distance;
    float turn = 0;  // its place in the chain: from 0 for the first ball to nearly 1 for the last
  };

  // ---- The chain comes out
  void OnLevelLoaded();
  void ShowScenery();
  void ShowStart();
  void ShakeGate(const StartGateController* gate);
  // ---- Waiting balls rush in
  void OnRushDue(PathController* path);
  void OnRushIn(PathController* path) { StartRoutine(CRRush(path)); }
  Routine CRRush(Ref<PathController> path);
  void RaiseDust(const PathController& path);
  // ---- Balls touch
  void OnInserted(BallController* ball);
  void OnMeet(BallController* ball);
  // ---- Won
  void OnPreWin();
  void Celebrate(BaseGun* gun);
  // ---- Lost
  void OnPreLose();
  void NoteLostBalls(PathController* path);
  Routine CRLost();
  float GainFor(const PathController* path) const;
  bool Rush(PathController* path, float step);
  void SwallowBall(PathController* path);
  // ---- The level goes on after all
  void PullOut();
  void ShowPulledOut();
  void ShowPulledOut(const LostBall& lostBall);
  void OnClearLevel();

  std::vector<LostBall> lost;  // of the chains that run into their holes
  std::vector<LostBall> pulledOut;  // These are at their places again, and are seen to come there.
  float sincePulled = 0, sinceSwallow = 0;  // seconds
  Ref<Object> shownScenery;
  bool hasStarted = true;  // The chain has come out.
};

// BallTint: gives particles the color of the ball that they hang on.
class BallTint : public Component {
  FIELDS(BallTint)
  float alpha = 1;
  void OnEnable() override;
};
