#include "engine/ui/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {
// Units of the interface, which has 1080 x 1920 of them or more.
constexpr float DRAG_START = 30;  // how far a finger may stray in a tap
constexpr float SOFT_EDGE = 30;   // how far beyond a pressed widget it still counts as on it
constexpr float CLOSE = 60;       // so near to a click a second touch means the same

std::vector<PointerEvent> events;  // one for each finger that is down
std::vector<Ref<Object>> muted;
std::vector<Ref<Component>> tools;  // see CountAll

struct Click {
  Ref<Object> widget;
  Vec2 position;
  float reach = 0;  // pixels
  double until = 0;
};
Click lastClick;

// Does it belong to the last click, which has switched something on or off?
bool IsSecondOfSwitch(const Object* clicked) {
  if (!clicked || lastClick.widget.Get() != clicked || Clock::RealTime() >= lastClick.until) return false;
  auto* pressable = clicked->Get<Pressable>();
  return pressable && pressable->isSwitch;
}

bool IsFastHand() {
  return std::ranges::any_of(tools, [](const Ref<Component>& tool) { return tool && tool->Running(); });
}

bool IsMuted(const Object* object) {
  return object &&
         std::any_of(muted.begin(), muted.end(), [object](const Ref<Object>& top) { return top && object->IsChildOf(top); });
}

Object* HitTree(Object* object, Vec2 point, bool blocks, bool top) {
  if (!object->ActiveInTree() || object->Ending() || !object->HasRect()) return nullptr;
  if (object->World().Determinant() == 0) return nullptr;  // not grown yet: no point would lie outside it
  // What gives way under the finger must not slip away from it; what is shown larger is touched as it is seen.
  if (object->ExtraScale() < 1) {
    Vec2 middle = object->Position();
    point = middle + (point - middle) * object->ExtraScale();
  }
  bool inside = true, graphic = false;
  Vec2 local = object->ToLocal(point);
  for (Component* component : object->Components()) {
    if (auto* canvas = ComponentAs<Canvas>(component)) {
      if (!canvas->Enabled() || !canvas->receivesTouches || (!top && canvas->overrideSorting)) return nullptr;
    }
    if (!component->Running()) continue;
    if (auto* widget = ComponentAs<Graphic>(component)) {
      graphic |= widget->catchesTouches && object->LocalRect().Contains(local) && widget->Covers(local);
    } else if (auto* group = ComponentAs<CanvasGroup>(component)) {
      blocks = group->blocksTouches && (blocks || group->ignoreParentGroups);
    } else if (auto* rectMask = ComponentAs<RectMask>(component)) {
      inside = rectMask->WorldRect().Contains(point);
    } else if (auto* mask = ComponentAs<Mask>(component)) {
      inside = object->LocalRect().Contains(local) != mask->outside;
    }
  }
  if (inside)
    for (size_t i = object->Children().size(); i-- > 0;)
      if (Object* found = HitTree(object->Children()[i], point, blocks, false)) return found;
  return graphic && blocks ? object : nullptr;
}

bool BlockedAbove(const Object* object) {
  for (const Object* at = object->Parent(); at; at = at->Parent()) {
    auto* group = at->Get<CanvasGroup>();
    if (group && !group->blocksTouches) return true;
    if (group && group->ignoreParentGroups) return false;
  }
  return false;
}

float PixelsFor(float units, const PointerEvent& event) {
  if (!event.camera) return units;
  Vec2 screen = event.camera->PixelSize();
  return units * std::min(screen.x / 1080, screen.y / 1920);
}

