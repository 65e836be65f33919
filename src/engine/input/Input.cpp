#include "engine/input/Input.h"

#include <SDL.h>

#include <bitset>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/input/Away.h"
#include "engine/render/Device.h"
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
  Vec2 at;     // the place, or the steps of the wheel
  eKey key = eKey::None;
  std::string text;
  double secondsHeldBefore = secondsHeld;  // `secondsHeld` as it happened: the difference tells how long it has waited
};
std::vector<Change> changes;  // in the order in which they happened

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

// SDL gives fingers any numbers, and the game counts them from 0. Here the index is the game's number, and the value that of SDL.
constexpr SDL_FingerID NO_FINGER = -1;
std::vector<SDL_FingerID> fingers;

// From now on no finger is on the screen, and no key is held. A button that was pressed is not clicked.
void LetGoOfAll() {
  Pointer::Cancel();
  state.touches.clear();
  state.held.reset();
  std::ranges::fill(fingers, NO_FINGER);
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
    case Change::LetGoOfAll: LetGoOfAll(); break;
    case Change::Wheel: state.wheel += change.at; break;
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

// ---- What SDL tells

// A letter's key is the one on which the player's keyboard layout writes this letter. Only a letter that the layout doesn't have,
// as in a Russian one, is found where an American keyboard has it.
eKey KeyOf(const SDL_Keysym& key) {
  const auto keyOfLetter = [](int letter) { return eKey(int(eKey::A) + letter); };
  const SDL_Scancode code = key.scancode;
  if (key.sym >= SDLK_a && key.sym <= SDLK_z) return keyOfLetter(key.sym - SDLK_a);
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) {
    const int letter = code - SDL_SCANCODE_A;
    const bool isElsewhere = SDL_GetScancodeFromKey(SDLK_a + letter) != SDL_SCANCODE_UNKNOWN;
    return isElsewhere ? eKey::None : keyOfLetter(letter);
  }
  if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9) return eKey(int(eKey::Number1) + code - SDL_SCANCODE_1);
  if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12) return eKey(int(eKey::F1) + code - SDL_SCANCODE_F1);
  switch (code) {
    case SDL_SCANCODE_0: return eKey::Number0;
    case SDL_SCANCODE_ESCAPE:
    case SDL_SCANCODE_AC_BACK: return eKey::Escape;  // the phone's back button
    case SDL_SCANCODE_RETURN:
    case SDL_SCANCODE_KP_ENTER: return eKey::Return;
    case SDL_SCANCODE_SPACE: return eKey::Space;
    case SDL_SCANCODE_BACKSPACE: return eKey::Backspace;
    case SDL_SCANCODE_DELETE: return eKey::Delete;
    case SDL_SCANCODE_TAB: return eKey::Tab;
    case SDL_SCANCODE_LEFT: return eKey::Left;
    case SDL_SCANCODE_RIGHT: return eKey::Right;
    case SDL_SCANCODE_UP: return eKey::Up;
    case SDL_SCANCODE_DOWN: return eKey::Down;
    case SDL_SCANCODE_HOME: return eKey::Home;
    case SDL_SCANCODE_END: return eKey::End;
    case SDL_SCANCODE_PAGEUP: return eKey::PageUp;
    case SDL_SCANCODE_PAGEDOWN: return eKey::PageDown;
    case SDL_SCANCODE_LSHIFT: return eKey::LeftShift;
    case SDL_SCANCODE_RSHIFT: return eKey::RightShift;
    case SDL_SCANCODE_LCTRL: return eKey::LeftControl;
    case SDL_SCANCODE_RCTRL: return eKey::RightControl;
    case SDL_SCANCODE_LALT: return eKey::LeftAlt;
    case SDL_SCANCODE_RALT: return eKey::RightAlt;
    default: return eKey::None;
  }
}

// Window units to pixels of the frame.
Vec2 PixelAt(float x, float y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(Device::Window(), &width, &height);
  Int2 frame = Device::FrameSize();
  return {x / float(width) * float(frame.x), (1 - y / float(height)) * float(frame.y)};
}

// The numbers of the mouse buttons, as Input.h tells them.
int IdOfButton(Uint8 button) {
  if (button == SDL_BUTTON_LEFT) return 0;
  return button == SDL_BUTTON_RIGHT ? -1 : -2;
}

// The game's number of a finger. One that has just come down gets the lowest free number.
constexpr int UNKNOWN_FINGER = -100;
int IdOfFinger(SDL_FingerID finger, bool hasComeDown) {
  auto place = std::ranges::find(fingers, finger);
  if (place != fingers.end()) return int(place - fingers.begin());
  if (!hasComeDown) return UNKNOWN_FINGER;
  place = std::ranges::find(fingers, NO_FINGER);
  if (place == fingers.end()) place = fingers.insert(place, NO_FINGER);
  *place = finger;
  return int(place - fingers.begin());
}

bool isMinimised = false;
bool isHidden = false;  // the window is minimised, or the screen is locked
bool hasFocus = true;

// While nobody can see the window the game stands still, as a phone's game in the background does.
void HideOrShow() {
  const bool isHiddenNow = isMinimised || Away::IsScreenLocked();
  if (isHidden == isHiddenNow) return;
  isHidden = isHiddenNow;
  Engine::SetPaused(isHidden);
  if (isHidden) LetGoOfAll();  // the game won't hear of fingers and keys that are let go meanwhile
}

