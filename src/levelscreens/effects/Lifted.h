// Lifted.h: draws parts of the level above all others, also above the dark layer of a lesson. They go back to their own
// layers with PutBack, or when this object is destroyed.
#pragma once
#include "engine/render/Renderer.h"

class Lifted {
 public:
  Lifted() = default;
  Lifted(const Lifted&) = delete;  // A copy would put the same parts back before their time.
  ~Lifted() { PutBack(); }
  void Lift(const Object* part);  // with all that hangs on it
  void PutBack();

 private:
  std::vector<std::pair<Ref<Renderer>, eSortingLayer>> renderers;  // each with its own layer
};
