#include "engine/ui/BentLabel.h"

FIELDS_OF(BentLabel, bow)

void BentLabel::Draw() {
  if (bow == 0) return Label::Draw();
  if (color.a <= 0 || Shown().empty()) return;
  TextLayout& text = Arranged();
  Bend(text, bow);
  text.Draw(object->World(), color);
  Bend(text, -bow);  // The layout keeps its letters, and expects them in straight lines.
}

// Letters lean with the bow, but stay upright. If they were turned, they would touch at their heads or feet, which hides
// apostrophes.
void BentLabel::Bend(TextLayout& text, float depth) const {
  const Rect box = object->LocalRect();
  const float middle = box.x + box.width / 2, half = std::max(1.0f, box.width / 2);
  text.Drawn().MoveCorners([=](Vec2 corner) {
    const float aside = (corner.x - middle) / half;  // 0 in the middle, 1 at the ends
    return Vec2(corner.x, corner.y - depth * aside * aside);
  });
}