// The mouse buttons that were down when another window took the focus, as SDL's bits. If the player lets go of them there, SDL
// doesn't hear of it. It believes that they are still pressed, and so doesn't tell of the next press in the game, but only of its
// end.
Uint32 heldElsewhere = 0;

void FocusLost() {
  hasFocus = false;
  heldElsewhere = SDL_GetMouseState(nullptr, nullptr);
  if (heldElsewhere != 0) changes.push_back({.kind = Change::LetGoOfAll});
}

void ButtonChanged(const SDL_MouseButtonEvent& event) {
  const Uint32 bit = SDL_BUTTON(event.button);
  const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
  const bool wasPressMissed = !isDown && hasFocus && (heldElsewhere & bit);
  heldElsewhere &= ~bit;
  const int id = IdOfButton(event.button);
  if (isDown || wasPressMissed) Input::Press(PixelAt(float(event.x), float(event.y)), id);
  if (!isDown) Input::Release(id);
}

void MouseMoved(const SDL_MouseMotionEvent& event) {
  for (int button : {0, -1, -2}) Input::MoveTo(PixelAt(float(event.x), float(event.y)), button);
}

void FingerChanged(const SDL_TouchFingerEvent& event) {
  const Int2 frame = Device::FrameSize();
  const Vec2 at = {event.x * float(frame.x), (1 - event.y) * float(frame.y)};
  const bool hasComeDown = event.type == SDL_FINGERDOWN;
  const int id = IdOfFinger(event.fingerId, hasComeDown);
  if (hasComeDown) Input::Press(at, id);
  else Input::MoveTo(at, id);
  const bool hasLeft = event.type == SDL_FINGERUP && id != UNKNOWN_FINGER;
  if (!hasLeft) return;
  Input::Release(id);
  fingers[size_t(id)] = NO_FINGER;
}

void WindowChanged(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN: isMinimised = true; break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: isMinimised = false; break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: hasFocus = true; break;
    case SDL_WINDOWEVENT_FOCUS_LOST: FocusLost(); break;
    default: break;
  }
}

// SDL also tells of fingers as if they were a mouse. Those events are left out.
void Take(const SDL_Event& event) {
  Away::Take(event);
  switch (event.type) {
    case SDL_QUIT: Engine::Close(); break;
    case SDL_WINDOWEVENT: WindowChanged(event.window); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which != SDL_TOUCH_MOUSEID) ButtonChanged(event.button);
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID) MouseMoved(event.motion);
      break;
    case SDL_MOUSEWHEEL: Input::Scroll({event.wheel.preciseX, event.wheel.preciseY}); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: FingerChanged(event.tfinger); break;
    case SDL_KEYDOWN:
      if (event.key.repeat) changes.push_back({.kind = Change::KeyRepeat, .key = KeyOf(event.key.keysym)});
      else Input::PressKey(KeyOf(event.key.keysym));
      break;
    case SDL_KEYUP: Input::ReleaseKey(KeyOf(event.key.keysym)); break;
    case SDL_TEXTINPUT: Input::TypeText(event.text.text); break;
    default: break;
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

// While the window is hidden this doesn't return, so that the game stands still. The frame in which it was hidden ran to its end,
// so all is saved.
void WaitWhileHidden() {
  constexpr int LOOK_AGAIN = 100;  // milliseconds; no event tells that the screen is unlocked
  bool mustEnd = false;
  while (isHidden && !mustEnd) {
    SDL_Event event;
    if (SDL_WaitEventTimeout(&event, LOOK_AGAIN)) {
      Take(event);
      mustEnd = event.type == SDL_QUIT;
    }
    HideOrShow();
  }
}

void ReadWindow() {
  WaitWhileHidden();
  SDL_Event event;
  while (SDL_PollEvent(&event)) Take(event);
  HideOrShow();
  Engine::SetFocused(hasFocus && !Away::Now());
}

void ReadInput() {
  BeginFrame();
  if (Device::Window()) ReadWindow();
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
  if (!Device::Window()) return;
  if (!on) {
    SDL_StopTextInput();
    return;
  }
  SDL_Rect rect{int(place.x), int(float(Device::FrameSize().y) - place.Top()), int(place.width), int(place.height)};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}

// ---- From a script

void Input::Press(Vec2 position, int id) { changes.push_back({.kind = Change::Press, .id = id, .at = position}); }
void Input::MoveTo(Vec2 position, int id) { changes.push_back({.kind = Change::Move, .id = id, .at = position}); }
void Input::Release(int id) { changes.push_back({.kind = Change::Release, .id = id}); }
void Input::Scroll(Vec2 steps) { changes.push_back({.kind = Change::Wheel, .at = steps}); }
void Input::PressKey(eKey key) {
  if (key != eKey::None) changes.push_back({.kind = Change::KeyDown, .key = key});
}
void Input::ReleaseKey(eKey key) { changes.push_back({.kind = Change::KeyUp, .key = key}); }
void Input::TypeText(const std::string& text) { changes.push_back({.kind = Change::Type, .text = text}); }
void Input::Reset() {
  state = {};
  changes.clear();
}
