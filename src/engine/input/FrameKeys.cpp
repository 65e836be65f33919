/*
 * Holds keys as bits, of which only `held` outlasts a frame; callers ask CanPress and CanType
 * first, since Press and Type check nothing.
 */
#include "engine/input/FrameKeys.h"

void FrameKeys::BeginFrame() {
  down.reset();
  typed.reset();
  text.clear();
}

void FrameKeys::Press(eKey key) {
  held[size_t(key)] = true;
  down[size_t(key)] = true;
  typed[size_t(key)] = true;
}

// Keys such as Backspace, which change a text or move in it.
static bool IsForEditing(eKey key) { return key >= eKey::Return && key <= eKey::PageDown && key != eKey::Space; }

// With "ab" typed, Backspace waits, but A passes.
bool FrameKeys::CanPress(eKey key) const { return !IsForEditing(key) || (text.empty() && !IsTyped(key)); }

bool FrameKeys::CanType() const {
  for (size_t key = 0; key < COUNT_OF<eKey>; key++)
    if (typed[key] && IsForEditing(eKey(key))) return false;
  return true;
}
