// SpriteMask.h: a picture that is not seen itself, but cuts the renderers whose maskInteraction asks for it.
#pragma once
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"

class SpriteMask : public Component {
  FIELDS(SpriteMask)
  Res<Sprite> sprite;
  float alphaCutoff = 0.2f;  // fainter pixels don't cover

  void OnEnable() override;
  void OnDisable() override;
};
