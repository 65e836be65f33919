// ShapedText.h: a text turned into letters, in the order in which they are read. Each letter knows its width, its look, and
// whether a line may end before it. How large the text is and where its lines end is decided later: see TextLayout.
#pragma once
#include "engine/text/RichText.h"
#include "engine/text/TextStyle.h"

struct TextLetter {
  ShapedGlyph glyph;  // without a face if it is a picture or a line feed
  uint16_t run = 0;  // its place in RichText::runs
  uint8_t turns = 0;  // how often the reading direction has changed: see ReadingOrder
  bool isSpace = false;
  bool mayBreakBefore = false;
  bool endsLine = false;  // It is a line feed.
  float scale = 1;  // of the font size

  float Width() const { return glyph.advance * scale; }  // in font sizes
  bool IsFromRight() const { return turns % 2 == 1; }
};

class ShapedText {
 public:
  static constexpr float PICTURE_HEIGHT = 1.15f;  // of pictures in a text, in font sizes
  static constexpr float BOLD = 0.03f;  // how much heavier bold letters are, likewise

  // Without a font there are no letters.
  void Read(std::string_view text, const TextStyle& style);
  const RichText& Rich() const { return rich; }
  const RichText::Run& LookOf(const TextLetter& letter) const { return rich.runs[letter.run]; }
  const std::vector<TextLetter>& Letters() const { return letters; }
  // Of the letters in a run.
  float ScaleOf(size_t run, const TextStyle& style) const;

 private:
  // Adds the letters of a part of the text that has one look and no line feeds.
  void AddLetters(size_t run, size_t start, size_t end, const TextStyle& style);
  void AddLineFeed(size_t run, size_t byte, const TextStyle& style);
  void MarkPlacesToBreak();
  uint8_t TurnsAt(size_t byte) const { return turns.empty() ? uint8_t(0) : turns[byte]; }

  RichText rich;
  std::vector<uint8_t> turns;  // for each byte; empty if all is read from the left
  std::vector<TextLetter> letters;
};
