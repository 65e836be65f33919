#include "engine/input/Finger.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"

// These are units of the interface, which has 1080 x 1920 of them or more.
static constexpr float TAP_REACH = 30;         // how far a finger may stray in a tap
static constexpr float SOFT_EDGE = 30;         // so far beyond its edge, a pressed widget still keeps the finger
static constexpr float SAME_PLACE_REACH = 60;  // so near to a click, a second touch means the same

Finger::Finger(const Touch& touch, SecondTap& secondTap) : secondTap(secondTap) {
  event.id = touch.id;
  event.position = event.pressPosition = touch.pressPosition;
}

float Finger::PixelsFor(float units) const {
  if (!event.camera) return units;
  const Vec2 screen = event.camera->PixelSize();
  return units * std::min(screen.x / 1080, screen.y / 1920);
}

void Finger::Follow(const Touch& touch) {
  if (touch.down) Press();
  if (!isCancelled) Move(touch.position);
  if (!isCancelled && touch.up) Release();
}

// ---- Press

void Finger::Press() {
  Object* widget = Pointer::Hit(event.position, &event.camera);
  if (Pointer::IsMuted(widget)) return event.PreventClick();
  SetOver(widget);
  pressedOver = widget;
  dragged = Pointer::FindTaker<IDrag>(widget);
  if (dragged) Pointer::Send(dragged.Get(), &IPotentialDrag::OnPotentialDrag, event);
  if (isCancelled) return;

  const Ref<Object> taker = Pointer::FindTaker<IPointerDown>(widget);
  if (!taker) {
    if (event.CanClick()) pressed = Pointer::FindTaker<IPointerClick>(widget);
    return;
  }
  // A touch that stops a moving list, for example, presses none of its rows.
  const bool isForDragOnly = !event.CanClick() && taker.Get() != dragged.Get();
  if (isForDragOnly) return;
  pressed = taker;
  Pointer::Send(taker.Get(), &IPointerDown::OnPointerDown, event);
  // If a component has let go of it, others may have heard of the press only after that.
  const bool isLetGo = !pressed && taker;
  if (isLetGo) Pointer::Send(taker.Get(), &IPointerUp::OnPointerUp, event);
}

void Finger::LetGoOfPressed() {
  event.PreventClick();
  const Ref<Object> left = std::exchange(pressed, nullptr);
  if (left) Pointer::Send(left.Get(), &IPointerUp::OnPointerUp, event);
}

void Finger::LetGoOf(const Object* object) {
  if (pressed && pressed->IsChildOf(object)) LetGoOfPressed();
}

void Finger::Cancel() {
  isCancelled = true;
  LetGoOfPressed();
  if (isDragging && dragged) Pointer::Send(dragged.Get(), &IEndDrag::OnEndDrag, event);
}

// ---- Move

void Finger::Move(Vec2 position) {
  event.delta = position - event.position;
  event.position = position;
  if (event.delta == Vec2()) return;
  SetOver(WidgetUnder());
  if (!dragged || isCancelled) return;
  if (!isDragging && !BeginDrag()) return;
  if (pressed.Get() != dragged.Get()) LetGoOfPressed();
  if (dragged && !isCancelled) Pointer::Send(dragged.Get(), &IDrag::OnDrag, event);
}

// False while the finger hasn't moved far enough.
bool Finger::BeginDrag() {
  const Vec2 way = event.position - event.pressPosition;
  const float reach = event.DragsAtOnce() ? 0 : PixelsFor(TAP_REACH);
  if (way.Length() < reach) return false;
  isDragging = true;
  event.pressPosition += way.Normalized() * reach;  // What is dragged follows from there, without a jump.
  const Vec2 lastStep = event.delta;
  event.delta = way;  // The whole way tells best in which direction the finger goes.
  Pointer::Send(dragged.Get(), &IBeginDrag::OnBeginDrag, event);
  event.delta = lastStep;
  return true;
}

// ---- Release

bool Finger::Clicks(const Object* widget) const {
  const bool isOnPressed = widget && widget == pressed.Get();
  if (!event.CanClick() || !isOnPressed || Pointer::IsMuted(widget)) return false;
  const bool mustWait = Input::Held();  // An earlier click has begun something that has to end before.
  return !mustWait && secondTap.MayClick(widget);  // Two fingers may have come down on a switch at once.
}

static bool ReactsToClicks(const Object* widget) {
  return std::ranges::all_of(widget->Components(), [](Component* component) {
    auto* clickable = ComponentAs<IPointerClick>(component);
    return !clickable || clickable->ReactsToClicks();
  });
}

void Finger::Release() {
  event.delta = {};
  Object* clicked = Pointer::FindTaker<IPointerClick>(WidgetUnder());
  const bool isClick = Clicks(clicked);
  const Ref<Object> left = std::exchange(pressed, nullptr);
  if (left) Pointer::Send(left.Get(), &IPointerUp::OnPointerUp, event);
  if (isClick) {
    if (ReactsToClicks(clicked)) secondTap.Remember(clicked, event.position, PixelsFor(SAME_PLACE_REACH));
    Pointer::Send(clicked, &IPointerClick::OnPointerClick, event);
  }
  if (isDragging && dragged && !isCancelled) Pointer::Send(dragged.Get(), &IEndDrag::OnEndDrag, event);
  SetOver(nullptr);
}

// ---- The widget under the finger

void Finger::SetOver(Object* widget) {
  Object* left = Pointer::FindTaker<IPointerExit>(over);
  Object* entered = Pointer::FindTaker<IPointerEnter>(widget);
  over = widget;
  if (left == entered) return;
  if (left) Pointer::Send(left, &IPointerExit::OnPointerExit, event);
  if (entered) Pointer::Send(entered, &IPointerEnter::OnPointerEnter, event);
}

// How far the finger is outside of a widget, in pixels.
float Finger::PixelsOutside(const Object* widget) const {
  if (!event.camera) return 0;
  const Rect rect = widget->LocalRect();
  const Vec2 point = event.In(widget);
  const Vec2 nearest = {Clamp(point.x, rect.x, rect.Right()), Clamp(point.y, rect.y, rect.Top())};
  const Vec2 wayInWorld = widget->World().ApplyVector(point - nearest);
  return wayInWorld.Length() / event.camera->WorldSize().x * event.camera->PixelSize().x;
}

Object* Finger::WidgetUnder() const {
  Object* hit = Pointer::Hit(event.position);
  const bool canKeepFinger = pressedOver && pressed && event.CanClick();
  if (!canKeepFinger || hit == pressedOver.Get()) return hit;

  const float outside = PixelsOutside(pressedOver), softEdge = PixelsFor(SOFT_EDGE);
  // The pressed widget may have moved away itself, as in a popup that opens.
  const bool isFingerStill = (event.position - event.pressPosition).Length() <= softEdge;
  if (outside > 0 && isFingerStill) return pressedOver;
  // It keeps the finger a little beyond its edge, unless something has covered it.
  const bool isCovered = Pointer::Hit(event.pressPosition) != pressedOver.Get();
  return outside <= softEdge && !isCovered ? pressedOver.Get() : hit;
}
