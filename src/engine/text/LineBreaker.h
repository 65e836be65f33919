// LineBreaker.h: finds out where the lines of a text end. It measures everything in font sizes.
#pragma once
#include "engine/text/ShapedText.h"

struct TextLine {
  size_t first = 0, end = 0;  // its letters
  float width = 0;            // without the spaces at its end
  float scale = 0;            // of its largest letter
  // Where it lies. ArrangedText sets these two.
  float left = 0;
  float middle = 0;  // of its height
};

class LineBreaker {
 public:
  // Both must outlive it.
  LineBreaker(const std::vector<TextLetter>& letters, const TextStyle& style) : letters(letters), style(style) {}

  // Breaks the text into lines no longer than `maxWidth`, or only at line feeds (0). Gives the size of all of it.
  Vec2 Break(float maxWidth, std::vector<TextLine>& to) const;
  // Makes the lines from Break about equally long, so that no last word stands alone. Long texts don't gain by it.
  void Balance(float maxWidth, std::vector<TextLine>& lines) const;
  // True if a line ends inside a word, since that is longer than a line.
  bool BreaksWords(const std::vector<TextLine>& lines) const;
  // Of the line with this number.
  float HeightOf(const TextLine& line, size_t number) const;

 private:
  TextLine MakeLine(size_t first, size_t end) const;
  size_t PlaceToBreak(size_t first, size_t lastChance, size_t tooLong) const;

  const std::vector<TextLetter>& letters;
  const TextStyle& style;
};
