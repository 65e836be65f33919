// ScrollBounds.h: where the content of a scroll view lies, and how far it was scrolled. All of it is measured in the view's
// space.
#pragma once
#include "engine/scene/Component.h"

struct ScrollBounds {
  Rect view;
  Rect content;  // Content that is smaller than the view counts as large as the view.

  static ScrollBounds Of(const Object* view, const Object* content);
  // What the view can't show at once.
  Vec2 HiddenSize() const { return content.Size() - view.Size(); }
  // How much of that was scrolled: 0 at the left and lower end, 1 at the right and upper end.
  Vec2 ScrolledPart() const;
  // If the content were moved by `move`: how far it would have to go back, so that it fills the view again.
  Vec2 WayBack(Vec2 move) const;
};
