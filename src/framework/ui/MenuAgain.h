// MenuAgain.h: a menu that made room for another one comes back as it was, with the callbacks that it was given: it is asked for
// InitAgain, or for Init with its old parameters when it has none.
//
//   BaseMenu::Show(identifier, {Again()});
#pragma once

struct Again {};

class IInitAgain {
 public:
  virtual ~IInitAgain() = default;
  virtual void InitAgain() = 0;  // what it shows may have changed meanwhile
};
