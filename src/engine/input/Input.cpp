#include "engine/input/Input.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/FrameKeys.h"
#include "engine/input/FrameTouches.h"
#include "engine/input/Pointer.h"
#include "engine/input/WindowEvents.h"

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

FrameTouches touches;
FrameKeys keys;
Vec2 wheel;
bool hasMultiTouch = true;
bool wantsText = false;  // SetTextInput is on
bool isTyping = false;   // it was on as the frame began: all keys of this frame belong to the text

// After a stall one frame gets many changes at once. Some must wait for the next frame, or they would be lost or mixed up.
bool FitsIntoFrame(const Change& change) {
  switch (change.kind) {
    case Change::Press: return touches.CanPress(change.id);
    case Change::Move: return touches.CanMove(change.id);
    case Change::KeyDown:
    case Change::KeyRepeat: return keys.CanPress(change.key);
    case Change::Type: return keys.CanType();
    default: return true;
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
  touches.ForgetAll();
  keys.ReleaseAll();
}

void TakePress(const Change& change) {
  const bool isSecondFinger = change.id != Input::FIRST_FINGER && touches.Find(Input::FIRST_FINGER);
  if (isSecondFinger && !hasMultiTouch) return;
  if (Pointer::Counts(change.at)) touches.Press(change.id, change.at);
}

void Apply(const Change& change) {
  if (IsOutdated(change)) return;
  switch (change.kind) {
    case Change::Press: TakePress(change); break;
    case Change::Move: touches.Move(change.id, change.at); break;
    case Change::Release: touches.Release(change.id); break;
    case Change::LetGoOfAll: ForgetHeld(); break;
    case Change::Wheel: wheel += change.steps; break;
    case Change::KeyDown: keys.Press(change.key); break;
    case Change::KeyRepeat: keys.Repeat(change.key); break;
    case Change::KeyUp: keys.Release(change.key); break;
    case Change::Type: keys.Type(change.text); break;
  }
}

// ---- The step of the frame

void ReadInput() {
  touches.BeginFrame();
  keys.BeginFrame();
  wheel = {};
  isTyping = wantsText;
  WindowEvents::Read();
  if (holdCount > 0) {
    secondsHeld += Clock::RealDeltaTime();
    return;
  }
  size_t taken = 0;
  while (taken < changes.size() && FitsIntoFrame(changes[taken])) {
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

// ---- Fingers

const std::vector<Touch>& Input::Touches() { return touches.All(); }
const Touch* Input::FindTouch(int id) { return touches.Find(id); }
bool Input::PointerDown() {
  const Touch* touch = FindTouch(FIRST_FINGER);
  return touch && touch->down;
}
bool Input::PointerHeld() {
  const Touch* touch = FindTouch(FIRST_FINGER);
  return touch && (touch->held || touch->down);
}
bool Input::PointerUp() {
  const Touch* touch = FindTouch(FIRST_FINGER);
  return touch && touch->up;
}
Vec2 Input::PointerPosition() { return touches.PointerPosition(); }
bool Input::PointerOverInterface(int id) { return touches.IsOverInterface(id); }
void Input::SetOverInterface(int id, bool over) { touches.SetOverInterface(id, over); }
Vec2 Input::Wheel() { return wheel; }
void Input::SetMultiTouch(bool on) { hasMultiTouch = on; }

// ---- Keys

bool Input::KeyDown(eKey key) { return !isTyping && keys.IsDown(key); }
bool Input::KeyHeld(eKey key) { return !isTyping && keys.IsHeld(key); }
bool Input::AnyKeyDown() { return touches.AnyDown() || (keys.AnyDown() && !isTyping); }
const std::string& Input::TypedText() { return keys.Text(); }
bool Input::KeyTyped(eKey key) { return keys.IsTyped(key); }
bool Input::TypingKeyHeld(eKey key) { return keys.IsHeld(key); }

void Input::SetTextInput(bool on, const Rect& place) {
  wantsText = on;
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
  if (wantsText) SetTextInput(false);
  touches = {};
  keys = {};
  wheel = {};
  isTyping = false;
  changes.clear();
}
