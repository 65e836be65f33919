// DrillObject.h: a drill that stands in some levels. When the player uses the hammer or dynamite, it runs along a line of
// its own and destroys every ball on it, except stones.
//
// Levels place it as an adornment (Prefabs/Level/Drill.xml), and its line moves and turns with it. docs/levels.md tells how.
#pragma once
#include "config/BoosterType.h"
#include "level/boosters/TNTBombTrigger.h"
#include "level/session/LevelStop.h"

class LineRenderer;
class ParticleSystem;

class DrillObject : public Component {
  FIELDS(DrillObject)
  Ref<TNTBombTrigger> drill;  // the part that moves and destroys balls
  Ref<Object> picture;  // of the drill
  Ref<LineRenderer> line;  // shows the line until the drill starts
  Ref<ParticleSystem> trailFx;
  Ref<Object> destroyFx;  // seen at the end of the line
  std::vector<Vec3> movePoints;  // the points of the line, as seen from this object

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Face(Vec2 direction);
  void OnProcessBooster(BoosterType booster, bool isBot);
  Routine CRRun(bool isBot);
  LevelStop fuse;  // held while the drill runs, as while dynamite burns
};
