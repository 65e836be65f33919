// ImageAutoFit.h: scales an image up until its picture covers the whole rectangle of the image, without changing the
// picture's shape.
#pragma once
#include "engine/scene/Component.h"

class ImageAutoFit : public Component {
  FIELDS(ImageAutoFit)
  void Start() override;
  void OnRectChange() override;

 private:
  Vec3 originScale;  // the scale in the layout; 0 before Start
};
