// SlideGunController.h: on some levels the gun glides by itself from holder to holder. It sits on the session's object.
#pragma once
#include "engine/scene/Component.h"

class BaseGun;
class SpriteRenderer;

class SlideGunController : public Component {
  FIELDS(SlideGunController)
  float speed = 10;
  Ref<Object> slideLine;  // template of the rail

  void Awake() override;
  void StartGun();
  // Lays the rail, and hides the holders under it.
  void GetGunHolders();
  static float GetLineRotation(Vec3 posA, Vec3 posB);  // degrees
  // Where the gun has just been, while an eye saw it and a finger set out; nowhere else when it doesn't glide.
  const std::vector<Vec2>& Trail() const { return trail; }

 private:
  void Stop();
  Routine CRMoveGun();

  Ref<SpriteRenderer> line;
  std::vector<Ref<Object>> gunHolders;
  RoutineHandle crMoveGun;
  std::vector<Vec2> trail;
};
