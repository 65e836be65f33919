// Pointer.cpp: turns what fingers do into events for widgets. Pointer.Hit.cpp finds the widget under a finger.
#include "engine/ui/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace {
// These are units of the interface, which has 1080 x 1920 of them or more.
constexpr float TAP_REACH = 30;         // how far a finger may stray in a tap
constexpr float SOFT_EDGE = 30;         // so far beyond its edge, a pressed widget still keeps the finger
constexpr float SAME_PLACE_REACH = 60;  // so near to a click, a second touch means the same

std::vector<PointerEvent> events;  // one for each finger that is down
std::vector<Ref<Object>> mutedObjects;

float PixelsFor(float units, const PointerEvent& event) {
  if (!event.camera) return units;
  const Vec2 screen = event.camera->PixelSize();
  return units * std::min(screen.x / 1080, screen.y / 1920);
}

bool IsMuted(const Object* object) {
  if (!object) return false;
  return std::ranges::any_of(mutedObjects, [object](const Ref<Object>& muted) { return muted && object->IsChildOf(muted); });
}

// ---- The second touch of a slow hand: see Pointer::Counts

std::vector<Ref<Component>> toolsForFastHands;

struct Click {
  Ref<Object> widget;
  Vec2 position;
  float reach = 0;   // in pixels: touches within it belong to the click
  double until = 0;  // by Clock::RealTime
};
Click lastClick;

bool IsHandFast() {
  return std::ranges::any_of(toolsForFastHands, [](const Ref<Component>& tool) { return tool && tool->Running(); });
}

// The last click has switched something on or off, and this one would take it back.
bool IsSecondOfSwitch(const Object* clicked) {
  const bool isSameWidget = clicked && lastClick.widget.Get() == clicked && Clock::RealTime() < lastClick.until;
  if (!isSameWidget) return false;
  auto* pressable = clicked->Get<Pressable>();
  return pressable && pressable->isSwitch;
}

void RememberClick(const PointerEvent& event, Object* clicked) {
  constexpr double SECONDS_OF_SLOW_HAND = 0.5;
  auto* pressable = clicked->Get<Pressable>();
  const bool hasDoneNothing = pressable && !pressable->IsInteractable();
  if (hasDoneNothing) return;
  lastClick = {clicked, event.position, PixelsFor(SAME_PLACE_REACH, event), Clock::RealTime() + SECONDS_OF_SLOW_HAND};
}

// ---- The widget under a finger

// How far a point lies outside of a widget, in pixels.
float PixelsOutside(const PointerEvent& event, const Object* widget) {
  if (!event.camera) return 0;
  const Rect rect = widget->LocalRect();
  const Vec2 point = event.In(widget);
  const Vec2 nearest = {Clamp(point.x, rect.x, rect.Right()), Clamp(point.y, rect.y, rect.Top())};
  const Vec2 wayInWorld = widget->World().ApplyVector(point - nearest);
  return wayInWorld.Length() / event.camera->WorldSize().x * event.camera->PixelSize().x;
}

// A widget that was pressed keeps the finger a little beyond its edge, unless something has covered it.
Object* WidgetUnder(const PointerEvent& event) {
  Object* hit = Pointer::Hit(event.position);
  Object* pressed = event.pressedOver;
  const bool mayKeepFinger = pressed && event.pressed && event.canClick;
  if (!mayKeepFinger || hit == pressed) return hit;
  const float outside = PixelsOutside(event, pressed), softEdge = PixelsFor(SOFT_EDGE, event);
  const bool isFingerStill = (event.position - event.pressPosition).Length() <= softEdge;
  const bool hasMovedAway = outside > 0 && isFingerStill;  // The widget has, as in a popup that opens.
  if (hasMovedAway) return pressed;
  const bool isCovered = Pointer::Hit(event.pressPosition) != pressed;
  return outside <= softEdge && !isCovered ? pressed : hit;
}

