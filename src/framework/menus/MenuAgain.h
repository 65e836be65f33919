// MenuAgain.h: lets a menu that has made room for another one come back as it was, with the callbacks that it was given.
// Opened with the parameter Again, the menu gets InitAgain called; if it hasn't this function, Init with its former
// parameters.
//
//   BaseMenu::Show(identifier, {Again()});
#pragma once

struct Again {};

class IInitAgain {
 public:
  virtual ~IInitAgain() = default;
  // Refresh what the menu shows: it may have changed meanwhile.
  virtual void InitAgain() = 0;
};
