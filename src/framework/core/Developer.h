// Developer.h: is this a developer's run? "./play --developer" makes it one; whatever players must not have asks here.
//
//   if (Developer::On) …
#pragma once

struct Developer {
  static inline bool On = false;
};
