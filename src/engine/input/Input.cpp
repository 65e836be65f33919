#include "engine/input/Input.h"

#include <SDL.h>

#include <bitset>

#include "engine/core/Engine.h"
#include "engine/render/Device.h"

NAMES_OF(eKey, None, Escape, Return, Space, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, PageUp,
         PageDown, LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, A, B, C, D, E, F, G, H, I, J,
         K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Number0, Number1, Number2, Number3, Number4, Number5,
         Number6, Number7, Number8, Number9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12)

namespace {
struct State {
  std::vector<Touch> touches;
  Vec2 pointer, wheel;
  std::bitset<size_t(eKey::Count)> held, down;
  bool anyDown = false;
  bool overInterface = false;
  std::string typed;
};
State state;

// What scripts want to happen: each line becomes part of the next frame.
std::vector<std::function<void()>> scripted;

Touch& TouchOf(int id) {
  for (Touch& touch : state.touches)
    if (touch.id == id) return touch;
  state.touches.push_back({id});
  return state.touches.back();
}

void PressAt(Vec2 position, int id) {
  Touch& touch = TouchOf(id);
  touch = {id, position, position, position, true, true, false};
  state.anyDown = true;
  if (id == 0) state.pointer = position;
}

void MoveAt(Vec2 position, int id) {
  if (id == 0) state.pointer = position;
  for (Touch& touch : state.touches)
    if (touch.id == id && touch.held) touch.position = position;
}

void ReleaseOf(int id) {
  for (Touch& touch : state.touches)
    if (touch.id == id && touch.held) {
      touch.held = false;
      touch.up = true;
    }
}

void KeyChanged(eKey key, bool pressed) {
  if (key == eKey::None) return;
  state.held[size_t(key)] = pressed;
  if (!pressed) return;
  state.down[size_t(key)] = true;
  state.anyDown = true;
}

eKey KeyOf(SDL_Scancode code) {
  if (code >= SDL_SCANCODE_A && code <= SDL_SCANCODE_Z) return eKey(int(eKey::A) + code - SDL_SCANCODE_A);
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

// SDL numbers fingers as it likes; the game counts them from 0.
std::vector<SDL_FingerID> fingers;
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

void WindowChanged(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN: Engine::SetPaused(true); break;
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: Engine::SetPaused(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: Engine::SetFocused(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: Engine::SetFocused(false); break;
    default: break;
  }
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: Engine::Quit(); break;
    case SDL_WINDOWEVENT: WindowChanged(event.window); break;
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.which != SDL_TOUCH_MOUSEID)
        PressAt(PixelAt(float(event.button.x), float(event.button.y)), ButtonId(event.button.button));
      break;
    case SDL_MOUSEBUTTONUP:
      if (event.button.which != SDL_TOUCH_MOUSEID) ReleaseOf(ButtonId(event.button.button));
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID)
        for (int id : {0, -1, -2}) MoveAt(PixelAt(float(event.motion.x), float(event.motion.y)), id);
      break;
    case SDL_MOUSEWHEEL: state.wheel += Vec2(event.wheel.preciseX, event.wheel.preciseY); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      Int2 frame = Device::FrameSize();
      Vec2 at = {event.tfinger.x * float(frame.x), (1 - event.tfinger.y) * float(frame.y)};
      int id = FingerId(event.tfinger.fingerId, event.type == SDL_FINGERDOWN);
      if (event.type == SDL_FINGERDOWN) PressAt(at, id);
      else MoveAt(at, id);
      if (event.type == SDL_FINGERUP && id >= 0) {
        ReleaseOf(id);
        fingers[size_t(id)] = -1;
      }
      break;
    }
    case SDL_KEYDOWN: KeyChanged(KeyOf(event.key.keysym.scancode), true); break;
    case SDL_KEYUP: KeyChanged(KeyOf(event.key.keysym.scancode), false); break;
    case SDL_TEXTINPUT: state.typed += event.text.text; break;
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
  state.anyDown = false;
  state.typed.clear();

  if (Device::Window()) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Take(event);
  }
  for (auto& step : std::exchange(scripted, {})) step();
}
Engine::Step poll(ePhase::Input, &Poll, -10);
}  // namespace

const std::vector<Touch>& Input::Touches() { return state.touches; }
const Touch* Input::FindTouch(int id) {
  for (const Touch& touch : state.touches)
    if (touch.id == id) return &touch;
  return nullptr;
}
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
bool Input::PointerOverInterface() { return state.overInterface; }
void Input::SetPointerOverInterface(bool over) { state.overInterface = over; }
Vec2 Input::Wheel() { return state.wheel; }
bool Input::KeyDown(eKey key) { return state.down[size_t(key)]; }
bool Input::KeyHeld(eKey key) { return state.held[size_t(key)] || state.down[size_t(key)]; }
bool Input::AnyKeyDown() { return state.anyDown; }
const std::string& Input::TypedText() { return state.typed; }

void Input::SetTextInput(bool on, const Rect& place) {
  if (!Device::Window()) return;
  if (!on) {
    SDL_StopTextInput();
    return;
  }
  SDL_Rect rect{int(place.x), int(float(Device::FrameSize().y) - place.Top()), int(place.width), int(place.height)};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}

void Input::Press(Vec2 position, int id) {
  scripted.push_back([=] { PressAt(position, id); });
}
void Input::MoveTo(Vec2 position, int id) {
  scripted.push_back([=] { MoveAt(position, id); });
}
void Input::Release(int id) {
  scripted.push_back([=] { ReleaseOf(id); });
}
void Input::Scroll(Vec2 steps) {
  scripted.push_back([=] { state.wheel += steps; });
}
void Input::PressKey(eKey key) {
  scripted.push_back([=] { KeyChanged(key, true); });
}
void Input::ReleaseKey(eKey key) {
  scripted.push_back([=] { KeyChanged(key, false); });
}
void Input::TypeText(const std::string& text) {
  scripted.push_back([=] { state.typed += text; });
}
void Input::Reset() {
  state = {};
  scripted.clear();
}
