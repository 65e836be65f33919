/*
 * Keeps one entry for each finger from its press until the BeginFrame after its release, so that
 * `up` can be read for a frame. Whoever applies changes asks CanPress and CanMove first.
 */
#include "engine/input/FrameTouches.h"

void FrameTouches::BeginFrame() {
  std::erase_if(touches, [](const Touch& touch) { return !touch.held; });
  for (Touch& touch : touches) {
    touch.down = false;
    touch.up = false;
    touch.lastPosition = touch.position;
  }
}

const Touch* FrameTouches::Find(int id) const {
  const auto found = std::ranges::find(touches, id, &Touch::id);
  return found == touches.end() ? nullptr : &*found;
}

// ---- What fingers do

void FrameTouches::Press(int id, Vec2 at) {
  Touch* touch = FindToChange(id);
  // A number that is still listed gets its old entry overwritten, so none occurs twice.
  if (!touch) touch = &touches.emplace_back();
  *touch = {.id = id, .position = at, .lastPosition = at, .pressPosition = at, .down = true, .held = true};
  if (id == Input::FIRST_FINGER) pointer = at;
}

void FrameTouches::Move(int id, Vec2 at) {
  // Also without an entry: the mouse moves with no button pressed.
  if (id == Input::FIRST_FINGER) pointer = at;
  Touch* touch = FindToChange(id);
  if (touch && touch->held) touch->position = at;
}

void FrameTouches::Release(int id) {
  Touch* touch = FindToChange(id);
  if (!touch || !touch->held) return;
  // `down` stays set, so a tap within one frame shows both down and up.
  touch->held = false;
  touch->up = true;
}

bool FrameTouches::CanPress(int id) const {
  const Touch* touch = Find(id);
  return !touch || (!touch->down && !touch->up);
}

bool FrameTouches::CanMove(int id) const {
  const Touch* touch = Find(id);
  // Without an entry, Move changes the pointer at most.
  return !touch || !touch->up;
}

// ---- Questions

bool FrameTouches::AnyDown() const { return std::ranges::any_of(touches, &Touch::down); }

void FrameTouches::SetOverInterface(int id, bool over) {
  if (Touch* touch = FindToChange(id)) touch->overInterface = over;
  else isMouseOverInterface = over;
}

bool FrameTouches::IsOverInterface(int id) const {
  const Touch* touch = Find(id);
  return touch ? touch->overInterface : isMouseOverInterface;
}