void TellWhatIsUnder(PointerEvent& event, Object* widget) {
  Object* left = Pointer::FindTaker<IPointerEnter>(event.over);
  Object* entered = Pointer::FindTaker<IPointerEnter>(widget);
  event.over = widget;
  if (left == entered) return;
  if (left) Pointer::Send(left, &IPointerExit::OnPointerExit, event);
  if (entered) Pointer::Send(entered, &IPointerEnter::OnPointerEnter, event);
}

// ---- What a finger does

// The pressed widget is let go without a click.
void LetGoOfPressed(PointerEvent& event) {
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  event.pressed = nullptr;
  event.canClick = false;
}

void Press(PointerEvent& event) {
  Object* widget = Pointer::Hit(event.position, &event.camera);
  if (IsMuted(widget)) {
    event.canClick = false;
    return;
  }
  TellWhatIsUnder(event, widget);
  event.pressedOver = widget;
  event.dragged = Pointer::FindTaker<IDrag>(widget);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IPotentialDrag::OnPotentialDrag, event);
  event.pressed = Pointer::FindTaker<IPointerDown>(widget);

  // A touch that stops a moving list, for example, presses none of its rows.
  const bool isForDragOnly = !event.canClick && event.pressed.Get() != event.dragged.Get();
  if (isForDragOnly) event.pressed = nullptr;
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerDown::OnPointerDown, event);
  else if (event.canClick) event.pressed = Pointer::FindTaker<IPointerClick>(widget);
}

// False while the finger hasn't moved far enough.
bool BeginDrag(PointerEvent& event) {
  const Vec2 way = event.position - event.pressPosition;
  const float reach = event.useThreshold ? PixelsFor(TAP_REACH, event) : 0;
  if (way.Length() < reach) return false;
  event.dragging = true;
  event.pressPosition += way.Normalized() * reach;  // What is dragged follows from there, without a jump.
  const Vec2 lastStep = event.delta;
  event.delta = way;  // The whole way tells best in which direction the finger goes.
  Pointer::Send(event.dragged.Get(), &IBeginDrag::OnBeginDrag, event);
  event.delta = lastStep;
  return true;
}

void Move(PointerEvent& event, Vec2 position) {
  event.delta = position - event.position;
  event.position = position;
  if (event.delta == Vec2()) return;
  TellWhatIsUnder(event, WidgetUnder(event));
  if (!event.dragged) return;
  if (!event.dragging && !BeginDrag(event)) return;
  if (event.pressed.Get() != event.dragged.Get()) LetGoOfPressed(event);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IDrag::OnDrag, event);
}

bool IsClick(const PointerEvent& event, const Object* clicked) {
  const bool isOnPressed = clicked && clicked == event.pressed.Get();
  if (!event.canClick || !isOnPressed || IsMuted(clicked)) return false;
  const bool isSecondFinger = IsSecondOfSwitch(clicked) && !IsHandFast();  // Two fingers came down on a switch at once.
  const bool mustWait = Input::Held();  // An earlier click has begun something that has to end before.
  return !isSecondFinger && !mustWait;
}

void Release(PointerEvent& event) {
  event.delta = {};
  Object* clicked = Pointer::FindTaker<IPointerClick>(WidgetUnder(event));
  const bool isClick = IsClick(event, clicked);
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  if (isClick) {
    RememberClick(event, clicked);
    Pointer::Send(clicked, &IPointerClick::OnPointerClick, event);
  }
  if (event.dragging && event.dragged) Pointer::Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  TellWhatIsUnder(event, nullptr);
}

// ---- Each frame

PointerEvent* FindEvent(int id) {
  for (PointerEvent& event : events)
    if (event.id == id) return &event;
  return nullptr;
}

void RemoveEvent(int id) {
  std::erase_if(events, [id](const PointerEvent& event) { return event.id == id; });
}

// Handlers may cancel all events, so each is worked on as a copy. That is put back only if the event is still there.
template <class F>
void WorkOn(int id, F&& work) {
  const PointerEvent* before = FindEvent(id);
  if (!before) return;
  PointerEvent event = *before;
  work(event);
  PointerEvent* after = FindEvent(id);
  if (!after) return;
  event.canClick &= after->canClick;
  *after = event;
}

