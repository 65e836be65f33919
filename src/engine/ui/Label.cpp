/*
 * Gives a text or a translated term to a TextLayout, which arranges, measures and draws it.
 * Translation is put off until Shown is called, and done again only after a new term, a new value
 * or a change of language. Each use hands the present style to the layout first, so fields may be
 * changed directly.
 */
#include "engine/ui/Label.h"

FIELDS_OF(Label, text, Optional(term), values, Optional(font), fontSize, minFontSize, align, place, lineSpacing, letterSpacing,
          wrap, shorten, rich)

// How often the player's language has changed. A label translates its term again when it sees another number.
static int LanguageChanges() {
  static int count = 0;
  static bool isListening = false;
  // Listens from the first call on. Earlier changes don't matter, as labels begin with
  // NOT_TRANSLATED, which no count equals.
  if (!isListening) Terms::OnLanguageChanged.Add([] { count++; });
  isListening = true;
  return count;
}

void Label::SetText(std::string_view to) {
  // Otherwise Shown would go on preferring the term.
  term.clear();
  if (text != to) text = to;
}

void Label::SetTerm(std::string_view to, const TermValues& with) {
  term = to;
  for (const auto& [name, value] : with) values.Set(name, value);
  shownInLanguage = NOT_TRANSLATED;
}

void Label::SetValue(const std::string& name, const std::string& value) {
  values.Set(name, value);
  shownInLanguage = NOT_TRANSLATED;
}

const std::string& Label::Shown() const {
  if (term.empty()) return text;
  // A label translated at count 0 does it again once the count is 1, and then keeps the result.
  if (shownInLanguage != LanguageChanges()) {
    translation = Terms::Get(term, values);
    shownInLanguage = LanguageChanges();
  }
  return translation;
}

void Label::UpdateLayout() const {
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
  UpdateLayout();
  // Uses the rectangle as it is now, so places that were asked for earlier may no longer hold
  // after a change of size.
  layout.Arrange(object->LocalRect());
  return layout;
}

void Label::Draw() {
  if (color.a <= 0 || Shown().empty()) return;
  Arranged().Draw(object->World(), color);
}

Vec2 Label::PreferredExtent(float maxWidth) const {
  UpdateLayout();
  return layout.Preferred(maxWidth);
}

float Label::PreferredSize(eAxis axis) const {
  if (Shown().empty()) return 0;
  if (axis == eAxis::Horizontal) return PreferredExtent().x;
  // Without wrapping, 0 sets no limit to the lines.
  return PreferredExtent(wrap ? object->Size().x : 0).y;  // The height follows from the width, which was set before.
}
