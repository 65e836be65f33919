// DrillObject.h: a drill with a way of its own. Hammer and dynamite start it, and it takes every ball on its way, but no stones.
//
// Levels place it as an adornment (Prefabs/Level/Drill.xml): the way lies and turns with it. docs/levels.md tells how.
#pragma once
#include "gameplay/balls/TNTBombBall.h"

class LineRenderer;
class ParticleSystem;

class DrillObject : public Component {
  FIELDS(DrillObject)
  Ref<TNTBombTrigger> drill;
  Ref<Object> picture;             // of the drill
  Ref<LineRenderer> line;          // shows the way until it starts
  Ref<ParticleSystem> trailFx;
  Ref<Object> destroyFx;           // at the end of the way
  std::vector<Vec3> movePoints;    // the way, from where the object stands

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Face(Vec2 way);
  void OnProcessBooster(BoosterType skill, bool isBot);
  Routine CRRun(bool isBot);
  LevelStop fuse;
};
