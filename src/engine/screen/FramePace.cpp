#include "engine/screen/FramePace.h"

#include <algorithm>

void FramePace::FollowScreen(double secondsOfFrame) {
  frame = secondsOfFrame;
  isByScreen = true;
  picturesAhead = unheldUntil = 0;
  lateRooms = 0;
}

void FramePace::KeepOwnPace() {
  FollowScreen(OWN_FRAME);
  isByScreen = false;
}

void FramePace::OnDrawn(double now) {
  constexpr double SHARE_OF_LAST = 0.1;
  const double work = std::clamp(now - frameBegin, 0.0, frame);
  averageWork += (work - averageWork) * SHARE_OF_LAST;
}

double FramePace::PlanRequest(double now) {
  if (isByScreen) return nextRequest;  // PlanFrame has set it.
  const double begin = nextRequest;
  const double earliest = now - frame / 2;  // After a long frame the pace starts anew, without catching up.
  nextRequest = std::max(begin, earliest) + frame;
  return begin;
}

double FramePace::PlanFrame(double requested, double now) {
  const double sinceLastRoom = now - lastRoom;
  lastRoom = now;
  WatchDriver(sinceLastRoom, now);
  CountLateRoom(sinceLastRoom, now);

  // When to ask for the next room, in parts of a frame from now. Some drivers burn a core while they make the game wait, so
  // the game asks hardly earlier than there can be room.
  constexpr double IN_STEP = 0.93;
  constexpr double TOO_LATE =
      0.7;  // There was room at once, as after a long frame: shorter frames until the game has to wait again.
  constexpr double UNHELD = 0.97;
  constexpr double LEAST_WAIT = 0.02;
  const bool hadToWait = now - requested > frame * LEAST_WAIT;
  const double held = hadToWait ? IN_STEP : TOO_LATE;
  nextRequest = now + frame * (now < unheldUntil ? UNHELD : held);

  frameBegin = now + std::max(0.0, frame / 2 - averageWork);
  return frameBegin;
}

// Some drivers never make a game wait, or not while its window is covered. They show it by taking more pictures than any
// screen can have shown.
void FramePace::WatchDriver(double sinceLastRoom, double now) {
  constexpr double KEPT = 0.98;  // of the count, with each frame: what was long ago doesn't matter
  constexpr double MOST_AHEAD = 6, SECONDS_UNHELD = 10;
  picturesAhead = std::max(0.0, picturesAhead * KEPT + 1 - sinceLastRoom / frame);
  if (picturesAhead > MOST_AHEAD) unheldUntil = now + SECONDS_UNHELD;
}

void FramePace::CountLateRoom(double sinceLastRoom, double now) {
  constexpr double TOO_LONG = 1.5;  // in frames
  const bool isGameBusy = averageWork >= frame / 2;  // then the delay is the game's own
  const bool isLate = sinceLastRoom > frame * TOO_LONG && !isGameBusy;
  lateRooms = isLate ? lateRooms + 1 : 0;
  if (lateRooms <= 1) firstLateRoom = now;
}

double FramePace::SlowerFrame() const {
  constexpr int OFTEN_ENOUGH = 60;
  return lateRooms <= OFTEN_ENOUGH ? 0 : (lastRoom - firstLateRoom) / (lateRooms - 1);
}
