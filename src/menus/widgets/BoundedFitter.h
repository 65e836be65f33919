// BoundedFitter.h: makes its object as large as its content, but not wider than `maxWidth`. A label with a `minFontSize`
// then shrinks its letters.
#pragma once
#include "engine/ui/Layout.h"

class BoundedFitter : public SizeFitter {
  FIELDS(BoundedFitter)
  float maxWidth = 0;

  void Arrange(eAxis axis) override;
};
