// Pointer.cpp: follows the fingers on the screen. Finger.cpp tells widgets what they do, and Pointer.Hit.cpp finds the
// widget under one.
#include "engine/input/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/Finger.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"

namespace {
// Those that are down. Widgets may cancel them all, so whoever works with one holds it.
std::vector<std::shared_ptr<Finger>> fingers;
SecondTap secondTap;
std::vector<Ref<Object>> mutedObjects;

// Before any widget reacts: what a touch opens or closes counts from the next frame on.
void TellInputWhatIsOverInterface() {
  for (const Touch& touch : Input::Touches()) {
    const Vec2 place = touch.down ? touch.pressPosition : touch.position;
    Input::SetOverInterface(touch.id, Pointer::Hit(place) != nullptr);
  }
  const bool isMouseFree = !Input::FindTouch(0);
  if (isMouseFree) Input::SetOverInterface(0, Pointer::Hit(Input::PointerPosition()) != nullptr);
}

void RemoveFinger(int id) {
  std::erase_if(fingers, [id](const std::shared_ptr<Finger>& finger) { return finger->Id() == id; });
}

void FollowTouch(const Touch& touch) {
  if (touch.down) {
    RemoveFinger(touch.id);
    fingers.push_back(std::make_shared<Finger>(touch, secondTap));
  }
  const auto found = std::ranges::find(fingers, touch.id, [](const std::shared_ptr<Finger>& finger) { return finger->Id(); });
  if (found == fingers.end()) return;  // It was cancelled.
  const std::shared_ptr<Finger> finger = *found;
  finger->Follow(touch);
  if (touch.up) RemoveFinger(touch.id);
}

void FollowWheel() {
  if (Input::Wheel() == Vec2()) return;
  PointerEvent event;
  event.position = event.pressPosition = Input::PointerPosition();
  event.wheel = Input::Wheel();
  Object* widget = Pointer::Hit(event.position, &event.camera);
  Object* taker = Pointer::IsMuted(widget) ? nullptr : Pointer::FindTaker<IScroll>(widget);
  if (taker) Pointer::Send(taker, &IScroll::OnScroll, event);
}

void FollowInput() {
  if (Input::Held()) secondTap.AddPause(Clock::RealDeltaTime());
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

bool Pointer::Counts(Vec2 pixel) { return secondTap.Counts(FindTaker<IPointerClick>(Hit(pixel)), pixel); }
void Pointer::CountAll(const Component* tool) { secondTap.CountAll(tool); }

void Pointer::Mute(const Object* object, bool mute) {
  std::erase_if(mutedObjects, [object](const Ref<Object>& muted) { return !muted || muted.Get() == object; });
  if (mute) mutedObjects.push_back(const_cast<Object*>(object));
}

bool Pointer::IsMuted(const Object* object) {
  if (!object) return false;
  return std::ranges::any_of(mutedObjects, [object](const Ref<Object>& muted) { return muted && object->IsChildOf(muted); });
}

void Pointer::LetGo(const Object* object) {
  for (size_t i = 0; i < fingers.size(); i++) {  // Widgets may cancel all of them.
    const std::shared_ptr<Finger> finger = fingers[i];
    finger->LetGoOf(object);
  }
}

void Pointer::Cancel() {
  const std::vector<std::shared_ptr<Finger>> cancelled = std::move(fingers);
  fingers.clear();
  for (const std::shared_ptr<Finger>& finger : cancelled) finger->Cancel();
}
