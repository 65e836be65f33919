// TNTBombBall.h: the dynamite booster: a fuse along the last half of a path, with charges on it. Once it is lit, a flame runs
// from the hole to the middle and takes every ball on its way, but no stones.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Tween.h"
#include "gameplay/session/LevelStop.h"

class BallController;
class LineRenderer;
class PathController;
class Skeleton;

// TNTBombTrigger: runs along a line and takes what it touches, each thing once, as a bomb would.
class TNTBombTrigger : public Component {
  FIELDS(TNTBombTrigger)
  float radius = 0.3f;

  Tween Run(std::vector<Vec3> points, float speed, bool isBot);
  void OnDisable() override;

 private:
  void Touch(bool isBot);
  std::vector<Ref<BallController>> touched;
};

// TNTBombBallActive: a charge on the fuse.
class TNTBombBallActive : public Component {
  FIELDS(TNTBombBallActive)
  Ref<Object> explosiveFx;
  float left = 0;  // of the fuse, when it goes off: 1 to 0
  void DestroyBall();
};

class TNTBombBall : public Component {
  FIELDS(TNTBombBall)
  Ref<TNTBombTrigger> trigger;
  Ref<TNTBombBallActive> charge;    // a template
  Ref<Skeleton> figure;             // stands at the hole until the fuse is lit
  Ref<LineRenderer> linePrefab;     // of the fuse, in one piece for each curve of the path
  float moveSpeed = 10;             // of the flame
  bool isBot = false;

  // Lays a fuse on a path; nothing when there is no template for it.
  static void CreateDrillLine(PathController* path);
  // A cancelled booster takes the player's first fuse back.
  static void RemovePlayersFirst(PathController* path);

  void Setup(PathController* pathController);
  void OnEnable() override;
  void OnDisable() override;

 private:
  void SetLineAndLight(float length);
  void StartLine();
  void FadeEnds();
  void SpawnLights(float start, float length);
  void OnProcessBooster(BoosterType skill, bool bySide);
  Routine CRProcessBooster();
  void ClearLines();

  Ref<PathController> path;
  std::vector<Ref<LineRenderer>> lines;
  std::vector<Ref<Object>> charges;
  LevelStop clock, burning;
};
