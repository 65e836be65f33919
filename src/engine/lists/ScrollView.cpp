/*
 * Moves a content object inside a viewport by finger, wheel, bar or code, and holds it to its
 * edges as `movement` asks. Pointer events move it at once or go to the objects above; LateUpdate
 * then learns the finger's speed or lets the content glide, and tells bars and listeners if
 * something changed. `finger` and `routed` say who has the drag. Each drag step starts from
 * `contentStart`, so other code that moves the content must shift that as well. A ScrollBar
 * answers through SetNormalizedPosition.
 */
#include "engine/lists/ScrollView.h"

#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"

ENUM_NAMES(eScrollMovement)
FIELDS_OF(ScrollView, content, Optional(viewport), horizontal, vertical, movement, elasticity, inertia, decelerationRate,
          scrollSensitivity, dragFactor, velocityFactor, routesToParents, Optional(horizontalBar), Optional(verticalBar))
FIELDS_OF(ScrollBar, handle, vertical, autoHide)

namespace {
constexpr float NO_WAY_SQUARED = 1e-10f;

// Where a critically damped spring is after `step` seconds: it arrives in about `seconds`, without swinging over.
float Spring(float from, float to, float& speed, float seconds, float step) {
  // From 100 to 0 with no speed, `seconds` 0.1 and `step` 0.02: omega is 20, x 0.4 and decay about
  // 0.67, so this step ends near 93.8 with a speed near -536.
  seconds = std::max(0.0001f, seconds);
  const float omega = 2 / seconds, x = omega * step;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // about exp(-x)
  const float way = from - to, push = (speed + omega * way) * step;
  speed = (speed - omega * push) * decay;
  const float now = to + (way + push) * decay;
  // A speed towards the target can carry a step past it; then it stops exactly there.
  const bool hasPassedEnd = (to > from) == (now > to);
  if (!hasPassedEnd) return now;
  speed = 0;
  return to;
}

// Gives an event to the objects above. It goes up to the first scroll view that routes to its parents, which decides itself
// whether the event goes on.
template <class I>
void SendAbove(Object* object, void (I::*handler)(PointerEvent&), PointerEvent& event) {
  // A handler may destroy the object it gets, so `above` is tested again before its parent is
  // read, and `decidesItself` is worked out before the event is sent.
  for (Ref<Object> above = object->Parent(); above; above = above ? above->Parent() : nullptr) {
    auto* view = above->Get<ScrollView>();
    const bool decidesItself = view && view->Running() && view->routesToParents;
    Pointer::Send(above.Get(), handler, event);
    if (decidesItself) return;
  }
}

bool IsSame(Vec2 a, Vec2 b) { return (a - b).LengthSquared() < NO_WAY_SQUARED; }
bool IsSame(const Rect& a, const Rect& b) { return IsSame(a.Min(), b.Min()) && IsSame(a.Size(), b.Size()); }
}  // namespace

// ---- Where the content lies

Vec2 ScrollView::WayBack(const ScrollBounds& bounds, Vec2 move) const {
  if (movement == eScrollMovement::Unrestricted) return {};
  const Vec2 way = bounds.WayBack(move);
  return {horizontal ? way.x : 0, vertical ? way.y : 0};
}

// Grows ever more slowly and stays below `viewSize`: 100 over in a view of 400 gives (1 - 1 /
// 1.1375) * 400, about 48.
float ScrollView::Rubber(float over, float viewSize) {
  constexpr float STRENGTH = 0.55f;
  const float heldBack = (1 - 1 / (std::abs(over) * STRENGTH / viewSize + 1)) * viewSize;
  return over < 0 ? -heldBack : heldBack;
}

void ScrollView::MoveContent(Vec2 position) {
  const Vec2 now = content->AnchoredPosition();
  if (!horizontal) position.x = now.x;
  if (!vertical) position.y = now.y;
  if (position != now) content->SetAnchoredPosition(position);
}

void ScrollView::SetContentPosition(Vec2 position) {
  const Vec2 before = content->AnchoredPosition();
  MoveContent(position);
  // A drag reckons from `contentStart`; without this shift the next OnDrag would undo the move.
  contentStart += content->AnchoredPosition() - before;
}

