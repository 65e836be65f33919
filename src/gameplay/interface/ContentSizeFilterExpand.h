// ContentSizeFilterExpand.h: fits its object to its content, and a background behind it to both.
#pragma once
#include "engine/ui/Layout.h"

class ContentSizeFilterExpand : public SizeFitter {
  FIELDS(ContentSizeFilterExpand)
  Ref<Object> background;
  Vec2 expand;  // how much larger it is

  void Arrange(int axis) override;
};
