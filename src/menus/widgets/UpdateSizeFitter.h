// UpdateSizeFitter.h: makes its object as long as those of its children that are shown, whenever it is told.
#pragma once
#include "engine/ui/Layout.h"
#include "framework/ui/BaseUIComp.h"

class UpdateSizeFitter : public BaseUIComp {
  FIELDS(UpdateSizeFitter)
  Ref<LayoutGroup> layoutGroup;  // its padding counts, its spacing does not
  bool isHorizontal = true;
  std::vector<Ref<Object>> lstChilds;

  void UpdateUI();
};
