/*
 * Measures in world space how far the content of a ScrollView passes the lower and upper edge of
 * its view.
 */
#include "engine/ui/FadingEdges.h"

#include "engine/ui/ScrollView.h"

FIELDS_OF(FadingEdges, reach)

FadingEdges::Fade FadingEdges::Now() const {
  auto* scroll = object->Get<ScrollView>();
  if (!scroll || !scroll->content) return {};
  Rect view = object->World().ApplyRect(object->LocalRect());
  Rect content = scroll->content->World().ApplyRect(scroll->content->LocalRect());
  float most = object->World().ApplyVector({0, reach}).Length();
  // Content 10 below the view gives 10, and content that ends inside it gives 0.
  return {Clamp(view.y - content.y, 0.0f, most), Clamp(content.Top() - view.Top(), 0.0f, most)};
}
