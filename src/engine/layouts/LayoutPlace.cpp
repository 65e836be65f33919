/*
 * Turns the words and numbers of `at` into anchors, and converts between the way that a layout
 * states and the position that LayoutRect keeps. WayFromParent and SetWayFromParent undo each
 * other as long as anchors, pivot and size stay the same.
 */
#include "engine/layouts/LayoutPlace.h"

namespace {
struct AnchorWord {
  const char* word;
  Vec2 min, max;
};
// The y axis points up, so 1 is the top edge.
constexpr AnchorWord ANCHOR_WORDS[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},
    {"topLeft", {0, 1}, {0, 1}},
    {"topRight", {1, 1}, {1, 1}},
    {"bottomLeft", {0, 0}, {0, 0}},
    {"bottomRight", {1, 0}, {1, 0}},
    {"fill", {0, 0}, {1, 1}},
    {"fillTop", {0, 1}, {1, 1}},
    {"fillBottom", {0, 0}, {1, 0}},
    {"fillLeft", {0, 0}, {0, 1}},
    {"fillRight", {1, 0}, {1, 1}},
    {"fillX", {0, 0.5f}, {1, 0.5f}},
    {"fillY", {0.5f, 0}, {0.5f, 1}},
};

// From the position of LayoutRect, which is that of the pivot, to the point at which the layout measures.
Vec2 FromPivotToPoint(const LayoutRect& rect) {
  // With at="top", pivot 0.5,0.5 and size 100,40 the point is 0.5,1 and the result 0,-20: the
  // pivot lies 20 below the point. So pos="0,-20" becomes the position 0,-40.
  const Vec2 point = (rect.anchorMin + rect.anchorMax) * 0.5f;
  return (rect.pivot - point) * rect.sizeDelta;
}
}  // namespace

bool ReadAnchors(std::string_view text, Vec2& min, Vec2& max) {
  for (const AnchorWord& each : ANCHOR_WORDS) {
    if (text != each.word) continue;
    min = each.min;
    max = each.max;
    return true;
  }
  // Three commas mean four numbers. Two numbers give one point for both anchors.
  const bool hasFourNumbers = std::count(text.begin(), text.end(), ',') == 3;
  Vec4 numbers;
  if (hasFourNumbers && FromText(text, numbers)) {
    min = {numbers.x, numbers.y};
    max = {numbers.z, numbers.w};
    return true;
  }
  if (!FromText(text, min)) return false;
  max = min;
  return true;
}

Vec2 WayFromParent(const Object* object) {
  const LayoutRect& rect = object->Layout();
  return rect.position - FromPivotToPoint(rect);
}

void SetWayFromParent(Object* object, Vec2 way) { object->SetAnchoredPosition(way + FromPivotToPoint(object->Layout())); }
