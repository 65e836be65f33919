// UpdateSizeFitter.h: makes its object as long as the visible ones of `lstChilds` together. It does so only when UpdateUI is
// called.
#pragma once
#include "engine/ui/Layout.h"
#include "framework/ui/BaseUIComp.h"

class UpdateSizeFitter : public BaseUIComp {
  FIELDS(UpdateSizeFitter)
  Ref<LayoutGroup> layoutGroup;  // Its padding is added, but not its spacing.
  bool isHorizontal = true;
  std::vector<Ref<Object>> lstChilds;

  void UpdateUI();
};