Vec2 ScrollView::NormalizedPosition() const { return Bounds().ScrolledPart(); }

void ScrollView::SetNormalizedPosition(float part, eAxis axis) {
  constexpr float LEAST_MOVE = 0.01f;
  if (!content) return;
  LayoutNow(content);  // Its size may have changed in this frame.
  const ScrollBounds bounds = Bounds();
  // With a view of 100 that begins at 0 and content of 300, part 0.25 puts the start of the
  // content at -50.
  const float wantedStart = AlongAxis(bounds.view.Min(), axis) - part * AlongAxis(bounds.HiddenSize(), axis);
  const float move = wantedStart - AlongAxis(bounds.content.Min(), axis);
  if (std::abs(move) <= LEAST_MOVE) return;
  Vec2 position = content->AnchoredPosition();
  AlongAxis(position, axis) += move;
  AlongAxis(contentStart, axis) += move;
  // Goes around MoveContent, so it also moves an axis on which fingers can't scroll.
  content->SetAnchoredPosition(position);
  AlongAxis(velocity, axis) = 0;
}

// ---- Fingers

void ScrollView::OnPotentialDrag(PointerEvent& event) {
  constexpr float SLOW_ENOUGH_TO_TAP = 200;  // in units a second
  if (routesToParents) SendAbove(object, &IPotentialDrag::OnPotentialDrag, event);
  if (!event.Primary() || Dragging()) return;
  // A slower glide is stopped too, but the touch may still click.
  const bool stopsMovement = velocity.Length() > SLOW_ENOUGH_TO_TAP;
  if (stopsMovement) event.PreventClick();
  velocity = {};
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
  if (finger || !event.Primary() || !content) return;
  // Taken even when the drag goes to others, since OnDrag and OnEndDrag answer to this finger
  // alone.
  finger = event.id;
  const float across = std::abs(event.delta.x), up = std::abs(event.delta.y);
  // In a view that is only vertical, a delta of (8, 3) is for others. A tie stays here.
  const bool isForOthers = (!horizontal && across > up) || (!vertical && across < up);
  if (routesToParents && isForOthers) {
    routed = event;
    return SendAbove(object, &IBeginDrag::OnBeginDrag, event);
  }
  // Counts from the press, so the way covered before the drag began isn't lost.
  dragStart = event.In(Viewport(), event.pressPosition);
  contentStart = lastPosition = content->AnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
  if (event.id != finger || !content) return;
  if (routed) {
    routed = event;
    return SendAbove(object, &IDrag::OnDrag, event);
  }
  // Reckoned from the start of the drag, not from the last position, so the rubber's resistance
  // doesn't pile up.
  Vec2 position = contentStart + (event.In(Viewport()) - dragStart) * dragFactor;
  const Vec2 wayBack = WayBack(Bounds(), position - content->AnchoredPosition());
  position += wayBack;
  if (movement == eScrollMovement::Elastic) {
    const Vec2 viewSize = Viewport()->Size();
    // Pulled 100 too far to the right, `wayBack` is -100: adding it put the content at the edge,
    // and Rubber lets it out again by about 48 if the view is 400 wide.
    if (wayBack.x != 0) position.x -= Rubber(wayBack.x, viewSize.x);
    if (wayBack.y != 0) position.y -= Rubber(wayBack.y, viewSize.y);
  }
  MoveContent(position);
}

void ScrollView::OnEndDrag(PointerEvent& event) {
  if (event.id != finger) return;
  const bool wasRouted = bool(routed);
  finger.reset();
  routed.reset();
  if (wasRouted) SendAbove(object, &IEndDrag::OnEndDrag, event);
}

void ScrollView::OnScroll(PointerEvent& event) {
  if (!content) return;
  // A view that scrolls along one axis follows both directions of the wheel: the one that was turned further.
  auto further = [](float own, float other) { return std::abs(other) > std::abs(own) ? other : own; };
  const float across = event.wheel.x, down = -event.wheel.y;
  Vec2 wheel = {across, down};
  if (vertical && !horizontal) wheel = {0, further(down, across)};
  if (horizontal && !vertical) wheel = {further(across, down), 0};
  Vec2 move = wheel * scrollSensitivity;
  if (movement == eScrollMovement::Clamped) move += WayBack(Bounds(), move);
  SetContentPosition(content->AnchoredPosition() + move);
}

