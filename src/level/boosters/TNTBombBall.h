// TNTBombBall.h: the dynamite booster. A fuse lies along the second half of a path, with small charges on it. When the
// player lights it, a flame runs from the hole back to the middle of the path and destroys all balls on its way, except
// stones.
//
//   TNTBombBall         the fuse of one path, and the bundle of dynamite that stands at the hole
//   TNTBombTrigger      the flame: see TNTBombTrigger.h
//   TNTBombBallActive   a charge
//
// PathLayers creates a fuse on each path when the player chooses the booster. DynamiteBooster raises OnProcessBooster
// when the player lights it.
#pragma once
#include "config/BoosterType.h"
#include "engine/scene/Component.h"
#include "level/session/LevelStop.h"

class LineRenderer;
class PathController;
class Skeleton;
class TNTBombBall;
class TNTBombTrigger;

class TNTBombBallActive : public Component {
  FIELDS(TNTBombBallActive)
  Ref<Object> explosiveFx;
  float remainingFuse = 0;  // the part that still has to burn when the flame comes here: from 1 to 0
  Ref<TNTBombBall> fuse;    // on which the charge lies
  void DestroyBall();       // The charge explodes.
};

class TNTBombBall : public Component {
  FIELDS(TNTBombBall)
  Ref<TNTBombTrigger> trigger;
  Ref<TNTBombBallActive> charge;  // a template
  Ref<Skeleton> figure;           // the bundle at the hole, seen until the fuse has burned down
  Ref<LineRenderer> linePrefab;   // a template for the line of the fuse
  float moveSpeed = 10;           // of the flame, in units a second
  bool isBot = false;             // In a match: the computer's fuse.

  // Lays a fuse on a path and enters it in the path's `tntList`.
  static void CreateDrillLine(PathController* path);
  // The player has cancelled the booster: takes the player's fuse away again, but leaves the computer's.
  static void RemovePlayersFirst(PathController* path);

  void Setup(PathController* pathController);
  void RemoveCharge(TNTBombBallActive* exploded);
  void OnEnable() override;
  void OnDisable() override;

 private:
  void LayFuse(float length);
  void StartLine();
  void FadeEndsOfLastLine();
  void LayCharges(float start, float length);
  void OnProcessBooster(BoosterType booster, bool isByBot);
  Routine CRProcessBooster();
  void ClearLines();

  Ref<PathController> path;
  std::vector<Ref<LineRenderer>> lines;  // from the hole on, one for each curve, since portals interrupt the fuse
  std::vector<Ref<TNTBombBallActive>> charges;  // those that haven't exploded
  LevelStop clockStop;  // The level's time stands still from the choice of the booster until all has burned.
  LevelStop burning;    // from its light on
};
