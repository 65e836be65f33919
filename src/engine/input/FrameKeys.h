// FrameKeys.h: the keys that are pressed in the present frame, and the text that was typed in it.
#pragma once
#include <bitset>

#include "engine/input/Input.h"

class FrameKeys {
 public:
  // Keys that are still held stay so.
  void BeginFrame();

  void Press(eKey key);
  void Repeat(eKey key) { typed[size_t(key)] = true; }
  void Release(eKey key) { held[size_t(key)] = false; }
  void ReleaseAll() { held.reset(); }
  void Type(const std::string& letters) { text += letters; }

  // A frame can't tell in which order letters and keys such as Backspace came, nor how often such a key was pressed. What
  // these two refuse must wait for the next frame.
  bool CanPress(eKey key) const;
  bool CanType() const;

  bool IsDown(eKey key) const { return down[size_t(key)]; }
  // Also when it was let go within this frame.
  bool IsHeld(eKey key) const { return held[size_t(key)] || down[size_t(key)]; }
  // Pressed in this frame, or repeated because it is held down.
  bool IsTyped(eKey key) const { return typed[size_t(key)]; }
  bool AnyDown() const { return down.any(); }
  const std::string& Text() const { return text; }

 private:
  std::bitset<COUNT_OF<eKey>> held, down, typed;
  std::string text;
};