void ScrollView::OnDisable() {
  velocity = {};
  if (routed) {  // A scroll view around this one would wait for the end of the drag forever.
    // A copy, because OnEndDrag clears `routed` and still needs the event afterwards.
    PointerEvent latest = *routed;
    OnEndDrag(latest);
  }
  finger.reset();
}

// ---- Each frame

void ScrollView::LateUpdate() {
  if (!content) return;
  const float seconds = Clock::RealDeltaTime();
  ScrollBounds bounds = Bounds();
  if (seconds > 0 && Dragging()) FollowFingerSpeed(seconds);
  if (seconds > 0 && !Dragging() && !IsAtRest(bounds)) {
    Glide(seconds, bounds);
    bounds = Bounds();
  }
  lastPosition = content->AnchoredPosition();
  TellIfMoved(bounds);
}

bool ScrollView::IsAtRest(const ScrollBounds& bounds) const {
  return WayBack(bounds, {}).LengthSquared() <= NO_WAY_SQUARED && velocity.LengthSquared() <= NO_WAY_SQUARED;
}

void ScrollView::FollowFingerSpeed(float seconds) {
  if (!inertia) return;
  const Vec2 speed = (content->AnchoredPosition() - lastPosition) / seconds;
  // Smoothed over frames: with a factor of 10 and 0.02 seconds it goes a fifth of the way to the
  // new speed. A finger that rests before it leaves thus lets the speed fade.
  velocity = Lerp(velocity, speed, Clamp01(seconds * velocityFactor));
}

// Nobody drags the content: it comes back from beyond its edges, or goes on with the finger's speed.
void ScrollView::Glide(float seconds, const ScrollBounds& bounds) {
  const Vec2 offset = WayBack(bounds, {});
  Vec2 position = content->AnchoredPosition();
  for (eAxis axis : {eAxis::Horizontal, eAxis::Vertical}) GlideOnAxis(axis, position, offset, seconds);
  // Inertia may have carried the content beyond an edge within this step.
  if (movement == eScrollMovement::Clamped) position += WayBack(bounds, position - content->AnchoredPosition());
  SetContentPosition(position);
}

void ScrollView::GlideOnAxis(eAxis axis, Vec2& position, Vec2 offset, float seconds) {
  constexpr float SLOWEST = 1;  // in units a second: then it stands still
  float& speed = AlongAxis(velocity, axis);
  float& place = AlongAxis(position, axis);
  const bool isBeyondEdge = movement == eScrollMovement::Elastic && AlongAxis(offset, axis) != 0;
  if (isBeyondEdge) {
    place = Spring(place, place + AlongAxis(offset, axis), speed, elasticity, seconds);
    if (std::abs(speed) < SLOWEST) speed = 0;
  } else if (inertia) {
    // `decelerationRate` is the part of the speed left after a second, and the power keeps that
    // independent of the frame rate: at 0.1, 1000 becomes 100 in a second.
    speed *= std::pow(decelerationRate, seconds);
    if (std::abs(speed) < SLOWEST) speed = 0;
    place += speed * seconds;
  } else {
    speed = 0;
  }
}

void ScrollView::TellIfMoved(const ScrollBounds& bounds) {
  const Vec2 position = content->AnchoredPosition();
  const bool isAsTold = IsSame(bounds.view, toldBounds.view) && IsSame(bounds.content, toldBounds.content) &&
                        IsSame(position, toldPosition);
  if (isAsTold) return;
  toldBounds = bounds;
  toldPosition = position;
  const Vec2 part = bounds.ScrolledPart();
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
  // Position 0.5 and size 0.25 give 0.375 to 0.625. Clamp01 is needed because elastic content
  // reports parts outside 0 to 1.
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
  // Undoes the sum in Show: a finger at 0.5 with size 0.25 gives (0.5 - 0.125) / 0.75 = 0.5. The
  // least room avoids dividing by zero when the handle fills the bar.
  const float room = std::max(0.001f, 1 - shownSize);
  view->SetNormalizedPosition(Clamp01((part - shownSize / 2) / room), vertical ? eAxis::Vertical : eAxis::Horizontal);
}
