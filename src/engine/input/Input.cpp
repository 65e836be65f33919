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
int holds = 0;
double heldFor = 0;  // seconds for which any Hold has stood, since the start of the program

// Something that the player or the system did, and that no frame has seen yet.
struct Change {
  enum eKind { Press, Move, Release, LetGoOfAll, Wheel, KeyDown, KeyRepeat, KeyUp, Type } kind;
  int id = 0;
  Vec2 at;
  eKey key = eKey::None;
  std::string text;
  double heldBefore = heldFor;  // `heldFor` as it happened: the difference tells how long it has waited
};
std::vector<Change> coming;  // in the order in which they happened

struct State {
  std::vector<Touch> touches;
  Vec2 pointer, wheel;
  std::bitset<COUNT_OF<eKey>> held, down, typed;
  bool anyTouch = false, anyKey = false;
  bool mouseOverInterface = false;
  bool textInput = false;  // asked for
  bool typing = false;     // for the whole frame
  std::string text;
};
State state;
bool multiTouch = true;

Touch* TouchOf(int id) {
  for (Touch& touch : state.touches)
    if (touch.id == id) return &touch;
  return nullptr;
}

bool Edits(eKey key) { return key >= eKey::Return && key <= eKey::PageDown && key != eKey::Space; }

// After a stall one frame gets many changes at once, but it can show only one press of each finger. So these wait for the next frame: a
// second press of the same finger, which would be lost; a movement of the mouse after its button was let go, which would move the place of
// the click; and keys like Backspace among typed letters, since a frame can't tell in which order they came.
bool Waits(const Change& change) {
  const Touch* touch = TouchOf(change.id);
  if (change.kind == Change::Press) return touch && (touch->down || touch->up);
  if (change.kind == Change::Move) return touch && touch->up;
  if (change.kind == Change::KeyDown || change.kind == Change::KeyRepeat)
    return Edits(change.key) && (!state.text.empty() || state.typed[size_t(change.key)]);
  if (change.kind != Change::Type) return false;
  for (size_t key = 0; key < COUNT_OF<eKey>; key++)
    if (state.typed[key] && Edits(eKey(key))) return true;
  return false;
}

// The game was held up for more than a second since this press or Escape key. What the player meant may be gone from the screen by now, and
// something else would be hit in its place.
bool IsStale(const Change& change) {
  constexpr double LONG = 1;
  bool acts = change.kind == Change::Press || (change.kind == Change::KeyDown && change.key == eKey::Escape);
  return acts && heldFor - change.heldBefore > LONG;
}

// SDL numbers fingers as it likes; the game counts them from 0. Here each stands at its number of the game, or -1 when it has left.
std::vector<SDL_FingerID> fingers;

// As if nobody touched the game any more; what was pressed is let go without a click.
void LetGoOfAll() {
  Pointer::Cancel();
  state.touches.clear();
  state.held.reset();
  std::ranges::fill(fingers, -1);
}

void Apply(Change& change) {
  if (IsStale(change)) return;
  size_t key = size_t(change.key);
  Touch* touch = TouchOf(change.id);
  switch (change.kind) {
    case Change::Press:
      if (!multiTouch && change.id != 0 && TouchOf(0)) break;
      if (!Pointer::Counts(change.at)) break;
      if (!touch) touch = &state.touches.emplace_back();
      *touch = {change.id, change.at, change.at, change.at, true, true};
      state.anyTouch = true;
      if (change.id == 0) state.pointer = change.at;
      break;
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
    case Change::KeyDown: state.held[key] = state.down[key] = state.anyKey = true; [[fallthrough]];
    case Change::KeyRepeat: state.typed[key] = true; break;
    case Change::KeyUp: state.held[key] = false; break;
    case Change::Type: state.text += change.text; break;
  }
}

