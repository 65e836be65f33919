#include "engine/ui/Label.h"

FIELDS_OF(Label, text, Optional(term), values, Optional(font), fontSize, minFontSize, align, place, lineSpacing, letterSpacing,
          wrap, shorten, rich)

namespace {
int languageRevision = 0;
void LanguageChanged() { languageRevision++; }
[[maybe_unused]] const bool following = (Terms::OnLanguageChanged.Add(&LanguageChanged), true);
}  // namespace

void Label::SetText(std::string_view to) {
  term.clear();
  if (text != to) text = to;
}

void Label::SetTerm(std::string_view to, const TermValues& with) {
  term = to;
  for (const auto& [name, value] : with) values.Set(name, value);
  revision = -1;
}

void Label::SetValue(const std::string& name, const std::string& value) {
  values.Set(name, value);
  revision = -1;
}

const std::string& Label::Shown() const {
  if (term.empty()) return text;
  if (revision != languageRevision) {
    shown = Terms::Get(term, values);
    revision = languageRevision;
  }
  return shown;
}

void Label::Prepare() const {
  TextStyle style;
  style.font = font;
  style.material = material;
  style.size = fontSize;
  style.minSize = minFontSize;
  style.lineSpacing = lineSpacing;
  style.letterSpacing = letterSpacing;
  style.align = align;
  style.place = place;
  style.wrap = wrap;
  style.shorten = shorten;
  style.rich = rich;
  layout.SetText(Shown(), style);
}

TextLayout& Label::Arranged() {
  Prepare();
  layout.Arrange(object->LocalRect());
  return layout;
}

void Label::Draw() {
  if (color.a <= 0 || Shown().empty()) return;
  Arranged().Draw(object->World(), color);
}

Vec2 Label::PreferredExtent(float maxWidth) const {
  Prepare();
  return layout.Preferred(maxWidth);
}

float Label::PreferredSize(int axis) const {
  if (Shown().empty()) return 0;
  return axis == 0 ? PreferredExtent().x : PreferredExtent(wrap ? object->Size().x : 0).y;
}
