// BentLabel.h: a title that follows the bow of its ribbon.
#pragma once
#include "engine/ui/Label.h"

class BentLabel : public Label {
  FIELDS(BentLabel)
  float bow = 0;  // by how much the ends of its rectangle hang lower than the middle

  void Draw() override;

 private:
  void Bend(TextLayout& letters, float by) const;
};
