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
  void Show(const PathController& path);

  bool isShown = false;  // The danger is announced only once in a level.
  bool isNearHole = false;
  Ref<Object> effect;
};
