// BoundedFitter.h: fits its object to its content, up to a width. A label with a `minFontSize` shrinks from there on.
#pragma once
#include "engine/ui/Layout.h"

class BoundedFitter : public SizeFitter {
  FIELDS(BoundedFitter)
  float maxWidth = 0;

  void Arrange(int axis) override;
};
