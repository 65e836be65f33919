// SlideGunController.h: on some levels the gun glides by itself from holder to holder, along a rail. This component stands
// on the session's object.
#pragma once
#include "engine/scene/Component.h"

class BaseGun;
class SpriteRenderer;

class SlideGunController : public Component {
  FIELDS(SlideGunController)
  float speed = 10;  // units a second
  Ref<Object> slideLine;  // the template of the rail

  void Awake() override;
  void StartGun();  // The gun glides from the beginning of play on. Nothing on other levels.
  void GetGunHolders();  // lays the rail, and hides the holders under it
  static float GetLineRotation(Vec3 posA, Vec3 posB);  // in degrees
  // Where the gun was in the last 0.4 seconds. A player who wants to touch it aims the finger at such a place. Empty if the
  // gun doesn't glide.
  const std::vector<Vec2>& Trail() const { return trail; }

 private:
  void Stop();
  Routine CRMoveGun();
  bool MoveToward(Vec2 holder, BaseGun& gun);
  void NotePlace(Vec2 place, float seconds);

  Ref<SpriteRenderer> line;
  std::vector<Ref<Object>> gunHolders;
  RoutineHandle crMoveGun;
  std::vector<Vec2> trail;  // the oldest place first
  float secondsSinceNote = 0;  // since the last place was added to the trail
};
