// ArrangedText.h: the letters of a text in their places in a box. All places are points of the space in which the box lies.
#pragma once
#include "engine/text/LineBreaker.h"

struct PlacedLetter : TextLetter {
  float x = 0;  // its left end
};

class ArrangedText {
 public:
  void Arrange(const ShapedText& text, const TextStyle& style, const Rect& box);

  float FontSize() const { return size; }  // at which the text fits
  const std::vector<TextLine>& Lines() const { return lines; }
  // In the order in which they are read. If the text was shortened, "…" is the last one.
  const std::vector<PlacedLetter>& Letters() const { return letters; }

  Rect Bounds() const;
  // The place of the link under this point in RichText::links; -1 if there is none.
  int LinkAt(Vec2 point, const ShapedText& text) const;
  // Where the caret stands before the letter that begins at this byte: in the middle of the line's height.
  Vec2 CaretAt(size_t byte) const;
  // The byte whose caret is nearest to a point.
  size_t ByteAt(Vec2 point) const;

 private:
  bool IsTooLarge(Vec2 taken) const;
  float LargestSizeThatFits(const LineBreaker& breaker, const TextStyle& style);
  void Shorten(const LineBreaker& breaker, const ShapedText& text, const TextStyle& style);
  void PlaceLines(const TextStyle& style);
  void PlaceLetters(const TextLine& line);

  float WidthOf(const TextLetter& letter) const { return letter.Width() * size; }
  float CaretBefore(const PlacedLetter& letter) const { return letter.x + (letter.IsFromRight() ? WidthOf(letter) : 0); }
  float CaretBehind(const PlacedLetter& letter) const { return letter.x + (letter.IsFromRight() ? 0 : WidthOf(letter)); }

  Rect box;
  eTextAlign align = eTextAlign::Center;
  float size = 0;
  size_t textEnd = 0;  // the byte behind the text
  std::vector<TextLine> lines;
  std::vector<PlacedLetter> letters;
};
