// Input.h: what the player does with fingers, mouse and keys.
//
//   if (Input::PointerDown()) Aim(Input::PointerPosition());
//   if (Input::KeyDown(eKey::Escape)) GoBack();
//
// It is read at the start of a frame, and stays the same for the whole frame. A finger that touches the screen and leaves it
// within one frame is down and up in that frame, so nothing is missed.
//
// Places are pixels of the frame, from its lower left corner. Each finger has a number, from 0. The buttons of the mouse
// count as fingers, too.
#pragma once
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

ENUM(eKey, None, Escape, Return, Space, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, PageUp, PageDown, LeftShift,
     RightShift, LeftControl, RightControl, LeftAlt, RightAlt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W,
     X, Y, Z, Number0, Number1, Number2, Number3, Number4, Number5, Number6, Number7, Number8, Number9, F1, F2, F3, F4, F5, F6, F7,
     F8, F9, F10, F11, F12)

struct Touch {
  int id = 0;  // the finger's number
  Vec2 position;
  Vec2 lastPosition;   // in the frame before
  Vec2 pressPosition;  // where the finger came down
  bool down = false;   // it has come down in this frame
  bool held = false;   // it is still down at the end of this frame
  bool up = false;     // it has left in this frame
  bool overInterface = false;
};

namespace Input {
constexpr int FIRST_FINGER = 0, LEFT_BUTTON = 0, RIGHT_BUTTON = -1, MIDDLE_BUTTON = -2;

// ---- The first finger, or the left button of the mouse

bool PointerDown();  // has come down in this frame
bool PointerHeld();
bool PointerUp();  // has left in this frame
// Where it was last, if no finger is on the screen.
Vec2 PointerPosition();
// True if a widget is under this finger, or under the mouse. Tells how it was before the widgets of this frame reacted.
bool PointerOverInterface(int id = 0);

// ---- All fingers

// Those on the screen, and those that have left it in this frame.
const std::vector<Touch>& Touches();
// Null when this finger isn't among them.
const Touch* FindTouch(int id);
// With `on` false, only the first finger counts.
void SetMultiTouch(bool on);
// By how many steps the mouse wheel was turned; up and right are positive.
Vec2 Wheel();

// ---- Keys. While the player types a text, these say that no key is pressed.

bool KeyDown(eKey key);  // pressed in this frame
bool KeyHeld(eKey key);
// A key, a finger or a mouse button has come down in this frame.
bool AnyKeyDown();

// ---- Typing, for input fields

// Begins to collect typed text, or ends it. On a phone it opens the keyboard, which leaves `place` free.
void SetTextInput(bool on, const Rect& place = {});
// What was typed in this frame.
const std::string& TypedText();
// The key was pressed in this frame, or repeated because it is held down.
bool KeyTyped(eKey key);
bool TypingKeyHeld(eKey key);

// ---- Holding input back

// While a Hold exists, all that the player does waits, and comes when the last Hold has gone. Only taps and steps back that
// have waited longer than a second are dropped: the player meant what was on the screen then.
class [[nodiscard]] Hold {
 public:
  Hold();
  Hold(const Hold&) = delete;
  ~Hold();
};
bool Held();

// ---- What happens, for WindowEvents.cpp, scripts and tests. It counts from the next frame on, in the order of the calls.

void Press(Vec2 position, int id = 0);
void MoveTo(Vec2 position, int id = 0);
void Release(int id = 0);
// No finger is on the screen any more, and no key is held. A button that was pressed is not clicked.
void LetGoOfAll();
void Scroll(Vec2 steps);
void PressKey(eKey key);
void RepeatKey(eKey key);  // It is held down while the player types.
void ReleaseKey(eKey key);
void TypeText(const std::string& text);
// Forgets all fingers and keys.
void Reset();

// ---- For Pointer.cpp, which sets this at the start of each frame. If no finger has this number, it is for the mouse.

void SetOverInterface(int id, bool over);
}  // namespace Input
