// FramePace.h: decides when each frame begins, so that its picture is seen soon after the player's input was read.
//
// Drivers take pictures ahead of the screen, and make the game wait only when it draws one more. The input of that picture
// would be old by then. So the game first asks the driver whether it has room for another picture, which waits until there
// is some. Then the game sleeps for half a frame longer, and only then reads what the player does. Each frame goes like
// this:
//
//   …                                                // reads the input, updates, draws
//   pace.OnDrawn(now);
//   …                                                // hands the picture to the driver
//   SleepUntil(pace.PlanRequest(now));
//   …                                                // asks the driver for room, if the screen gives the pace
//   SleepUntil(pace.PlanFrame(requested, now));
//
// All times are seconds of one clock.
#pragma once

class FramePace {
 public:
  static constexpr double OWN_FRAME = 1 / 60.0;  // how long a frame lasts where no screen gives the pace

  void FollowScreen(double secondsOfFrame);
  void KeepOwnPace();
  bool IsByScreen() const { return isByScreen; }

  // The frame's work is done.
  void OnDrawn(double now);
  // When to ask the driver for room. If no screen gives the pace, the next frame begins then, without a request.
  double PlanRequest(double now);
  // When the next frame begins. The driver was asked at `requested`, and has had room since `now`.
  double PlanFrame(double requested, double now);

  // How long a frame lasts by now if the screen has become slower; else 0. Known after a second of frames that all come late
  // though they have little to do.
  double SlowerFrame() const;
  // The driver has not made the game wait lately, so nobody can tell how fast the screen is.
  bool IsUnheld() const { return lastRoom < unheldUntil; }

 private:
  void CountLateRoom(double sinceLastRoom, double now);
  void WatchDriver(double sinceLastRoom, double now);

  double frame = OWN_FRAME;
  bool isByScreen = false;

  double nextRequest = 0;
  double lastRoom = 0;  // when the driver last had room
  double frameBegin = 0;
  double averageWork = 0;  // of the latest frames: with the last one alone, movements would jerk after a long one

  double picturesAhead = 0;  // how many more the driver has taken lately than the screen can have shown
  double unheldUntil = 0;    // The driver is not expected to make the game wait until then.

  int lateRooms = 0;         // how often in a row there was room too late
  double firstLateRoom = 0;  // when that was so for the first time
};