// Before any widget reacts: what a touch opens or closes counts from the next frame on.
void TellInputWhatIsOverInterface() {
  for (const Touch& touch : Input::Touches()) {
    const Vec2 place = touch.down ? touch.pressPosition : touch.position;
    Input::SetOverInterface(touch.id, Pointer::Hit(place) != nullptr);
  }
  const bool isMouseFree = !Input::FindTouch(0);
  if (isMouseFree) Input::SetOverInterface(0, Pointer::Hit(Input::PointerPosition()) != nullptr);
}

void FollowTouch(const Touch& touch) {
  if (touch.down) {
    RemoveEvent(touch.id);
    PointerEvent& event = events.emplace_back();
    event.id = touch.id;
    event.position = event.pressPosition = touch.pressPosition;
    event.canClick = true;
    WorkOn(touch.id, &Press);
  }
  WorkOn(touch.id, [&](PointerEvent& event) { Move(event, touch.position); });
  if (!touch.up) return;
  WorkOn(touch.id, &Release);
  RemoveEvent(touch.id);
}

void FollowWheel() {
  if (Input::Wheel() == Vec2()) return;
  PointerEvent event;
  event.position = event.pressPosition = Input::PointerPosition();
  event.wheel = Input::Wheel();
  event.over = Pointer::Hit(event.position, &event.camera);
  if (IsMuted(event.over)) return;
  Object* taker = Pointer::FindTaker<IScroll>(event.over);
  if (taker) Pointer::Send(taker, &IScroll::OnScroll, event);
}

void FollowInput() {
  if (Input::Held()) lastClick.until += Clock::RealDeltaTime();  // The half second begins when touches are heard again.
  TellInputWhatIsOverInterface();
  for (size_t i = 0; i < Input::Touches().size(); i++) {
    const Touch touch = Input::Touches()[i];  // a copy, since handlers may change the list
    FollowTouch(touch);
  }
  FollowWheel();
}
constexpr int AFTER_INPUT = 10;
Engine::Step followInput(ePhase::Input, &FollowInput, AFTER_INPUT);
}  // namespace

Vec2 PointerEvent::In(const Object* object, Vec2 pixel) const {
  const Camera* seenBy = camera ? camera.Get() : Camera::Main();
  return object->ToLocal(seenBy ? seenBy->ScreenToWorld(pixel) : pixel);
}

bool Pointer::Counts(Vec2 pixel) {
  if (Clock::RealTime() >= lastClick.until || IsHandFast()) return true;
  const Object* widget = FindTaker<IPointerClick>(Hit(pixel));
  const bool isSameWidget = widget && widget == lastClick.widget.Get();
  if (isSameWidget) return !IsSecondOfSwitch(widget);
  const bool isSamePlace = (pixel - lastClick.position).Length() <= lastClick.reach;
  return !isSamePlace;
}

void Pointer::CountAll(const Component* tool) {
  std::erase_if(toolsForFastHands, [](const Ref<Component>& each) { return !each; });
  toolsForFastHands.push_back(const_cast<Component*>(tool));
}

void Pointer::Mute(const Object* object, bool mute) {
  std::erase_if(mutedObjects, [object](const Ref<Object>& muted) { return !muted || muted.Get() == object; });
  if (mute) mutedObjects.push_back(const_cast<Object*>(object));
}

void Pointer::LetGo(const Object* object) {
  for (size_t i = 0; i < events.size(); i++) {
    const bool isPressedThere = events[i].pressed && events[i].pressed->IsChildOf(object);
    if (isPressedThere) WorkOn(events[i].id, &LetGoOfPressed);
  }
}

void Pointer::Cancel() {
  const std::vector<PointerEvent> cancelled = std::move(events);
  events.clear();
  for (PointerEvent event : cancelled) {
    LetGoOfPressed(event);
    if (event.dragging && event.dragged) Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  }
}
