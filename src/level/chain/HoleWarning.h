// HoleWarning.h: warns the player when a chain comes near to its hole.
#pragma once
#include "engine/core/Ref.h"

class Object;
class PathController;

class HoleWarning {
 public:
  // To be called whenever the chain has moved.
  void Update(const PathController& path);

 private:
  void Announce(const PathController& path);

  bool isAnnounced = false;  // The danger is announced only once in a level, since the computer answers each time with a clock.
  bool isNearHole = false;
  Ref<Object> effect;  // glows in the hole whenever the chain is in danger
};
