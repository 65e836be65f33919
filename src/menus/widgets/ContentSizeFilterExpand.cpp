// ContentSizeFilterExpand.cpp: fits a background to a content.
#include "menus/widgets/ContentSizeFilterExpand.h"

FIELDS_OF(ContentSizeFilterExpand, background, expand)

void ContentSizeFilterExpand::Arrange(eAxis axis) {
  SizeFitter::Arrange(axis);
  background->SetSize(object->Size() + expand);
}
