// FakeHolderController.h: another picture over the gun's place, to compare sizes. It follows the right button; Z and a drag up or
// down make it larger or smaller.
#pragma once
#include "engine/scene/Component.h"

class FakeHolderController : public Component {
  FIELDS(FakeHolderController)
  void Start() override;
  void Update() override;

 private:
  Vec3 startScale;
  Vec2 pointer;       // in the frame before
  bool isScaling = false;
};
