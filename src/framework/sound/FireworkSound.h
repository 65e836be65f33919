// FireworkSound.h: notes when the effect of its object has burst.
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
