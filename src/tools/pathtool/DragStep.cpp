// DragStep.cpp: asks the path tool to keep a step.
#include "tools/pathtool/DragStep.h"

#include "tools/pathtool/EditPathManager.h"

bool DragStep::KeepOnceMoved(Vec2 way) {
  constexpr float LEAST = 0.001f;  // A shorter way is only a click.
  if (!needBackUp) return true;
  if (way.LengthSquared() < LEAST * LEAST) return false;
  Tool().BackupPathData();
  needBackUp = false;
  return true;
}
