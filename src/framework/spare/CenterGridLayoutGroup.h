// CenterGridLayoutGroup.h: a grid that also aligns its last line if that is incomplete: of 7 cells in lines of 3, 3 and 1,
// the last one stands in the middle.
#pragma once
#include "engine/ui/GridLayout.h"

class CenterGridLayoutGroup : public GridLayout {
  FIELDS(CenterGridLayoutGroup)
  void Arrange(eAxis axis) override;
};
