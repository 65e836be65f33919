// PowerupLighting.h: a bolt that flies to a ball, and follows it if the ball moves. Thunder balls send it, and so does a
// token.
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallTarget.h"

class ParticleSystem;

class PowerupLighting : public Component {
  FIELDS(PowerupLighting)
  float flySpeed = 7;  // units a second
  float rotateOffset = 90;  // degrees between its direction and how its picture is turned
  float rotateSpeed = 2;  // by how many degrees it turns toward its target at the start, at most
  std::vector<Ref<ParticleSystem>> particles;

  // Takes a bolt from the pool and lets it fly. The routine ends when the bolt arrives. It only flies: the caller destroys
  // the balls.
  static RoutineHandle Launch(const Ref<Object>& prefab, Vec3 from, BallTarget target, bool isBot);
  void ClearParticles();  // A pooled bolt still has those of its last flight.

 private:
  Routine CRActive(BallTarget target, bool isBot);
};
