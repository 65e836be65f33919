/*
 * Lets the base fit the content first, then cuts only a width above `maxWidth`.
 */
#include "menus/widgets/BoundedFitter.h"

FIELDS_OF(BoundedFitter, maxWidth)

void BoundedFitter::Arrange(eAxis axis) {
  SizeFitter::Arrange(axis);
  if (axis == eAxis::Horizontal && object->Size().x > maxWidth) object->SetWidth(maxWidth);
}
