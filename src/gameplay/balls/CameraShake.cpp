/*
 * Shakes the main camera and pumps its room with two tweens side by side. `wait` is true while the
 * shake runs, and only then does initialPosition hold a place to go back to.
 */
#include "gameplay/balls/CameraShake.h"

#include "engine/animation/Tween.h"
#include "engine/render/Camera.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(CameraShake, duration, strength, vibrato, randomness, ease, zoomDuration, zoomStrength, zoomLoop, zoomEase)

void CameraShake::OnEnable() { LevelEvents::OnClearLevel.AddOnce(this, &CameraShake::Init); }

// Also when somebody else has ended all tweens, as who leaves a level does.
void CameraShake::Init() {
  if (cam && wait) {
    cam->object->SetLocalPosition(initialPosition);
    Session()->SetCameraRoom(0);
  }
  Tweens::Kill(this);
  wait = false;
}

void CameraShake::TriggerShake() {
  // A second start would store a shaken position as the one to rest at.
  if (wait) return;
  // Ends a pump that is still going: by default the shake lasts 0.1 seconds, the pump 4 times 0.5.
  Init();
  cam = RollixController::MainCamera;
  if (!cam) return;
  wait = true;
  initialPosition = cam->object->LocalPosition();
  Tweens::Shake(cam->object, duration, strength, vibrato, randomness).SetEase(ease).SetTarget(this).OnComplete(Do(this, [this] {
    wait = false;
    cam->object->SetLocalPosition(initialPosition);
  }));
  // With 4 halves the room goes 0, -0.1, 0, -0.1, 0. An odd zoomLoop would end it away from 0.
  Tweens::Value(this, 0, -zoomStrength, zoomDuration, [](float room) { Session()->SetCameraRoom(room); })
      .SetLoops(zoomLoop, eLoopType::Yoyo)
      .SetEase(zoomEase);
}
