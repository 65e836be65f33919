// FakeHolderController.h: a trial picture over the gun's place, with which designers compare sizes. A drag with the right button
// moves it. A drag up or down with the left button, while Z is held, makes it larger or smaller.
#pragma once
#include "engine/scene/Component.h"

class FakeHolderController : public Component {
  FIELDS(FakeHolderController)
  void Start() override;
  void Update() override;

 private:
  Vec3 startScale;
  Vec2 pointer;       // Where the mouse was in the frame before.
  bool isScaling = false;
};
