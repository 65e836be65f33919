// DragStep.h: keeps one step for Undo for a whole drag, right before its first change. A click that moves nothing keeps none.
//
//   step.Begin();                          // The mouse is pressed.
//   if (!step.KeepOnceMoved(way)) return;  // In each frame of the drag, before anything is changed.
#pragma once
#include "engine/core/Math.h"

class DragStep {
 public:
  void Begin() { needBackUp = true; }
  // `way` is how far the drag has come since it began, in units of the world. Returns false as long as it hasn't moved.
  bool KeepOnceMoved(Vec2 way);

 private:
  bool needBackUp = true;  // The step isn't kept yet.
};
