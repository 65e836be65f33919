#include "engine/render/FramePace.h"

#include <algorithm>
#include <utility>

void FramePace::Set(double newFrame, bool nowByScreen) {
  frame = newFrame;
  byScreen = nowByScreen;
  ahead = alone = 0;
  late = 0;
}

void FramePace::Drawn(double now) {
  constexpr double SHARE = 0.1;
  work += (std::clamp(now - begun, 0.0, frame) - work) * SHARE;
}

// After a long frame the pace starts anew, without catching up.
double FramePace::Due(double now) {
  if (byScreen) return due;
  return std::exchange(due, std::max(due, now - frame / 2) + frame);
}

// Some drivers burn a core while they make the game wait, so the game asks for room hardly earlier than there can be any. If there was
// room at once, the game is late, as after a long frame: it then takes shorter frames until the driver has pictures ahead again. But some
// drivers never make a game wait, or not while its window is covered. They show it by taking more pictures than any screen can have shown.
double FramePace::Begin(double asked, double now) {
  constexpr double WAIT = 0.02, IN_STEP = 0.93, LATE = 0.7, ALONE = 0.97;  // of a frame
  constexpr double KEPT = 0.98, MOST = 6, AWHILE = 10, TOO_LONG = 1.5;
  double passed = now - std::exchange(room, now);
  ahead = std::max(0.0, ahead * KEPT + 1 - passed / frame);
  late = passed > frame * TOO_LONG && work < frame / 2 ? late + 1 : 0;
  if (late <= 1) lateSince = now;
  if (ahead > MOST) alone = now + AWHILE;
  due = now + frame * (now < alone ? ALONE : now - asked > frame * WAIT ? IN_STEP : LATE);
  return begun = now + std::max(0.0, frame / 2 - work);
}

double FramePace::Longer() const {
  constexpr int OFTEN = 60;
  return late <= OFTEN ? 0 : (room - lateSince) / (late - 1);
}
