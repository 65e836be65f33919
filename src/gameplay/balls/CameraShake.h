// CameraShake.h: shakes the camera, and pumps it a little, for big effects.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"

class Camera;

class CameraShake : public SingletonMono<CameraShake> {
  FIELDS(CameraShake)
  float duration = 0.1f;
  Vec3 strength = {0.06f, 0.06f, 0};
  int vibrato = 200;
  float randomness = 200;
  eEase ease = eEase::OutQuad;
  float zoomDuration = 0.5f;   // of each half
  float zoomStrength = 0.1f;
  int zoomLoop = 4;            // halves
  eEase zoomEase = eEase::InOutQuad;

  // Puts the camera to rest.
  void Init();
  // Ignored while one is running.
  void TriggerShake();
  void OnEnable() override;

 private:
  Ref<Camera> cam;
  Vec3 initialPosition;
  bool wait = false;
};
