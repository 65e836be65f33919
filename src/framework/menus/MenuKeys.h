// MenuKeys.h: hands keys to the top menu: Escape and the phone's back button, Return, and all others.
#pragma once

class MenuKeys {
 public:
  // Called once a frame.
  void Update();
  // The game's window takes the keys, or has lost them to another one.
  void SetFocused(bool isFocused) { focused = isFocused; }

 private:
  bool focused = true;
  double nextKeyTime = 0;  // Keys before this time are ignored, by Clock::RealTime.
};
