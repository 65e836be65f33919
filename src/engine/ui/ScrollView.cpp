#include "engine/ui/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"

ENUM_NAMES(eScrollMovement)
FIELDS_OF(ScrollView, content, Optional(viewport), horizontal, vertical, movement, elasticity, inertia, decelerationRate,
          scrollSensitivity, dragFactor, velocityFactor, routesToParents, Optional(horizontalBar), Optional(verticalBar))
FIELDS_OF(ScrollBar, handle, vertical, autoHide)

namespace {
constexpr float STILL = 200;  // units a second at which a finger may already hit a row

float& Part(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
float Part(const Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }

// A critically damped spring: arrives in about `seconds` without swinging over.
float SmoothDamp(float from, float to, float& speed, float seconds, float step) {
  seconds = std::max(0.0001f, seconds);
  float omega = 2 / seconds, x = omega * step;
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  float way = from - to, push = (speed + omega * way) * step;
  speed = (speed - omega * push) * decay;
  float now = to + (way + push) * decay;
  if ((to > from) == (now > to)) {
    now = to;
    speed = 0;
  }
  return now;
}

// To what lies around it. A scroll view there decides itself whether it goes further.
template <class I>
void Route(Object* object, void (I::*handler)(PointerEvent&), PointerEvent& event) {
  for (Ref<Object> at = object->Parent(); at; at = at ? at->Parent() : nullptr) {
    auto* view = at->Get<ScrollView>();
    bool routes = view && view->Running() && view->routesToParents;
    Pointer::Send(at.Get(), handler, event);
    if (routes) return;
  }
}

bool Same(Vec2 a, Vec2 b) { return (a - b).LengthSquared() < 1e-10f; }
bool Same(const Rect& a, const Rect& b) { return Same(a.Min(), b.Min()) && Same(a.Size(), b.Size()); }
}  // namespace

ScrollView::Bounds ScrollView::FindBounds() const {
  Object* view = Viewport();
  Bounds bounds{view->LocalRect(), {}};
  Affine place = view->World().Inverse() * content->World();
  bounds.content = place.ApplyRect(content->LocalRect());
  Vec2 pivot = content->Layout().pivot;
  if (float room = bounds.view.width - bounds.content.width; room > 0) {
    bounds.content.x -= room * pivot.x;
    bounds.content.width = bounds.view.width;
  }
  if (float room = bounds.view.height - bounds.content.height; room > 0) {
    bounds.content.y -= room * pivot.y;
    bounds.content.height = bounds.view.height;
  }
  return bounds;
}

Vec2 ScrollView::OffsetAt(Vec2 move) const { return OffsetOf(FindBounds(), move); }

Vec2 ScrollView::OffsetOf(const Bounds& bounds, Vec2 move) const {
  if (movement == eScrollMovement::Unrestricted) return {};
  const Rect& view = bounds.view;
  Vec2 min = bounds.content.Min() + move, max = bounds.content.Max() + move, offset;
  if (horizontal) {
    if (min.x > view.x + 0.001f) offset.x = view.x - min.x;
    else if (max.x < view.Right() - 0.001f) offset.x = view.Right() - max.x;
  }
  if (vertical) {
    if (max.y < view.Top() - 0.001f) offset.y = view.Top() - max.y;
    else if (min.y > view.y + 0.001f) offset.y = view.y - min.y;
  }
  return offset;
}

float ScrollView::Rubber(float over, float viewSize) {
  return (1 - 1 / (std::abs(over) * 0.55f / viewSize + 1)) * viewSize * (over < 0 ? -1.0f : 1.0f);
}

void ScrollView::SetContentPosition(Vec2 position) {
  Vec2 now = content->AnchoredPosition();
  if (!horizontal) position.x = now.x;
  if (!vertical) position.y = now.y;
  if (position == now) return;
  contentStart += position - now;
  content->SetAnchoredPosition(position);
}

// ---- Fingers

void ScrollView::OnPotentialDrag(PointerEvent& event) {
  if (routesToParents) Route(object, &IPotentialDrag::OnPotentialDrag, event);
  if (!event.Primary() || dragging) return;
  if (velocity.Length() > STILL) event.canClick = false;
  velocity = {};
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (finger != NO_FINGER || !event.Primary() || !content) return;
  finger = event.id;
  Vec2 way = {std::abs(event.delta.x), std::abs(event.delta.y)};
  routed = routesToParents && ((!horizontal && way.x > way.y) || (!vertical && way.x < way.y));
  if (routed) return Route(object, &IBeginDrag::OnBeginDrag, event);
  // The place from which it drags stays under the finger.
  dragStart = event.In(Viewport(), event.pressPosition);
  contentStart = lastPosition = content->AnchoredPosition();
  dragging = true;
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (event.id != finger || !content) return;
  if (routed) return Route(object, &IDrag::OnDrag, event);
  Vec2 start = contentStart, position = start + (event.In(Viewport()) - dragStart) * dragFactor;
  Vec2 offset = OffsetAt(position - content->AnchoredPosition());
  position += offset;
  if (movement == eScrollMovement::Elastic) {
    Vec2 size = Viewport()->Size();
    if (offset.x != 0) position.x -= Rubber(offset.x, size.x);
    if (offset.y != 0) position.y -= Rubber(offset.y, size.y);
  }
  SetContentPosition(position);
  contentStart = start;
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (event.id != finger) return;
  finger = NO_FINGER;
  dragging = false;
  if (std::exchange(routed, false)) Route(object, &IEndDrag::OnEndDrag, event);
}

void ScrollView::OnScroll(PointerEvent& event) {
  if (!content) return;
  Vec2 wheel = {event.wheel.x, -event.wheel.y};
  if (vertical && !horizontal) wheel = {0, std::abs(wheel.x) > std::abs(wheel.y) ? wheel.x : wheel.y};
  if (horizontal && !vertical) wheel = {std::abs(wheel.y) > std::abs(wheel.x) ? wheel.y : wheel.x, 0};
  Vec2 move = wheel * scrollSensitivity;
  if (movement == eScrollMovement::Clamped) move += OffsetAt(move);
  SetContentPosition(content->AnchoredPosition() + move);
}

void ScrollView::OnDisable() {
  finger = NO_FINGER;
  dragging = routed = false;
  velocity = {};
}

// ---- Frame

void ScrollView::LateUpdate() {
  if (!content) return;
  float step = Clock::RealDeltaTime();
  Bounds bounds = FindBounds();
  Vec2 offset = OffsetOf(bounds, {}), position = content->AnchoredPosition();
  if (!dragging && step > 0 && (offset.LengthSquared() > 1e-10f || velocity.LengthSquared() > 1e-10f)) {
    for (int axis : {0, 1}) {
      float& speed = Part(velocity, axis);
      float& at = Part(position, axis);
      if (movement == eScrollMovement::Elastic && Part(offset, axis) != 0) {
        at = SmoothDamp(at, at + Part(offset, axis), speed, elasticity, step);
        if (std::abs(speed) < 1) speed = 0;
      } else if (inertia) {
        speed *= std::pow(decelerationRate, step);
        if (std::abs(speed) < 1) speed = 0;
        at += speed * step;
      } else {
        speed = 0;
      }
    }
    if (movement == eScrollMovement::Clamped) position += OffsetOf(bounds, position - content->AnchoredPosition());
    SetContentPosition(position);
    bounds = FindBounds();
  }
  position = content->AnchoredPosition();
  if (dragging && inertia && step > 0) velocity = Lerp(velocity, (position - lastPosition) / step, Clamp01(step * velocityFactor));
  lastPosition = position;

  if (Same(bounds.view, toldView) && Same(bounds.content, toldContent) && Same(position, toldPosition)) return;
  toldView = bounds.view;
  toldContent = bounds.content;
  toldPosition = position;
  Vec2 part = PartOf(bounds);
  if (horizontalBar) horizontalBar->Show(this, part.x, bounds.view.width / bounds.content.width);
  if (verticalBar) verticalBar->Show(this, part.y, bounds.view.height / bounds.content.height);
  onMoved(part);
}

Vec2 ScrollView::PartOf(const Bounds& bounds) {
  Vec2 hidden = bounds.content.Size() - bounds.view.Size(), way = bounds.view.Min() - bounds.content.Min();
  return {hidden.x > 0.001f ? way.x / hidden.x : float(way.x > 0.001f),
          hidden.y > 0.001f ? way.y / hidden.y : float(way.y > 0.001f)};
}

Vec2 ScrollView::NormalizedPosition() const { return PartOf(FindBounds()); }

void ScrollView::SetNormalizedPosition(float part, int axis) {
  if (!content) return;
  LayoutNow(content);
  Bounds bounds = FindBounds();
  Vec2 hidden = bounds.content.Size() - bounds.view.Size();
  float move = Part(bounds.view.Min(), axis) - part * Part(hidden, axis) - Part(bounds.content.Min(), axis);
  if (std::abs(move) <= 0.01f) return;
  Vec2 position = content->AnchoredPosition();
  Part(position, axis) += move;
  Part(contentStart, axis) += move;
  content->SetAnchoredPosition(position);
  Part(velocity, axis) = 0;
}

// ---- ScrollBar

void ScrollBar::Show(ScrollView* of, float position, float size) {
  view = of;
  shownSize = Clamp(size, 0.05f, 1.0f);
  if (autoHide) object->SetActive(size < 0.999f);
  if (!handle) return;
  float start = Clamp01(position) * (1 - shownSize), end = start + shownSize;
  if (vertical) handle->SetAnchors({0, start}, {1, end});
  else handle->SetAnchors({start, 0}, {end, 1});
}

void ScrollBar::OnDrag(PointerEvent& event) {
  if (!view || !event.Primary()) return;
  Rect rect = object->LocalRect();
  Vec2 at = event.In(object);
  float part = vertical ? (at.y - rect.y) / rect.height : (at.x - rect.x) / rect.width;
  view->SetNormalizedPosition(Clamp01((part - shownSize / 2) / std::max(0.001f, 1 - shownSize)), vertical);
}
