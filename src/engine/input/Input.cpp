#include "engine/input/Input.h"

#include <bitset>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/WindowEvents.h"
#include "engine/ui/Pointer.h"

ENUM_NAMES(eKey)

namespace {
// ---- What has happened, but has not been taken into a frame yet

int holdCount = 0;       // how many Input::Hold there are
double secondsHeld = 0;  // how long input has been held back, since the start of the program

// Something that the player or the system did.
struct Change {
  enum eKind { Press, Move, Release, LetGoOfAll, Wheel, KeyDown, KeyRepeat, KeyUp, Type } kind;
  int id = 0;  // of the finger
  Vec2 at;     // where it is
  Vec2 steps;  // of the wheel
  eKey key = eKey::None;
  std::string text;
  double secondsHeldBefore = 0;  // `secondsHeld` as it happened: the difference tells how long it has waited
};
std::vector<Change> changes;  // in the order in which they happened

void Add(Change change) {
  change.secondsHeldBefore = secondsHeld;
  changes.push_back(std::move(change));
}

// ---- What holds for the present frame

struct State {
  std::vector<Touch> touches;
  Vec2 pointer, wheel;
  std::bitset<COUNT_OF<eKey>> held, down, typed;  // by key
  bool anyTouchDown = false, anyKeyDown = false;
  bool isMouseOverInterface = false;
  bool wantsText = false;  // SetTextInput is on
  bool isTyping = false;   // it was on as the frame began: all keys of this frame belong to the text
  std::string text;
};
State state;
bool hasMultiTouch = true;

Touch* TouchOf(int id) {
  for (Touch& touch : state.touches)
    if (touch.id == id) return &touch;
  return nullptr;
}

// Keys such as Backspace, which change a text or move in it.
bool IsForEditing(eKey key) { return key >= eKey::Return && key <= eKey::PageDown && key != eKey::Space; }

// After a stall one frame gets many changes at once. Some must wait for the next frame, or they would be lost or mixed up:
// - a second press of the same finger,
// - a movement of the mouse after its button was let go, which would move the place of the click,
// - keys such as Backspace among typed letters, since a frame can't tell in which order they came.
bool MustWait(const Change& change) {
  const Touch* touch = TouchOf(change.id);
  switch (change.kind) {
    case Change::Press: return touch && (touch->down || touch->up);
    case Change::Move: return touch && touch->up;
    case Change::KeyDown:
    case Change::KeyRepeat: return IsForEditing(change.key) && (!state.text.empty() || state.typed[size_t(change.key)]);
    case Change::Type:
      for (size_t key = 0; key < COUNT_OF<eKey>; key++)
        if (state.typed[key] && IsForEditing(eKey(key))) return true;
      return false;
    default: return false;
  }
}

// True for a press or the Escape key, if input has been held back for long since. What the player meant may be gone from the
// screen by now, and something else would be hit in its place.
bool IsOutdated(const Change& change) {
  constexpr double LONGEST = 1;  // seconds
  const bool isBack = change.kind == Change::KeyDown && change.key == eKey::Escape;
  const bool isAction = change.kind == Change::Press || isBack;
  return isAction && secondsHeld - change.secondsHeldBefore > LONGEST;
}

// From now on no finger is on the screen, and no key is held. A button that was pressed is not clicked.
void ForgetHeld() {
  Pointer::Cancel();
  state.touches.clear();
  state.held.reset();
}

void TakePress(const Change& change) {
  const bool isSecondFinger = change.id != 0 && TouchOf(0);
  if (isSecondFinger && !hasMultiTouch) return;
  if (!Pointer::Counts(change.at)) return;
  Touch* touch = TouchOf(change.id);
  if (!touch) touch = &state.touches.emplace_back();
  *touch = {
      .id = change.id, .position = change.at, .lastPosition = change.at, .pressPosition = change.at, .down = true, .held = true};
  state.anyTouchDown = true;
  if (change.id == 0) state.pointer = change.at;
}

// Takes something that has happened into the present frame.
void Apply(const Change& change) {
  if (IsOutdated(change)) return;
  size_t key = size_t(change.key);
  Touch* touch = TouchOf(change.id);
  switch (change.kind) {
    case Change::Press: TakePress(change); break;
    case Change::Move:
      if (change.id == 0) state.pointer = change.at;
      if (touch && touch->held) touch->position = change.at;
      break;
    case Change::Release:
      if (!touch || !touch->held) break;
      touch->held = false;
      touch->up = true;
      break;
    case Change::LetGoOfAll: ForgetHeld(); break;
    case Change::Wheel: state.wheel += change.steps; break;
    case Change::KeyDown:
      state.held[key] = true;
      state.down[key] = true;
      state.typed[key] = true;
      state.anyKeyDown = true;
      break;
    case Change::KeyRepeat: state.typed[key] = true; break;
    case Change::KeyUp: state.held[key] = false; break;
    case Change::Type: state.text += change.text; break;
  }
}

// ---- The step of the frame

// Forgets what has happened in the last frame. Fingers and keys that are still down stay so.
void BeginFrame() {
  std::erase_if(state.touches, [](const Touch& touch) { return !touch.held; });
  for (Touch& touch : state.touches) {
    touch.down = false;
    touch.up = false;
    touch.lastPosition = touch.position;
  }
  state.wheel = {};
  state.down.reset();
  state.typed.reset();
  state.anyTouchDown = false;
  state.anyKeyDown = false;
  state.isTyping = state.wantsText;
  state.text.clear();
}

void ReadInput() {
  BeginFrame();
  WindowEvents::Read();
  if (holdCount > 0) {
    secondsHeld += Clock::RealDeltaTime();
    return;
  }
  size_t taken = 0;
  while (taken < changes.size() && !MustWait(changes[taken])) {
    Apply(changes[taken]);
    taken++;
  }
  changes.erase(changes.begin(), changes.begin() + ptrdiff_t(taken));
}
Engine::Step readInput(ePhase::Input, &ReadInput, -10);  // before all that uses it
}  // namespace

