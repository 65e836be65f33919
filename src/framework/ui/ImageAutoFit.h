// ImageAutoFit.h: scales an image up until its picture, kept in shape, covers the image's rectangle.
#pragma once
#include "engine/scene/Component.h"

class ImageAutoFit : public Component {
  FIELDS(ImageAutoFit)
  void Start() override;
  void OnRectChange() override;

 private:
  Vec3 originScale;  // none before Start
};
