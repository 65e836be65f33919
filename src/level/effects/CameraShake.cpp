// CameraShake.cpp: shakes the camera, and brings it back to its place however the shaking ends.
#include "level/effects/CameraShake.h"

#include "engine/render/Camera.h"
#include "engine/tweens/Tween.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(CameraShake, duration, strength, vibrato, randomness, ease, zoomDuration, zoomStrength, zoomLoop, zoomEase)

void CameraShake::OnEnable() { LevelEvents::OnClearLevel.AddOnce(this, &CameraShake::Init); }

void CameraShake::Init() {
  // When the player leaves a level, all tweens end, and the camera may still be out of its place.
  if (cam && isShaking) {
    cam->object->SetLocalPosition(initialPosition);
    Session()->screen.SetRoom(0);
  }
  Tweens::Kill(this);
  isShaking = false;
}

void CameraShake::TriggerShake() {
  if (isShaking) return;
  Init();  // The view may still be growing or shrinking after the last shaking.
  cam = RollixController::MainCamera;
  if (!cam) return;
  isShaking = true;
  initialPosition = cam->object->LocalPosition();
  Tweens::Shake(cam->object, duration, strength, vibrato, randomness).SetEase(ease).SetTarget(this).OnComplete(Do(this, [this] {
    isShaking = false;
    cam->object->SetLocalPosition(initialPosition);
  }));
  Tweens::Value(this, 0, -zoomStrength, zoomDuration, [](float room) { Session()->screen.SetRoom(room); })
      .SetLoops(zoomLoop, eLoopType::Yoyo)
      .SetEase(zoomEase);
}
