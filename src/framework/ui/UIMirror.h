// UIMirror.h: an image whose left half is its whole picture, and whose right half is the same in a mirror.
#pragma once
#include "engine/ui/Graphic.h"

class UIMirror : public Image {
  FIELDS(UIMirror)
  void Draw() override;
};
