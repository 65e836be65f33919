// CenterGridLayoutGroup.h: a grid whose last, incomplete line stands as the group is aligned: 7 cells in rows of 3, 3 and 1,
// with the last one in the middle.
#pragma once
#include "engine/ui/Layout.h"

class CenterGridLayoutGroup : public GridLayout {
  FIELDS(CenterGridLayoutGroup)
  void Arrange(int axis) override;
};
