// BentLabel.h: a title that follows the bow of its ribbon.
#pragma once
#include "engine/ui/Label.h"

class BentLabel : public Label {
  FIELDS(BentLabel)
  float bow = 0;  // how much lower than its middle the two ends of the title hang, in units

  void Draw() override;

 private:
  void Bend(TextLayout& text, float depth) const;
};
