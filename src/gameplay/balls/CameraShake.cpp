#include "gameplay/balls/CameraShake.h"

#include "engine/animation/Tween.h"
#include "engine/render/Camera.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(CameraShake, duration, strength, vibrato, randomness, ease, zoomDuration, zoomStrength, zoomLoop, zoomEase)

void CameraShake::OnEnable() { RollixController::OnClearLevel.AddOnce(this, &CameraShake::Init); }

// Also when somebody else has ended all tweens, as who leaves a level does.
void CameraShake::Init() {
  if (cam && wait) {
    cam->object->SetLocalPosition(initialPosition);
    cam->orthographicSize = initialOrthographicSize;
  }
  Tweens::Kill(this);
  wait = false;
}

void CameraShake::TriggerShake() {
  if (wait) return;
  Init();
  cam = RollixController::MainCamera;
  if (!cam) return;
  wait = true;
  initialPosition = cam->object->LocalPosition();
  initialOrthographicSize = cam->orthographicSize;
  Tweens::Shake(cam->object, duration, strength, vibrato, randomness).SetEase(ease).SetTarget(this).OnComplete(Do(this, [this] {
    wait = false;
    cam->object->SetLocalPosition(initialPosition);
  }));
  Tweens::Field<&Camera::orthographicSize>(cam.Get(), initialOrthographicSize - zoomStrength, zoomDuration)
      .SetLoops(zoomLoop, eLoopType::Yoyo)
      .SetEase(zoomEase)
      .SetTarget(this);
}
