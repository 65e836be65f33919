// NotificationEffect.h: lets a badge grow and shrink without end, so that the player notices it.
#pragma once
#include "engine/scene/Component.h"
#include "engine/tweens/Tween.h"

class NotificationEffect : public Component {
  FIELDS(NotificationEffect)
  Vec3 ScaleFrom = {1, 1, 1};
  Vec3 ScaleTo = {1.2f, 1.2f, 1.2f};
  float ScaleTime = 0.8f;  // of each half

  void OnEnable() override;
  void OnDisable() override { effect.Kill(); }

 private:
  Tween effect;
};
