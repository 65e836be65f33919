// ImageHSBHandler.h: changes the hue, brightness, contrast and saturation of a picture.
#pragma once
#include "engine/scene/Component.h"

struct HSBData {
  FIELDS(HSBData)
  int hue = 0;                                     // degrees
  float bright = 0, contrast = 0, saturation = 0;  // from -1 to 1
};

class ImageHSBHandler : public Component {
  FIELDS(ImageHSBHandler)
  void UpdateValues(const HSBData& data);
};