Input::Hold::Hold() { holdCount++; }
Input::Hold::~Hold() { holdCount--; }
bool Input::Held() { return holdCount > 0; }

const std::vector<Touch>& Input::Touches() { return state.touches; }
const Touch* Input::FindTouch(int id) { return TouchOf(id); }
bool Input::PointerDown() {
  const Touch* touch = FindTouch(0);
  return touch && touch->down;
}
bool Input::PointerHeld() {
  const Touch* touch = FindTouch(0);
  return touch && (touch->held || touch->down);
}
bool Input::PointerUp() {
  const Touch* touch = FindTouch(0);
  return touch && touch->up;
}
Vec2 Input::PointerPosition() { return state.pointer; }
bool Input::PointerOverInterface(int id) {
  const Touch* touch = FindTouch(id);
  return touch ? touch->overInterface : state.isMouseOverInterface;
}
void Input::SetOverInterface(int id, bool over) {
  if (Touch* touch = TouchOf(id)) touch->overInterface = over;
  else state.isMouseOverInterface = over;
}
Vec2 Input::Wheel() { return state.wheel; }
void Input::SetMultiTouch(bool on) { hasMultiTouch = on; }

bool Input::KeyDown(eKey key) { return !state.isTyping && state.down[size_t(key)]; }
bool Input::KeyHeld(eKey key) { return !state.isTyping && TypingKeyHeld(key); }
bool Input::AnyKeyDown() { return state.anyTouchDown || (state.anyKeyDown && !state.isTyping); }
const std::string& Input::TypedText() { return state.text; }
bool Input::KeyTyped(eKey key) { return state.typed[size_t(key)]; }
bool Input::TypingKeyHeld(eKey key) { return state.held[size_t(key)] || state.down[size_t(key)]; }

void Input::SetTextInput(bool on, const Rect& place) {
  state.wantsText = on;
  WindowEvents::SetTextInput(on, place);
}

// ---- What happens

void Input::Press(Vec2 position, int id) { Add({.kind = Change::Press, .id = id, .at = position}); }
void Input::MoveTo(Vec2 position, int id) { Add({.kind = Change::Move, .id = id, .at = position}); }
void Input::Release(int id) { Add({.kind = Change::Release, .id = id}); }
void Input::LetGoOfAll() {
  ForgetHeld();
  Add({.kind = Change::LetGoOfAll});  // also of what is still waiting for its frame
}
void Input::Scroll(Vec2 steps) { Add({.kind = Change::Wheel, .steps = steps}); }
void Input::PressKey(eKey key) {
  if (key != eKey::None) Add({.kind = Change::KeyDown, .key = key});
}
void Input::RepeatKey(eKey key) { Add({.kind = Change::KeyRepeat, .key = key}); }
void Input::ReleaseKey(eKey key) { Add({.kind = Change::KeyUp, .key = key}); }
void Input::TypeText(const std::string& text) { Add({.kind = Change::Type, .text = text}); }
void Input::Reset() {
  if (state.wantsText) SetTextInput(false);
  state = {};
  changes.clear();
}
