// MoveableControl.h: the handle of one thing on a map. The designer drags it, and it moves, turns or scales the thing. The keys for
// that are listed in MoveableManager.h.
#pragma once
#include "tools/pathtool/DragStep.h"
#include "tools/pathtool/MapThing.h"
#include "tools/pathtool/WorldPicker.h"

class MoveableControl : public Component, public IWorldDrag {
  FIELDS(MoveableControl)
  MapThing thing;
  Ref<Object> target;  // The object that the session shows.

  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;

 private:
  enum eMode { Move, Turn, Scale } mode = Move;
  Vec2 pressedAt;
  Vec2 offset;  // From the place that was pressed to the thing.
  Vec2 before;  // Where the mouse was in the frame before.
  float turned = 0, scaled = 1;  // The angle in degrees and the scale, before they are rounded to steps.
  DragStep step;
};
