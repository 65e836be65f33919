// ContentSizeFilterExpand.h: makes its object as large as its content, and a background behind it a little larger.
#pragma once
#include "engine/ui/Layout.h"

class ContentSizeFilterExpand : public SizeFitter {
  FIELDS(ContentSizeFilterExpand)
  Ref<Object> background;
  Vec2 expand;  // how much larger the background is

  void Arrange(eAxis axis) override;
};
