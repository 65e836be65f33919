// Input.h: what fingers, mouse and keys do. Read once at the start of a frame, and then the same for all of it: also a
// press and its release within one frame are both seen.
//
// Places are pixels of the frame, from its lower left corner. The mouse is a finger with number 0; its other buttons are
// numbers -1 (right) and -2 (middle).
#pragma once
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

ENUM(eKey, None, Escape, Return, Space, Backspace, Delete, Tab, Left, Right, Up, Down, Home, End, PageUp, PageDown, LeftShift,
     RightShift, LeftControl, RightControl, LeftAlt, RightAlt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W,
     X, Y, Z, Number0, Number1, Number2, Number3, Number4, Number5, Number6, Number7, Number8, Number9, F1, F2, F3, F4, F5, F6, F7,
     F8, F9, F10, F11, F12)

struct Touch {
  int id = 0;
  Vec2 position, lastPosition, pressPosition;
  bool down = false;  // pressed in this frame
  bool held = false;  // still pressed at its end
  bool up = false;    // released in this frame
  bool overInterface = false;
};

namespace Input {
// ---- The first finger, or the mouse. Without a finger it stays where it was last.
bool PointerDown();
bool PointerHeld();
bool PointerUp();
Vec2 PointerPosition();
// Is a widget under this finger, or under the mouse? As it was before any widget of this frame reacted.
bool PointerOverInterface(int id = 0);

// All that touch the screen, or have left it in this frame.
const std::vector<Touch>& Touches();
const Touch* FindTouch(int id);
Vec2 Wheel();  // steps, up and right positive
// Off: only the first finger counts.
void SetMultiTouch(bool on);

// ---- Keys. While somebody types a text, they belong to the text, and nobody else hears of them.
bool KeyDown(eKey key);  // pressed in this frame
bool KeyHeld(eKey key);
bool AnyKeyDown();       // a key, a finger or a button

// ---- Typing
// Opens the phone's keyboard, and collects typed text until it is off again. `place` stays free of the keyboard.
void SetTextInput(bool on, const Rect& place = {});
const std::string& TypedText();
bool KeyTyped(eKey key);  // pressed in this frame, or repeated by being held
bool TypingKeyHeld(eKey key);

// As long as one of these stands, nobody hears of anything new. It comes afterwards, but for touches older than a second.
class Hold {
 public:
  Hold();
  Hold(const Hold&) = delete;
  ~Hold();
};
bool Held();

// ---- From a script: what happens in the next frame, in this order.
void Press(Vec2 position, int id = 0);
void MoveTo(Vec2 position, int id = 0);
void Release(int id = 0);
void Scroll(Vec2 steps);
void PressKey(eKey key);
void ReleaseKey(eKey key);
void TypeText(const std::string& text);
// Forgets all fingers and keys.
void Reset();

// Set by the interface at the start of each frame. Without a finger of this number it is for the mouse.
void SetOverInterface(int id, bool over);
}  // namespace Input
