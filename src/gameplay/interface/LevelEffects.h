// LevelEffects.h: what a level shows without being told by its rules: a chain that takes in a ball, the joy of a win, the
// chain that is lost. It only listens.
#pragma once
#include "engine/scene/Component.h"

class BallController;
class PathController;
class StartGateController;

class LevelEffects : public Component {
  FIELDS(LevelEffects)
  Ref<Object> insertFx;            // where a ball enters the chain
  Ref<Object> winFx, raysFx;       // confetti over the screen; rays behind the gun
  Ref<Object> swallowFx;           // at the hole
  Ref<Object> gateFx;              // when the chain comes out
  Ref<Object> rushGateFx, rushFx;  // before waiting balls rush in; dust that they raise
  std::vector<Ref<Object>> frequentFx;    // made ahead, so that the first match costs no time
  Map<std::string, Ref<Object>> scenery;  // what moves in a background, by the name of its picture
  float rushStart = 2, rushGain = 30;  // of a lost chain: units a second, and what it gains each second; a long one gains more
  float rushTime = 1.1f;           // seconds at most, until all of it is gone; the popups wait for it

  void OnEnable() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void OnLevelLoaded();
  void ShowStart();
  void ShakeGate(const StartGateController* gate);
  void OnRushDue(PathController* path);
  void OnRushIn(PathController* path) { StartRoutine(CRRush(path)); }
  Routine CRRush(Ref<PathController> path);
  void OnInserted(BallController* ball);
  void OnMeet(BallController* ball);
  void OnPreWin();
  void Celebrate(class BaseGun* gun);
  void OnPreLose();
  void OnClearLevel();
  Routine CRLost();
  bool Rush(PathController* path, float step);  // false when all of it is gone
  float GainFor(const PathController* path) const;
  void PullOut();
  void ShowPulledOut();

  struct LostBall {
    Ref<PathController> path;
    Ref<BallController> ball;
    int life;                      // a power may take it, and its holder come back as a shot
    float distance;                // where it was
    float turn = 0;                // from the head of its chain, 0, to its last one
  };
  std::vector<LostBall> lost;      // of the chains that run into their holes
  std::vector<LostBall> pulledOut;  // their places are known to the level at once, and are shown a little later
  float sincePulled = 0;
  float sinceSwallow = 0;
  Ref<Object> shownScenery;
  bool hasStarted = true;          // the chain has come out
};

// BallTint: gives particles the colour of the ball that they hang on.
class BallTint : public Component {
  FIELDS(BallTint)
  float alpha = 1;
  void OnEnable() override;
};
