// CameraShake.h: shakes the camera when something big happens, such as an explosion. The view also grows and shrinks a
// little.
#pragma once
#include "engine/tweens/Ease.h"
#include "framework/core/Singleton.h"

class Camera;

class CameraShake : public SingletonMono<CameraShake> {
  FIELDS(CameraShake)
  // ---- The shaking: see Tweens::Shake
  float duration = 0.1f;
  Vec3 strength = {0.06f, 0.06f, 0};
  int vibrato = 200;
  float randomness = 200;
  eEase ease = eEase::OutQuad;
  // ---- The view grows and shrinks in turn
  float zoomDuration = 0.5f;  // seconds for each time that it grows or shrinks
  float zoomStrength = 0.1f;
  int zoomLoop = 4;  // how many times it grows and shrinks, together
  eEase zoomEase = eEase::InOutQuad;

  void TriggerShake();  // nothing while the camera shakes already
  void Init();  // ends the shaking, and puts the camera back in its place
  void OnEnable() override;

 private:
  Ref<Camera> cam;
  Vec3 initialPosition;
  bool isShaking = false;
};