// A letter's key is the one on which the player's keyboard layout writes this letter. Only a letter that the layout doesn't have, as in a
// Russian one, is found where an American keyboard has it.
eKey KeyOf(const SDL_Keysym& key) {
  SDL_Scancode code = key.scancode;
  if (key.sym >= SDLK_a && key.sym <= SDLK_z) return eKey(int(eKey::A) + key.sym - SDLK_a);
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) {
    int letter = code - SDL_SCANCODE_A;
    return SDL_GetScancodeFromKey(SDLK_a + letter) == SDL_SCANCODE_UNKNOWN ? eKey(int(eKey::A) + letter) : eKey::None;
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

int ButtonId(Uint8 button) { return button == SDL_BUTTON_LEFT ? 0 : button == SDL_BUTTON_RIGHT ? -1 : -2; }

int FingerId(SDL_FingerID finger, bool pressed) {
  for (size_t i = 0; i < fingers.size(); i++)
    if (fingers[i] == finger) return int(i);
  if (!pressed) return -100;
  for (size_t i = 0; i < fingers.size(); i++)
    if (fingers[i] == -1) {
      fingers[i] = finger;
      return int(i);
    }
  fingers.push_back(finger);
  return int(fingers.size()) - 1;
}

// Nobody sees the window: it is minimised, or the screen is locked. The game stands still, like a phone's game in the background.
bool isMinimised = false, isHidden = false;
bool hasFocus = true;

void HideOrShow() {
  bool now = isMinimised || Away::IsScreenLocked();
  if (std::exchange(isHidden, now) == now) return;
  Engine::SetPaused(now);
  if (now) LetGoOfAll();  // nobody tells of fingers and keys that are let go meanwhile
}

// The mouse buttons that were down when another window took the focus, as bits of SDL. It hears nothing when the player lets go of them
// there, and takes them for pressed from then on. So it is silent about the next press in the game, too, and tells only its release.
Uint32 heldElsewhere = 0;

void FocusLost() {
  hasFocus = false;
  heldElsewhere = SDL_GetMouseState(nullptr, nullptr);
  if (heldElsewhere != 0) coming.push_back({.kind = Change::LetGoOfAll});
}

void ButtonChanged(const SDL_MouseButtonEvent& event) {
  Uint32 bit = SDL_BUTTON(event.button);
  bool wasPressUntold = event.type == SDL_MOUSEBUTTONUP && hasFocus && (heldElsewhere & bit);
  heldElsewhere &= ~bit;
  int id = ButtonId(event.button);
  if (event.type == SDL_MOUSEBUTTONDOWN || wasPressUntold) Input::Press(PixelAt(float(event.x), float(event.y)), id);
  if (event.type == SDL_MOUSEBUTTONUP) Input::Release(id);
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
      if (event.motion.which != SDL_TOUCH_MOUSEID)
        for (int id : {0, -1, -2}) Input::MoveTo(PixelAt(float(event.motion.x), float(event.motion.y)), id);
      break;
    case SDL_MOUSEWHEEL: Input::Scroll({event.wheel.preciseX, event.wheel.preciseY}); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      Int2 frame = Device::FrameSize();
      Vec2 at = {event.tfinger.x * float(frame.x), (1 - event.tfinger.y) * float(frame.y)};
      int id = FingerId(event.tfinger.fingerId, event.type == SDL_FINGERDOWN);
      if (event.type == SDL_FINGERDOWN) Input::Press(at, id);
      else Input::MoveTo(at, id);
      if (event.type == SDL_FINGERUP && id >= 0) {
        Input::Release(id);
        fingers[size_t(id)] = -1;
      }
      break;
    }
    case SDL_KEYDOWN:
      if (event.key.repeat) coming.push_back({.kind = Change::KeyRepeat, .key = KeyOf(event.key.keysym)});
      else Input::PressKey(KeyOf(event.key.keysym));
      break;
    case SDL_KEYUP: Input::ReleaseKey(KeyOf(event.key.keysym)); break;
    case SDL_TEXTINPUT: Input::TypeText(event.text.text); break;
    default: break;
  }
}

void Poll() {
  std::erase_if(state.touches, [](const Touch& touch) { return !touch.held; });
  for (Touch& touch : state.touches) {
    touch.down = touch.up = false;
    touch.lastPosition = touch.position;
  }
  state.wheel = {};
  state.down.reset();
  state.typed.reset();
  state.anyTouch = state.anyKey = false;
  state.typing = state.textInput;
  state.text.clear();

  if (Device::Window()) {
    constexpr int LOOK_AGAIN = 100;  // milliseconds: no event tells that the screen is unlocked
    SDL_Event event;
    // The frame in which it was hidden ran to its end, and all is saved. Now the game stands still.
    for (bool waits = isHidden; waits && isHidden; HideOrShow()) {
      if (!SDL_WaitEventTimeout(&event, LOOK_AGAIN)) continue;
      Take(event);
      waits = event.type != SDL_QUIT;
    }
    while (SDL_PollEvent(&event)) Take(event);
    HideOrShow();
    Engine::SetFocused(hasFocus && !Away::Now());
  }
  if (holds > 0) heldFor += Clock::RealDeltaTime();
  size_t taken = 0;
  while (holds == 0 && taken < coming.size() && !Waits(coming[taken])) Apply(coming[taken++]);
  coming.erase(coming.begin(), coming.begin() + ptrdiff_t(taken));
}
Engine::Step poll(ePhase::Input, &Poll, -10);
}  // namespace

Input::Hold::Hold() { holds++; }
Input::Hold::~Hold() { holds--; }
bool Input::Held() { return holds > 0; }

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
  return touch ? touch->overInterface : state.mouseOverInterface;
}
void Input::SetOverInterface(int id, bool over) {
  if (Touch* touch = TouchOf(id)) touch->overInterface = over;
  else state.mouseOverInterface = over;
}
Vec2 Input::Wheel() { return state.wheel; }
void Input::SetMultiTouch(bool on) { multiTouch = on; }

bool Input::KeyDown(eKey key) { return !state.typing && state.down[size_t(key)]; }
bool Input::KeyHeld(eKey key) { return !state.typing && TypingKeyHeld(key); }
bool Input::AnyKeyDown() { return state.anyTouch || (state.anyKey && !state.typing); }
const std::string& Input::TypedText() { return state.text; }
bool Input::KeyTyped(eKey key) { return state.typed[size_t(key)]; }
bool Input::TypingKeyHeld(eKey key) { return state.held[size_t(key)] || state.down[size_t(key)]; }

void Input::SetTextInput(bool on, const Rect& place) {
  state.textInput = on;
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

void Input::Press(Vec2 position, int id) { coming.push_back({.kind = Change::Press, .id = id, .at = position}); }
void Input::MoveTo(Vec2 position, int id) { coming.push_back({.kind = Change::Move, .id = id, .at = position}); }
void Input::Release(int id) { coming.push_back({.kind = Change::Release, .id = id}); }
void Input::Scroll(Vec2 steps) { coming.push_back({.kind = Change::Wheel, .at = steps}); }
void Input::PressKey(eKey key) {
  if (key != eKey::None) coming.push_back({.kind = Change::KeyDown, .key = key});
}
void Input::ReleaseKey(eKey key) { coming.push_back({.kind = Change::KeyUp, .key = key}); }
void Input::TypeText(const std::string& text) { coming.push_back({.kind = Change::Type, .text = text}); }
void Input::Reset() {
  state = {};
  coming.clear();
}
