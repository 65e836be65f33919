#include "engine/input/WindowEvents.h"

#include <SDL.h>

#include "engine/core/Engine.h"
#include "engine/input/Away.h"
#include "engine/screen/Device.h"
#include "engine/screen/GameWindow.h"

namespace {
// ---- Keys

// A letter's key is the one on which the player's keyboard layout writes this letter. Only a letter that the layout doesn't
// have, as in a Russian one, is found where an American keyboard has it.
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

// ---- Places and fingers

// Window units to pixels of the frame.
Vec2 PixelAt(float x, float y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(GameWindow::Handle(), &width, &height);
  Int2 frame = Device::FrameSize();
  return {x / float(width) * float(frame.x), (1 - y / float(height)) * float(frame.y)};
}

// SDL gives fingers any numbers, and the game counts them from 0. Here the index is the game's number, and the value that of
// SDL.
constexpr SDL_FingerID NO_FINGER = -1;
std::vector<SDL_FingerID> fingerIds;

// Gives a finger that has just come down the lowest free number.
int AddFinger(SDL_FingerID finger) {
  auto place = std::ranges::find(fingerIds, NO_FINGER);
  if (place == fingerIds.end()) place = fingerIds.insert(place, NO_FINGER);
  *place = finger;
  return int(place - fingerIds.begin());
}

void FingerChanged(const SDL_TouchFingerEvent& event) {
  const Int2 frame = Device::FrameSize();
  const Vec2 at = {event.x * float(frame.x), (1 - event.y) * float(frame.y)};
  if (event.type == SDL_FINGERDOWN) return Input::Press(at, AddFinger(event.fingerId));
  const auto place = std::ranges::find(fingerIds, event.fingerId);
  if (place == fingerIds.end()) return;  // It came down before the game was seen.
  const int id = int(place - fingerIds.begin());
  Input::MoveTo(at, id);
  if (event.type != SDL_FINGERUP) return;
  Input::Release(id);
  *place = NO_FINGER;
}

// ---- The mouse

// The mouse buttons that were down when another window took the focus, as SDL's bits. If the player lets go of them there,
// SDL doesn't hear of it. It believes that they are still pressed, and so doesn't tell of the next press in the game, but
// only of its end.
Uint32 heldElsewhere = 0;
bool hasFocus = true;

void ButtonChanged(const SDL_MouseButtonEvent& event) {
  const Uint32 bit = SDL_BUTTON(event.button);
  const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
  const bool wasPressMissed = !isDown && hasFocus && (heldElsewhere & bit);
  heldElsewhere &= ~bit;
  int id = Input::LEFT_BUTTON;
  switch (event.button) {
    case SDL_BUTTON_LEFT: break;
    case SDL_BUTTON_RIGHT: id = Input::RIGHT_BUTTON; break;
    case SDL_BUTTON_MIDDLE: id = Input::MIDDLE_BUTTON; break;
    default: return;  // The game has no use for the buttons at the side.
  }
  if (isDown || wasPressMissed) Input::Press(PixelAt(float(event.x), float(event.y)), id);
  if (!isDown) Input::Release(id);
}

void MouseMoved(const SDL_MouseMotionEvent& event) {
  for (int button : {Input::LEFT_BUTTON, Input::RIGHT_BUTTON, Input::MIDDLE_BUTTON})
    Input::MoveTo(PixelAt(float(event.x), float(event.y)), button);
}

// ---- The window

bool isMinimised = false;
bool isHidden = false;  // the window is minimised, or the screen is locked

void LetGoOfAll() {
  std::ranges::fill(fingerIds, NO_FINGER);
  Input::LetGoOfAll();
}

// While nobody can see the window the game stands still, as a phone's game in the background does.
void HideOrShow() {
  const bool isHiddenNow = isMinimised || Away::IsScreenLocked();
  if (isHidden == isHiddenNow) return;
  isHidden = isHiddenNow;
  Engine::SetPaused(isHidden);
  if (isHidden) LetGoOfAll();  // the game won't hear of fingers and keys that are let go meanwhile
}

void FocusLost() {
  hasFocus = false;
  heldElsewhere = SDL_GetMouseState(nullptr, nullptr);
  if (heldElsewhere != 0) LetGoOfAll();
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
      if (event.key.repeat) Input::RepeatKey(KeyOf(event.key.keysym));
      else Input::PressKey(KeyOf(event.key.keysym));
      break;
    case SDL_KEYUP: Input::ReleaseKey(KeyOf(event.key.keysym)); break;
    case SDL_TEXTINPUT: Input::TypeText(event.text.text); break;
    default: break;
  }
}

// While the window is hidden this doesn't return, so that the game stands still. The frame in which it was hidden ran to its
// end, so all is saved.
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

}  // namespace

void WindowEvents::Read() {
  if (!Device::IsWindowSeen()) return;
  WaitWhileHidden();
  SDL_Event event;
  while (SDL_PollEvent(&event)) Take(event);
  HideOrShow();
  Engine::SetFocused(hasFocus && !Away::Now());
}

void WindowEvents::SetTextInput(bool on, const Rect& place) {
  if (!Device::IsWindowSeen()) return;
  if (!on) {
    SDL_StopTextInput();
    return;
  }
  SDL_Rect rect{int(place.x), int(float(Device::FrameSize().y) - place.Top()), int(place.width), int(place.height)};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}