// The widget under the finger. One that was pressed keeps it a little beyond its edge, unless something has covered it.
Object* Under(const PointerEvent& event) {
  Object* hit = Pointer::Hit(event.position);
  Object* pressed = event.pressedOver;
  if (!pressed || !event.canClick || hit == pressed || !event.pressed) return hit;
  Rect rect = pressed->LocalRect();
  Vec2 at = event.In(pressed);
  Vec2 nearest = {Clamp(at.x, rect.x, rect.Right()), Clamp(at.y, rect.y, rect.Top())};
  Vec2 away = pressed->World().ApplyVector(at - nearest);
  float pixels = event.camera ? away.Length() / event.camera->WorldSize().x * event.camera->PixelSize().x : 0;
  float edge = PixelsFor(SOFT_EDGE, event);
  // It has moved away from under a still finger, as in a popup that opens.
  if (pixels > 0 && (event.position - event.pressPosition).Length() <= edge) return pressed;
  return pixels <= edge && Pointer::Hit(event.pressPosition) == pressed ? pressed : hit;
}

void Hover(PointerEvent& event, Object* now) {
  Object* before = Pointer::FindTaker<IPointerEnter>(event.over);
  Object* entered = Pointer::FindTaker<IPointerEnter>(now);
  event.over = now;
  if (before == entered) return;
  if (before) Pointer::Send(before, &IPointerExit::OnPointerExit, event);
  if (entered) Pointer::Send(entered, &IPointerEnter::OnPointerEnter, event);
}

void Drop(PointerEvent& event) {
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  event.pressed = nullptr;
  event.canClick = false;
}

void Press(PointerEvent& event) {
  Object* over = Pointer::Hit(event.position, &event.camera);
  if (IsMuted(over)) {
    event.canClick = false;
    return;
  }
  Hover(event, over);
  event.pressedOver = over;
  event.dragged = Pointer::FindTaker<IDrag>(over);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IPotentialDrag::OnPotentialDrag, event);
  event.pressed = Pointer::FindTaker<IPointerDown>(over);
  // A touch that stops something does not press what happens to be there.
  if (!event.canClick && event.pressed.Get() != event.dragged.Get()) event.pressed = nullptr;
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerDown::OnPointerDown, event);
  else if (event.canClick) event.pressed = Pointer::FindTaker<IPointerClick>(over);
}

void MoveTo(PointerEvent& event, Vec2 position) {
  event.delta = position - event.position;
  event.position = position;
  if (event.delta == Vec2()) return;
  Hover(event, Under(event));
  if (!event.dragged) return;
  if (!event.dragging) {
    Vec2 way = position - event.pressPosition;
    float strays = event.useThreshold ? PixelsFor(DRAG_START, event) : 0;
    if (way.Length() < strays) return;
    event.dragging = true;
    event.pressPosition += way.Normalized() * strays;  // what it drags follows from there, without a jump
    Vec2 step = std::exchange(event.delta, way);  // the whole way tells the direction
    Pointer::Send(event.dragged.Get(), &IBeginDrag::OnBeginDrag, event);
    event.delta = step;
  }
  if (event.pressed.Get() != event.dragged.Get()) Drop(event);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IDrag::OnDrag, event);
}

// What can't be pressed now has opened nothing.
void Remember(const PointerEvent& event, Object* clicked) {
  constexpr double SLOW = 0.5;
  auto* pressable = clicked->Get<Pressable>();
  if (pressable && !pressable->IsInteractable()) return;
  lastClick = {clicked, event.position, PixelsFor(CLOSE, event), Clock::RealTime() + SLOW};
}

void Release(PointerEvent& event) {
  event.delta = {};
  Object* clicked = Pointer::FindTaker<IPointerClick>(Under(event));
  bool click = event.canClick && clicked && clicked == event.pressed.Get() && !IsMuted(clicked);
  click &= !IsSecondOfSwitch(clicked) || IsFastHand();  // two fingers at once
  click &= !Input::Held();  // the same, where the first one has begun something that has to end before
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  if (click) {
    Remember(event, clicked);
    Pointer::Send(clicked, &IPointerClick::OnPointerClick, event);
  }
  if (event.dragging && event.dragged) Pointer::Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  Hover(event, nullptr);
}

PointerEvent* EventOf(int id) {
  for (PointerEvent& event : events)
    if (event.id == id) return &event;
  return nullptr;
}

