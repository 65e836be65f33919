// UIMirror.h: an image that shows its picture twice, side by side: the right half is mirrored.
#pragma once
#include "engine/ui/Graphic.h"

class UIMirror : public Image {
  FIELDS(UIMirror)
  void Draw() override;
};
