#include "engine/render/FramePace.h"

#include <algorithm>

void FramePace::Set(double newFrame, bool nowByScreen) {
  frame = newFrame;
  byScreen = nowByScreen;
}

void FramePace::Drawn(double now) {
  constexpr double SHARE = 0.1;
  work += (std::clamp(now - begun, 0.0, frame) - work) * SHARE;
}

// After a long frame the pace starts anew, without catching up.
double FramePace::Due(double now) {
  double at = due;
  due = std::max(due, now - frame / 2) + frame;
  return at;
}

// Some drivers burn a core while they make one wait, and some never do: so nobody asks much earlier than there can be room.
double FramePace::Begin(double now) {
  constexpr double NEARLY = 0.9;
  due = now + frame * NEARLY;
  return begun = now + std::max(0.0, frame / 2 - work);
}
