#include "menus/widgets/BoundedFitter.h"

FIELDS_OF(BoundedFitter, maxWidth)

void BoundedFitter::Arrange(int axis) {
  SizeFitter::Arrange(axis);
  if (axis == 0 && object->Size().x > maxWidth) object->SetWidth(maxWidth);
}
