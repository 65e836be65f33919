/*
 * Measures view and content in the view's space, and works out from them how far the content was
 * scrolled and how far it must go back.
 */
#include "engine/lists/ScrollBounds.h"

static constexpr float ROUNDING = 0.001f;  // Less than this beyond an edge is none.

ScrollBounds ScrollBounds::Of(const Object* view, const Object* content) {
  const Affine contentToView = view->World().Inverse() * content->World();
  ScrollBounds bounds{view->LocalRect(), contentToView.ApplyRect(content->LocalRect())};
  const Vec2 pivot = content->Layout().pivot;
  const float freeWidth = bounds.view.width - bounds.content.width, freeHeight = bounds.view.height - bounds.content.height;
  // A view of 100 with content of 60 and pivot 0.5 has 40 free: 20 go to the left, and the pivot
  // stays where it was.
  if (freeWidth > 0) {
    bounds.content.x -= freeWidth * pivot.x;
    bounds.content.width = bounds.view.width;
  }
  if (freeHeight > 0) {
    bounds.content.y -= freeHeight * pivot.y;
    bounds.content.height = bounds.view.height;
  }
  return bounds;
}

Vec2 ScrollBounds::ScrolledPart() const {
  const Vec2 hidden = HiddenSize(), way = view.Min() - content.Min();
  auto partOf = [](float way, float hidden) {
    // A view of 100 hides 200 of 300; content that starts 50 before the view gives 0.25. Pulled
    // beyond an end, the result leaves 0 to 1.
    if (hidden > ROUNDING) return way / hidden;
    return way > ROUNDING ? 1.0f : 0.0f;
  };
  return {partOf(way.x, hidden.x), partOf(way.y, hidden.y)};
}

Vec2 ScrollBounds::WayBack(Vec2 move) const {
  const Vec2 min = content.Min() + move, max = content.Max() + move;
  Vec2 way;
  if (min.x > view.x + ROUNDING) way.x = view.x - min.x;
  else if (max.x < view.Right() - ROUNDING) way.x = view.Right() - max.x;
  if (max.y < view.Top() - ROUNDING) way.y = view.Top() - max.y;
  else if (min.y > view.y + ROUNDING) way.y = view.y - min.y;
  return way;
}
