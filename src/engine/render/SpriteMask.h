// SpriteMask.h: a picture that is not seen itself. Renderers whose maskInteraction asks for it are seen only inside all
// masks of the world, or only outside.
#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

class SpriteMask : public Component {
  FIELDS(SpriteMask)
  Res<Sprite> sprite;
  float alphaCutoff = 0.2f;  // Pixels with less alpha don't belong to the mask.

  void OnEnable() override;
  void OnDisable() override;
};
