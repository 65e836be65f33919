// GunRawImageController.h: draws one gun into a texture, as a preview.
#pragma once
#include "engine/scene/Component.h"

class GunRawImageController : public Component {
  FIELDS(GunRawImageController)
  void UpdateGun(int gunIndex) {}
  void ClearData() {}
};
