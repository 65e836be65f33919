// ContentSizeFilterExpand.cpp: fits a background to a content.
#include "gameplay/interface/ContentSizeFilterExpand.h"

FIELDS_OF(ContentSizeFilterExpand, background, expand)

void ContentSizeFilterExpand::Arrange(eAxis axis) {
  SizeFitter::Arrange(axis);
  background->SetSize(object->Size() + expand);
}
