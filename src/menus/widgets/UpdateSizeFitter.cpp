/*
 * Sums padding and child sizes along one axis into the object's width or height.
 */
#include "menus/widgets/UpdateSizeFitter.h"

FIELDS_OF(UpdateSizeFitter, layoutGroup, isHorizontal, lstChilds)

void UpdateSizeFitter::UpdateUI() {
  const Vec4& padding = layoutGroup->padding;  // left, bottom, right, top
  float size = isHorizontal ? padding.x + padding.z : padding.y + padding.w;
  // Padding of 10 and 10 with active children of 100 and 50 gives 170.
  for (const Ref<Object>& child : lstChilds)
    if (child->ActiveSelf()) size += isHorizontal ? child->Size().x : child->Size().y;
  if (isHorizontal) object->SetWidth(size);
  else object->SetHeight(size);
}
