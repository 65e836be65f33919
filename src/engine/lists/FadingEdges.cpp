/*
 * Works out how much content is hidden beyond the lower and upper edge, and limits each fade to
 * `reach`.
 */
#include "engine/lists/FadingEdges.h"

#include "engine/lists/ScrollView.h"

FIELDS_OF(FadingEdges, reach)

FadingEdges::Fade FadingEdges::Now() const {
  auto* scroll = object->Get<ScrollView>();
  if (!scroll || !scroll->content) return {};
  const Rect view = object->World().ApplyRect(object->LocalRect());
  const Rect content = scroll->content->World().ApplyRect(scroll->content->LocalRect());
  // If the view begins at 100 and the content at 80, 20 are hidden below. A negative result
  // becomes 0.
  const float hiddenBelow = view.y - content.y, hiddenAbove = content.Top() - view.Top();
  const float reachInWorld = object->World().ApplyVector({0, reach}).Length();
  return {Clamp(hiddenBelow, 0.0f, reachInWorld), Clamp(hiddenAbove, 0.0f, reachInWorld)};
}
