// FireworkSound.h: notes when the particle effect of its object has burst, so that its sound can follow.
#pragma once
#include "engine/scene/Component.h"

class FireworkSound : public Component {
  FIELDS(FireworkSound)
  bool hasPlayed = false;
  void Start() override;
  void Update() override;

 private:
  float count = 0, delayTime = 0;  // seconds
};
