/*
 * Spreads the children over an ellipse around the object's middle. Arrange settles the radii
 * first, then the step between neighbours and the first angle, and places the children in one
 * pass.
 */
#include "framework/spare/RadialLayoutGroup.h"

ENUM_NAMES(RadialLayoutAligmentMode)
FIELDS_OF(RadialLayoutGroup, alignmentMode, isClockwise, useCustomRadius, radiusX, radiusY, minAngle, maxAngle, startAngle,
          distanceAngle)

void RadialLayoutGroup::Arrange(eAxis) {
  std::vector<Object*> members = Members();
  if (members.empty()) return;
  if (useCustomRadius) {
    object->SetSize({2 * radiusX, 2 * radiusY});
  } else {
    radiusX = object->Size().x / 2;
    radiusY = object->Size().y / 2;
  }
  const bool isManual = alignmentMode == RadialLayoutAligmentMode::Manually;
  const float gaps = float(members.size() - 1);
  float step = distanceAngle;
  // Both ends are taken: five children from 0 to 360 stand 90 degrees apart. A single child leaves
  // no gap to divide by.
  if (isManual) step = gaps > 0 ? (maxAngle - minAngle) / gaps : 0;
  if (isClockwise) step = -step;
  // Auto centres the row on startAngle: three children 30 degrees apart around 0 begin at -30.
  float angle = isManual ? startAngle : startAngle - step * gaps / 2;
  for (Object* child : members) {
    child->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    child->SetPivot({0.5f, 0.5f});
    child->SetLocalPosition(Direction(angle) * Vec2(radiusX, radiusY));
    angle += step;
  }
}
