// PathDecorations.h: the light that runs along a path before a level begins, and the dots on its last part.
#pragma once
#include "engine/scene/Component.h"

class EndGate;
class ParticleSystem;
class PathController;

// LineTrail: a light that shows the player where the chain will go. The level goes on when the light has reached the hole.
class LineTrail : public Component {
  FIELDS(LineTrail)
  Ref<PathController> path;
  Ref<Object> beginLineTrailPrefab;
  float delayStartTime = 0.1f;
  float beginLineRunTime = 1.5f;  // seconds for the whole path
  float holeAnimWait = 0.5f;

  void StartLineTrail(EndGate* gate);
  void OnDisable() override { beginLineTrail = nullptr; }
  void Update() override;

 private:
  void RunBeginLineTrail();
  Ref<Object> beginLineTrail;
  Ref<EndGate> endGate;
  float waited = 0, beginDistance = 0, curveEnd = 0, holeAnimTime = 0;
  bool started = false, soundStarted = false, holeShown = false;
};

// StaticObjects: dots from the danger point to the hole.
class StaticObjects : public Component {
  FIELDS(StaticObjects)
  Ref<Object> dot;
  float offsetDotScale = 2;
  void GenerateDots(PathController* path, float beginDistance);
};
