// RadialLayoutGroup.h: children on an ellipse. 0 degrees is to the right, angles grow counter-clockwise.
#pragma once
#include "engine/ui/Layout.h"

ENUM(RadialLayoutAligmentMode, Auto, Manually)

class RadialLayoutGroup : public LayoutGroup {
  FIELDS(RadialLayoutGroup)
  // Auto: the middle one at startAngle, the others distanceAngle apart. Manually: from startAngle on, as far apart as the
  // way from minAngle to maxAngle has room for.
  RadialLayoutAligmentMode alignmentMode = RadialLayoutAligmentMode::Auto;
  bool isClockwise = false;
  bool useCustomRadius = false;  // gives this object the size of the ellipse, else the ellipse has the object's
  float radiusX = 100, radiusY = 100;
  float minAngle = 0, maxAngle = 360, startAngle = 0, distanceAngle = 30;

  void Arrange(int axis) override;
};
