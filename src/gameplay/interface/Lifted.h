// Lifted.h: draws parts of the level in front of everything, also of what darkens it, until they are put back.
#pragma once
#include "engine/render/Renderer.h"

class Lifted {
 public:
  ~Lifted() { PutBack(); }
  void Lift(const Object* part);
  void PutBack();

 private:
  std::vector<std::pair<Ref<Renderer>, eSortingLayer>> renderers;  // with the layers that they have otherwise
};
