// Developer.h: tells whether a developer runs the game. "./play --developer" says so. Everything that players must not have
// asks here.
//
//   if (Developer::On) …
#pragma once

struct Developer {
  static inline bool On = false;
};
