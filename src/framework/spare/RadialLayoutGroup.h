// RadialLayoutGroup.h: places its children on an ellipse. 0 degrees is to the right, and angles grow counter-clockwise.
#pragma once
#include "engine/ui/Layout.h"

ENUM(RadialLayoutAligmentMode, Auto, Manually)

class RadialLayoutGroup : public LayoutGroup {
  FIELDS(RadialLayoutGroup)
  // Auto: the middle child stands at startAngle, and the others distanceAngle apart. Manually: the first child stands at
  // startAngle, and the others follow so that all together take the angle from minAngle to maxAngle.
  RadialLayoutAligmentMode alignmentMode = RadialLayoutAligmentMode::Auto;
  bool isClockwise = false;
  // The radii below count, and this object takes the ellipse's size. Otherwise the ellipse fills this object.
  bool useCustomRadius = false;
  float radiusX = 100, radiusY = 100;
  float minAngle = 0, maxAngle = 360, startAngle = 0, distanceAngle = 30;

  void Arrange(eAxis axis) override;
};
