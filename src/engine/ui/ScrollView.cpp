/*
 * Moves a content object under a viewport by finger, wheel, scroll bar or its own momentum.
 * Pointer events change the content's anchored position at once; LateUpdate then measures the
 * finger's speed during a drag, or else lets the content glide or spring back, and last tells the
 * bars and listeners what changed. FindBounds puts both rectangles into the viewport's space, and
 * OffsetOf derives from them how far the content must move to obey its edges. One finger owns a
 * drag from begin to end, even when the drag is passed on to outer views.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"

ENUM_NAMES(eScrollMovement)
FIELDS_OF(ScrollView, content, Optional(viewport), horizontal, vertical, movement, elasticity, inertia, decelerationRate,
          scrollSensitivity, dragFactor, velocityFactor, routesToParents, Optional(horizontalBar), Optional(verticalBar))
FIELDS_OF(ScrollBar, handle, vertical, autoHide)

namespace {
constexpr float ROUNDING = 0.001f;  // Less than this beyond an edge is none.
// Compared with squared lengths, so it stands for a distance of 0.00001.
constexpr float NO_WAY_SQUARED = 1e-10f;

float& OnAxis(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
float OnAxis(const Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }

// Where a critically damped spring is after `step` seconds: it arrives in about `seconds`, without swinging over.
float Spring(float from, float to, float& speed, float seconds, float step) {
  // Keeps the division below finite when the elasticity is 0.
  seconds = std::max(0.0001f, seconds);
  const float omega = 2 / seconds, x = omega * step;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // about exp(-x)
  // From 100 to 0 at speed 0, with 0.1 seconds and a step of 0.02: omega is 20, x 0.4, decay about
  // 0.67 and push 40. The speed becomes about -536 and the new place about 94.
  const float way = from - to, push = (speed + omega * way) * step;
  speed = (speed - omega * push) * decay;
  const float now = to + (way + push) * decay;
  // True on either side: above the end when coming from below, at or below it when coming from
  // above. The speed is then dropped, or it would carry the content on in the next frame.
  const bool hasPassedEnd = (to > from) == (now > to);
  if (!hasPassedEnd) return now;
  speed = 0;
  return to;
}

// Gives an event to the objects above. It goes up to the first scroll view that routes to its parents, which decides itself
// whether the event goes on.
template <class I>
void SendAbove(Object* object, void (I::*handler)(PointerEvent&), PointerEvent& event) {
  // A handler may destroy the object it is sent to, so the Ref is tested again before its parent
  // is read.
  for (Ref<Object> above = object->Parent(); above; above = above ? above->Parent() : nullptr) {
    auto* view = above->Get<ScrollView>();
    // Read before the event is sent, because the handler may change or destroy the view.
    const bool decidesItself = view && view->Running() && view->routesToParents;
    Pointer::Send(above.Get(), handler, event);
    if (decidesItself) return;
  }
}

bool IsSame(Vec2 a, Vec2 b) { return (a - b).LengthSquared() < NO_WAY_SQUARED; }
bool IsSame(const Rect& a, const Rect& b) { return IsSame(a.Min(), b.Min()) && IsSame(a.Size(), b.Size()); }
}  // namespace

// ---- Where the content lies

ScrollView::Bounds ScrollView::FindBounds() const {
  const Object* view = Viewport();
  const Affine contentToView = view->World().Inverse() * content->World();
  Bounds bounds{view->LocalRect(), contentToView.ApplyRect(content->LocalRect())};
  const Vec2 pivot = content->Layout().pivot;
  const float freeWidth = bounds.view.width - bounds.content.width, freeHeight = bounds.view.height - bounds.content.height;
  // A content of 60 in a view of 100 with pivot 0.5 is moved 20 to the left and widened to 100. It
  // then has nothing to scroll, and its pivot decides where it rests.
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

Vec2 ScrollView::OffsetAt(Vec2 move) const { return OffsetOf(FindBounds(), move); }

Vec2 ScrollView::OffsetOf(const Bounds& bounds, Vec2 move) const {
  if (movement == eScrollMovement::Unrestricted) return {};
  const Rect& view = bounds.view;
  const Vec2 min = bounds.content.Min() + move, max = bounds.content.Max() + move;
  Vec2 offset;
  // With a view from 0 to 100 and a content whose left edge would land at 20, the offset is -20.
  // The content is at least as large as the view here, so it can't leave a real gap at both ends,
  // and one correction for each axis is enough.
  if (horizontal) {
    if (min.x > view.x + ROUNDING) offset.x = view.x - min.x;
    else if (max.x < view.Right() - ROUNDING) offset.x = view.Right() - max.x;
  }
  if (vertical) {
    if (max.y < view.Top() - ROUNDING) offset.y = view.Top() - max.y;
    else if (min.y > view.y + ROUNDING) offset.y = view.y - min.y;
  }
  return offset;
}

// The result grows ever more slowly and stays below the view's size: 100 beyond the edge of a view
// of 500 gives about 50. The sign follows `over`.
float ScrollView::Rubber(float over, float viewSize) {
  constexpr float STRENGTH = 0.55f;
  const float heldBack = (1 - 1 / (std::abs(over) * STRENGTH / viewSize + 1)) * viewSize;
  return over < 0 ? -heldBack : heldBack;
}

void ScrollView::SetContentPosition(Vec2 position) {
  const Vec2 now = content->AnchoredPosition();
  if (!horizontal) position.x = now.x;
  if (!vertical) position.y = now.y;
  if (position == now) return;
  // A drag counts from contentStart, so a wheel step in the middle of it must shift that too, or
  // the next OnDrag would undo the step.
  contentStart += position - now;
  content->SetAnchoredPosition(position);
}

Vec2 ScrollView::PartOf(const Bounds& bounds) {
  const Vec2 hidden = bounds.HiddenSize(), way = bounds.view.Min() - bounds.content.Min();
  // With 200 hidden and the content starting 50 before the view, the part is 0.25. Beyond an edge
  // it leaves the range from 0 to 1. With nothing hidden there is no division, just one end or the
  // other.
  auto partOf = [](float way, float hidden) {
    if (hidden > ROUNDING) return way / hidden;
    return way > ROUNDING ? 1.0f : 0.0f;
  };
  return {partOf(way.x, hidden.x), partOf(way.y, hidden.y)};
}

Vec2 ScrollView::NormalizedPosition() const { return PartOf(FindBounds()); }

void ScrollView::SetNormalizedPosition(float part, int axis) {
  constexpr float LEAST_MOVE = 0.01f;
  if (!content) return;
  LayoutNow(content);  // Its size may have changed in this frame.
  const Bounds bounds = FindBounds();
  // The reverse of PartOf: part 0.25 of 200 hidden wants the content to start 50 before the view.
  const float wantedStart = OnAxis(bounds.view.Min(), axis) - part * OnAxis(bounds.HiddenSize(), axis);
  const float move = wantedStart - OnAxis(bounds.content.Min(), axis);
  if (std::abs(move) <= LEAST_MOVE) return;
  Vec2 position = content->AnchoredPosition();
  OnAxis(position, axis) += move;
  OnAxis(contentStart, axis) += move;
  // Set directly and not through SetContentPosition, so this also works on an axis that the finger
  // can't scroll; contentStart is therefore shifted by hand.
  content->SetAnchoredPosition(position);
  OnAxis(velocity, axis) = 0;
}

// ---- Fingers

void ScrollView::OnPotentialDrag(PointerEvent& event) {
  constexpr float SLOW_ENOUGH_TO_TAP = 200;  // in units a second
  if (routesToParents) SendAbove(object, &IPotentialDrag::OnPotentialDrag, event);
  if (!event.Primary() || isDragging) return;
  // A press on fast content only catches it and doesn't click what lies below. Slower content
  // stops as well, but the tap still counts.
  const bool stopsMovement = velocity.Length() > SLOW_ENOUGH_TO_TAP;
  if (stopsMovement) event.canClick = false;
  velocity = {};
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (finger != NO_FINGER || !event.Primary() || !content) return;
  finger = event.id;
  const float across = std::abs(event.delta.x), up = std::abs(event.delta.y);
  // In a view that only scrolls vertically, a first move of 8 across and 3 up belongs to the views
  // around it. Equal amounts stay here.
  const bool isForOthers = (!horizontal && across > up) || (!vertical && across < up);
  isRouted = routesToParents && isForOthers;
  if (isRouted) return SendAbove(object, &IBeginDrag::OnBeginDrag, event);
  // Measured from where the finger was pressed, so the way before the drag began counts too.
  dragStart = event.In(Viewport(), event.pressPosition);
  contentStart = lastPosition = content->AnchoredPosition();
  isDragging = true;
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (event.id != finger || !content) return;
  if (isRouted) return SendAbove(object, &IDrag::OnDrag, event);
  const Vec2 start = contentStart;
  Vec2 position = start + (event.In(Viewport()) - dragStart) * dragFactor;
  // OffsetAt expects a move from where the content lies now, not from where the drag began.
  const Vec2 offset = OffsetAt(position - content->AnchoredPosition());
  // Back to the edge first; an elastic view then lets the content out again by the smaller way
  // that Rubber gives.
  position += offset;
  if (movement == eScrollMovement::Elastic) {
    const Vec2 viewSize = Viewport()->Size();
    if (offset.x != 0) position.x -= Rubber(offset.x, viewSize.x);
    if (offset.y != 0) position.y -= Rubber(offset.y, viewSize.y);
  }
  SetContentPosition(position);
  contentStart = start;  // That has moved it, but the finger still counts from where it began.
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (event.id != finger) return;
  const bool wasRouted = isRouted;
  // Velocity is kept, so that LateUpdate can glide on with it.
  finger = NO_FINGER;
  isDragging = isRouted = false;
  if (wasRouted) SendAbove(object, &IEndDrag::OnEndDrag, event);
}

void ScrollView::OnScroll(PointerEvent& event) {
  if (!content) return;
  // A view that scrolls along one axis follows both directions of the wheel: the one that was turned further.
  auto further = [](float own, float other) { return std::abs(other) > std::abs(own) ? other : own; };
  // The content's y grows upwards, so turning the wheel to negative y moves it up and shows what
  // lies below.
  const float across = event.wheel.x, down = -event.wheel.y;
  Vec2 wheel = {across, down};
  if (vertical && !horizontal) wheel = {0, further(down, across)};
  if (horizontal && !vertical) wheel = {further(across, down), 0};
  Vec2 move = wheel * scrollSensitivity;
  // An elastic view may overshoot here; LateUpdate brings it back.
  if (movement == eScrollMovement::Clamped) move += OffsetAt(move);
  SetContentPosition(content->AnchoredPosition() + move);
}

void ScrollView::OnDisable() {
  finger = NO_FINGER;
  isDragging = isRouted = false;
  velocity = {};
}

// ---- Each frame

void ScrollView::LateUpdate() {
  if (!content) return;
  const float seconds = Clock::RealDeltaTime();
  Bounds bounds = FindBounds();
  // Without the test for time passed, the speed would be divided by zero.
  if (seconds > 0 && isDragging) FollowFingerSpeed(seconds);
  if (seconds > 0 && !isDragging && !IsAtRest(bounds)) {
    Glide(seconds, bounds);
    // Gliding has moved the content, and the bars need its new place.
    bounds = FindBounds();
  }
  lastPosition = content->AnchoredPosition();
  TellIfMoved(bounds);
}

bool ScrollView::IsAtRest(const Bounds& bounds) const {
  return OffsetOf(bounds, {}).LengthSquared() <= NO_WAY_SQUARED && velocity.LengthSquared() <= NO_WAY_SQUARED;
}

void ScrollView::FollowFingerSpeed(float seconds) {
  if (!inertia) return;
  const Vec2 speed = (content->AnchoredPosition() - lastPosition) / seconds;
  // At 60 frames a second and factor 40, each frame takes over two thirds of the difference: from
  // 0 towards 900 the speed becomes 600. A finger that rests before it lifts thus leaves little
  // speed.
  velocity = Lerp(velocity, speed, Clamp01(seconds * velocityFactor));
}

// Nobody drags the content: it comes back from beyond its edges, or goes on with the finger's speed.
void ScrollView::Glide(float seconds, const Bounds& bounds) {
  const Vec2 offset = OffsetOf(bounds, {});
  Vec2 position = content->AnchoredPosition();
  for (int axis : {0, 1}) GlideOnAxis(axis, position, offset, seconds);
  // The bounds are from before the move, so the whole move of this frame is passed along with
  // them.
  if (movement == eScrollMovement::Clamped) position += OffsetOf(bounds, position - content->AnchoredPosition());
  SetContentPosition(position);
}

void ScrollView::GlideOnAxis(int axis, Vec2& position, Vec2 offset, float seconds) {
  constexpr float SLOWEST = 1;  // in units a second: then it stands still
  float& speed = OnAxis(velocity, axis);
  float& place = OnAxis(position, axis);
  const bool isBeyondEdge = movement == eScrollMovement::Elastic && OnAxis(offset, axis) != 0;
  if (isBeyondEdge) {
    // `speed` refers to the velocity itself, so the spring starts with the finger's speed and
    // keeps its own for the next frame.
    place = Spring(place, place + OnAxis(offset, axis), speed, elasticity, seconds);
    if (std::abs(speed) < SLOWEST) speed = 0;
  } else if (inertia) {
    // The power makes the fading independent of the frame rate: two steps of 0.01 seconds leave as
    // much as one of 0.02.
    speed *= std::pow(decelerationRate, seconds);
    if (std::abs(speed) < SLOWEST) speed = 0;
    place += speed * seconds;
  } else {
    speed = 0;
  }
}

void ScrollView::TellIfMoved(const Bounds& bounds) {
  const Vec2 position = content->AnchoredPosition();
  // The rectangles count as well as the position: a content that grows changes the bars without
  // moving.
  const bool isAsTold = IsSame(bounds.view, toldBounds.view) && IsSame(bounds.content, toldBounds.content) &&
                        IsSame(position, toldPosition);
  if (isAsTold) return;
  // Stored before anyone is told, so a move made by a listener is noticed in the next frame.
  toldBounds = bounds;
  toldPosition = position;
  const Vec2 part = PartOf(bounds);
  if (horizontalBar) horizontalBar->Show(this, part.x, bounds.view.width / bounds.content.width);
  if (verticalBar) verticalBar->Show(this, part.y, bounds.view.height / bounds.content.height);
  onMoved(part);
}

// ---- ScrollBar

void ScrollBar::Show(ScrollView* of, float position, float size) {
  constexpr float LEAST_SIZE = 0.05f, NEARLY_ALL = 0.999f;
  view = of;
  shownSize = Clamp(size, LEAST_SIZE, 1.0f);
  if (autoHide) object->SetActive(size < NEARLY_ALL);
  if (!handle) return;
  // Position 0.5 and size 0.25 give a start of 0.375 and an end of 0.625. OnDrag reverses this.
  const float start = Clamp01(position) * (1 - shownSize), end = start + shownSize;
  if (vertical) handle->SetAnchors({0, start}, {1, end});
  else handle->SetAnchors({start, 0}, {end, 1});
}

// The finger holds the middle of the handle.
void ScrollBar::OnDrag(PointerEvent& event) {
  if (!view || !event.Primary()) return;
  const Rect rect = object->LocalRect();
  const Vec2 point = event.In(object);
  const float part = vertical ? (point.y - rect.y) / rect.height : (point.x - rect.x) / rect.width;
  // When everything is seen the handle has no room to move, and the division needs a floor.
  const float room = std::max(0.001f, 1 - shownSize);
  view->SetNormalizedPosition(Clamp01((part - shownSize / 2) / room), vertical ? 1 : 0);
}