// Handlers may cancel everything, so each event is worked on as a copy and put back.
template <class F>
void Work(int id, F&& step) {
  PointerEvent* kept = EventOf(id);
  if (!kept) return;
  PointerEvent event = *kept;
  step(event);
  PointerEvent* still = EventOf(id);
  if (!still) return;
  event.canClick &= still->canClick;
  *still = event;
}

void Step() {
  if (Input::Held()) lastClick.until += Clock::RealDeltaTime();
  // Before any widget reacts: what it opens or closes counts from the next frame on.
  for (const Touch& touch : Input::Touches())
    Input::SetOverInterface(touch.id, Pointer::Hit(touch.down ? touch.pressPosition : touch.position) != nullptr);
  if (!Input::FindTouch(0)) Input::SetOverInterface(0, Pointer::Hit(Input::PointerPosition()) != nullptr);

  for (size_t i = 0; i < Input::Touches().size(); i++) {
    Touch touch = Input::Touches()[i];
    if (touch.down) {
      std::erase_if(events, [&](const PointerEvent& event) { return event.id == touch.id; });
      PointerEvent& event = events.emplace_back();
      event.id = touch.id;
      event.position = event.pressPosition = touch.pressPosition;
      event.canClick = true;
      Work(touch.id, &Press);
    }
    Work(touch.id, [&](PointerEvent& event) { MoveTo(event, touch.position); });
    if (!touch.up) continue;
    Work(touch.id, &Release);
    std::erase_if(events, [&](const PointerEvent& event) { return event.id == touch.id; });
  }
  if (Input::Wheel() == Vec2()) return;
  PointerEvent event;
  event.position = event.pressPosition = Input::PointerPosition();
  event.wheel = Input::Wheel();
  event.over = Pointer::Hit(event.position, &event.camera);
  if (IsMuted(event.over)) return;
  if (Object* taker = Pointer::FindTaker<IScroll>(event.over)) Pointer::Send(taker, &IScroll::OnScroll, event);
}
Engine::Step step(ePhase::Input, &Step, 10);
}  // namespace

Vec2 PointerEvent::In(const Object* object, Vec2 pixel) const {
  Camera* seen = camera ? camera.Get() : Camera::Main();
  return object->ToLocal(seen ? seen->ScreenToWorld(pixel) : pixel);
}

Object* Pointer::Hit(Vec2 pixel, Ref<Camera>* camera) {
  for (Canvas* canvas : Canvas::TopFirst()) {
    Camera* seen = canvas->GetCamera();
    if (!seen || seen->targetTexture || !canvas->receivesTouches) continue;
    if (Object* found = HitTree(canvas->object, seen->ScreenToWorld(pixel), !BlockedAbove(canvas->object), true)) {
      if (camera) *camera = seen;
      return found;
    }
  }
  return nullptr;
}

bool Pointer::Counts(Vec2 pixel) {
  if (Clock::RealTime() >= lastClick.until || IsFastHand()) return true;
  const Object* widget = FindTaker<IPointerClick>(Hit(pixel));
  if (widget && widget == lastClick.widget.Get()) return !IsSecondOfSwitch(widget);
  return (pixel - lastClick.position).Length() > lastClick.reach;
}

void Pointer::CountAll(const Component* tool) {
  std::erase_if(tools, [](const Ref<Component>& each) { return !each; });
  tools.push_back(const_cast<Component*>(tool));
}

void Pointer::Mute(const Object* object, bool mute) {
  std::erase_if(muted, [object](const Ref<Object>& top) { return !top || top.Get() == object; });
  if (mute) muted.push_back(const_cast<Object*>(object));
}

void Pointer::LetGo(const Object* object) {
  for (size_t i = 0; i < events.size(); i++)
    if (events[i].pressed && events[i].pressed->IsChildOf(object)) Work(events[i].id, &Drop);
}

void Pointer::Cancel() {
  for (PointerEvent& event : std::exchange(events, {})) {
    Drop(event);
    if (event.dragging && event.dragged) Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  }
}
