// FramePace.h: when a picture's frame begins, so that it is seen soon after its input was read.
//
// Drivers take pictures ahead of the screen and let the game wait only as it draws one more, whose input is old by then. So the game
// first waits until there is room, then for half a frame longer, and only then reads what the player does. All times are seconds of
// one clock.
#pragma once

class FramePace {
 public:
  static constexpr double OWN = 1 / 60.0;  // of a frame, where no screen gives the pace

  void Set(double frame, bool byScreen);
  bool ByScreen() const { return byScreen; }

  // The frame's work is done.
  void Drawn(double now);
  // Its picture has been handed over: when to ask for room for the next one. Without a screen's pace the next frame begins then.
  double Due(double now);
  // There is room, for which the game has asked then: when the next frame begins.
  double Begin(double asked, double now);

  // Room keeps coming late though there is little work, so the screen has become slower: how long a frame lasts by now. 0: it hasn't.
  double Longer() const;
  // The driver hasn't made anybody wait lately.
  bool IsAlone() const { return room < alone; }

 private:
  double frame = OWN;
  bool byScreen = false;
  double due = 0, room = 0, begun = 0;
  double ahead = 0;  // pictures that the driver has taken beyond the screen's pace, lately
  double alone = 0;  // until then the driver is not expected to make anybody wait
  int late = 0;  // how often room has come late in a row
  double lateSince = 0;  // when it did for the first time of these
  double work = 0;  // that a frame takes, lately: were it only the last one's, movements would jerk after a long one
};
