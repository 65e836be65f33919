#include "engine/ui/BentLabel.h"

FIELDS_OF(BentLabel, bow)

// Letters lean with the bow but stay upright: turned ones would touch at their heads or feet, which hides apostrophes.
void BentLabel::Bend(TextLayout& letters, float by) const {
  Rect box = object->LocalRect();
  float middle = box.x + box.width / 2, reach = std::max(1.0f, box.width / 2);
  for (TextLayout::Part& part : letters.Parts())
    for (Vertex& corner : part.mesh.vertices) {
      float aside = (corner.position.x - middle) / reach;
      corner.position.y -= by * aside * aside;
    }
}

void BentLabel::Draw() {
  if (bow == 0) return Label::Draw();
  if (color.a <= 0 || Shown().empty()) return;
  TextLayout& letters = Arranged();
  Bend(letters, bow);
  letters.Draw(object->World(), color);
  Bend(letters, -bow);  // carets and links are those of straight lines
}
