// LevelEffects.h: what is seen of the events of a level: the gate shakes as the chain comes out, balls give way to a shot
// that joins them, the gun celebrates a win, and a lost chain runs into its hole (LostChains.h). The level doesn't know this
// class.
#pragma once
#include "engine/scene/Component.h"
#include "levelscreens/effects/LostChains.h"

class BaseGun;
class BallController;
class PathController;
class StartGateController;

class LevelEffects : public Component {
  FIELDS(LevelEffects)
  Ref<Object> insertFx;  // A ball joins the chain.
  Ref<Object> winFx, raysFx;  // confetti over the screen; rays behind the gun
  Ref<Object> gateFx;  // The chain comes out of its gate.
  Ref<Object> rushGateFx, rushFx;  // Waiting balls are about to rush in; the dust that they raise.
  // These are created before play begins, so that the first match doesn't cost a slow frame.
  std::vector<Ref<Object>> frequentFx;
  Map<std::string, Ref<Object>> scenery;  // what moves in a background, by the name of the background's picture
  Ref<LostChains> lostChains;  // a component of this same object

  void OnEnable() override;
  void Update() override;

 private:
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
  Routine CRCelebrateWin();
  void Celebrate(BaseGun* gun);
  // ---- Lost
  void OnPreLose();
  void OnClearLevel();

  Ref<Object> shownScenery;
  bool hasStarted = true;  // The chain has come out.
};

// BallTint: gives particles the color of the ball that they hang on.
class BallTint : public Component {
  FIELDS(BallTint)
  float alpha = 1;
  void OnEnable() override;
};
