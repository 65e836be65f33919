#include "engine/ui/Pointer.h"

#include "engine/core/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {
constexpr float DRAG_START = 14;  // units of a screen 1080 wide that a finger may stray in a tap

std::vector<PointerEvent> events;  // one for each finger that is down

Object* HitTree(Object* object, Vec2 point, bool blocks, bool top) {
  if (!object->ActiveInTree() || object->Ending() || !object->HasRect()) return nullptr;
  bool inside = true;
  bool graphic = false;
  Vec2 local = object->ToLocal(point);
  for (Component* component : object->Components()) {
    if (!component->Running()) continue;
    const TypeInfo& type = component->Type();
    if (type.Is(Canvas::StaticType())) {
      auto* canvas = static_cast<Canvas*>(component);
      if (!canvas->receivesTouches || (!top && canvas->overrideSorting)) return nullptr;
    } else if (type.Is(CanvasGroup::StaticType())) {
      auto* group = static_cast<CanvasGroup*>(component);
      blocks = group->blocksTouches && (blocks || group->ignoreParentGroups);
    } else if (type.Is(RectMask::StaticType())) {
      inside = static_cast<RectMask*>(component)->WorldRect().Contains(point);
    } else if (type.Is(Mask::StaticType())) {
      inside = object->LocalRect().Contains(local);
    } else if (type.Is(Graphic::StaticType())) {
      auto* widget = static_cast<Graphic*>(component);
      graphic |= widget->catchesTouches && object->LocalRect().Contains(local) && widget->Covers(local);
    }
  }
  if (inside)
    for (size_t i = object->Children().size(); i-- > 0;)
      if (Object* found = HitTree(object->Children()[i], point, blocks, false)) return found;
  return graphic && blocks ? object : nullptr;
}

bool BlockedAbove(const Object* object) {
  for (const Object* at = object->Parent(); at; at = at->Parent())
    if (CanvasGroup* group = at->Get<CanvasGroup>(); group && !group->blocksTouches) return true;
  return false;
}

void Hover(PointerEvent& event, Object* now) {
  Object* before = Pointer::FindTaker<IPointerEnter>(event.over);
  Object* entered = Pointer::FindTaker<IPointerEnter>(now);
  event.over = now;
  if (before == entered) return;
  if (before) Pointer::Send(before, &IPointerExit::OnPointerExit, event);
  if (entered) Pointer::Send(entered, &IPointerEnter::OnPointerEnter, event);
}

void Press(const Touch& touch) {
  PointerEvent event;
  event.id = touch.id;
  event.position = event.pressPosition = touch.pressPosition;
  event.canClick = true;
  Object* over = Pointer::Hit(touch.pressPosition, &event.camera);
  Hover(event, over);
  event.pressedOver = over;
  event.pressed = Pointer::FindTaker<IPointerDown>(over);
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerDown::OnPointerDown, event);
  else event.pressed = Pointer::FindTaker<IPointerClick>(over);
  event.dragged = Pointer::FindTaker<IDrag>(over);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IPotentialDrag::OnPotentialDrag, event);
  events.push_back(event);
}

void LetGo(PointerEvent& event) {
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  event.pressed = nullptr;
  event.canClick = false;
}

void MoveTo(PointerEvent& event, Vec2 position) {
  event.delta = position - event.position;
  event.position = position;
  if (event.delta == Vec2()) return;
  Hover(event, Pointer::Hit(position));
  if (!event.dragged) return;
  if (!event.dragging) {
    float threshold = event.useThreshold ? DRAG_START * (event.camera ? event.camera->PixelSize().x : 1080) / 1080 : 0;
    if ((position - event.pressPosition).Length() < threshold) return;
    event.dragging = true;
    Vec2 step = event.delta;
    event.delta = position - event.pressPosition;  // the whole way tells the direction
    Pointer::Send(event.dragged.Get(), &IBeginDrag::OnBeginDrag, event);
    event.delta = step;
  }
  if (event.pressed.Get() != event.dragged.Get()) LetGo(event);
  if (event.dragged) Pointer::Send(event.dragged.Get(), &IDrag::OnDrag, event);
}

void Release(PointerEvent& event) {
  Object* clicked = Pointer::FindTaker<IPointerClick>(event.over);
  bool click = event.canClick && clicked && clicked == event.pressed.Get();
  if (event.pressed) Pointer::Send(event.pressed.Get(), &IPointerUp::OnPointerUp, event);
  if (click) Pointer::Send(clicked, &IPointerClick::OnPointerClick, event);
  if (event.dragging && event.dragged) Pointer::Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  Hover(event, nullptr);
}

PointerEvent* EventOf(int id) {
  for (PointerEvent& event : events)
    if (event.id == id) return &event;
  return nullptr;
}

void Step() {
  // Handlers may cancel everything, so each event is worked on as a copy and put back.
  std::vector<Touch> touches = Input::Touches();
  for (const Touch& touch : touches) {
    if (touch.down) Press(touch);
    for (bool last : {false, true}) {
      PointerEvent* kept = EventOf(touch.id);
      if (!kept || (last && !touch.up)) continue;
      PointerEvent event = *kept;
      if (!last) MoveTo(event, touch.position);
      else Release(event);
      if (PointerEvent* still = EventOf(touch.id)) *still = event;
      if (last) std::erase_if(events, [&](const PointerEvent& each) { return each.id == touch.id; });
    }
  }
  if (Vec2 wheel = Input::Wheel(); wheel != Vec2()) {
    PointerEvent event;
    event.position = event.pressPosition = Input::PointerPosition();
    event.wheel = wheel;
    event.over = Pointer::Hit(event.position, &event.camera);
    if (Object* taker = Pointer::FindTaker<IScroll>(event.over)) Pointer::Send(taker, &IScroll::OnScroll, event);
  }
  const PointerEvent* first = EventOf(0);
  Input::SetPointerOverInterface(first ? bool(first->pressedOver) : Pointer::Hit(Input::PointerPosition()) != nullptr);
}
Engine::Step step(ePhase::Input, &Step, 10);
}  // namespace

Vec2 PointerEvent::WorldPosition() const {
  Camera* seen = camera ? camera.Get() : Camera::Main();
  return seen ? seen->ScreenToWorld(position) : position;
}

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

void Pointer::Cancel() {
  for (PointerEvent& event : std::exchange(events, {})) {
    LetGo(event);
    if (event.dragging && event.dragged) Send(event.dragged.Get(), &IEndDrag::OnEndDrag, event);
  }
}
