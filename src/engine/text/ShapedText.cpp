/*
 * Cuts a text into runs of one look, these at line feeds, and the rest where the reading direction
 * turns, and has the font shape each stretch. Letters keep the byte they came from, which ties
 * them to their direction and to the places where a line may end. The turns must be known before
 * letters are added, and the places to break are marked last.
 */
#include "engine/text/ShapedText.h"

#include <unicode/ubrk.h>

#include "engine/core/Text.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/ReadingOrder.h"

namespace {
// Tells where a line may end, in any language: Thai has no blanks between its words. There is one at a time, since all share
// what ICU needs for it.
class LineEnds {
 public:
  explicit LineEnds(const std::string& text) {
    UErrorCode error = U_ZERO_ERROR;
    // Opened by the first call only. Each object then points it at its own text, which must stay
    // alive as long as the object.
    static UBreakIterator* const shared = ubrk_open(UBRK_LINE, "", nullptr, 0, &error);
    places = shared;
    utext_openUTF8(&source, text.data(), int64_t(text.size()), &error);
    ubrk_setUText(places, &source, &error);
    next = ubrk_first(places);
  }
  ~LineEnds() { utext_close(&source); }

  // Moves on to this byte. True if a line may end there, or has been able to since the last call.
  bool MoveTo(size_t byte) {
    bool mayEnd = false;
    // In "ab cd" the places are 0, 3 and 5, so asking for bytes 0, 1 and 3 gives true, false and
    // true. Bytes must not go down, since places that were passed don't come back.
    while (next != UBRK_DONE && size_t(next) <= byte) {
      mayEnd = true;
      next = ubrk_next(places);
    }
    return mayEnd;
  }

 private:
  UText source = UTEXT_INITIALIZER;
  UBreakIterator* places;
  int32_t next;
};
}  // namespace

void ShapedText::Read(std::string_view text, const TextStyle& style) {
  letters.clear();
  rich.Read(text, style.rich ? RichText::eTags::Read : RichText::eTags::AreText);
  if (!style.font) return;
  turns = ReadingOrder::Turns(rich.plain);
  for (size_t run = 0; run < rich.runs.size(); run++) {
    const bool isLast = run + 1 == rich.runs.size();
    const size_t end = isLast ? rich.plain.size() : rich.runs[run + 1].start;
    size_t start = rich.runs[run].start;
    while (start < end) {
      // Without a line feed `find` gives npos, so the end of the run is taken. "a\nb" gives a
      // letter at 0, a line feed at 1 and a letter at 2.
      const size_t endOfLine = std::min(end, rich.plain.find('\n', start));
      AddLetters(run, start, endOfLine, style);
      if (endOfLine < end) AddLineFeed(run, endOfLine, style);
      start = endOfLine + 1;
    }
  }
  MarkPlacesToBreak();
}

float ShapedText::ScaleOf(size_t run, const TextStyle& style) const {
  const RichText::Run& look = rich.runs[run];
  // A fixed size of 30 in a text of size 20 gives 1.5.
  return look.fixedSize > 0 ? look.fixedSize / style.size : look.scale;
}

void ShapedText::AddLetters(size_t run, size_t start, size_t end, const TextStyle& style) {
  constexpr char32_t WIDE_SPACE = 0x3000;  // of Japanese and Chinese
  const RichText::Run& look = rich.runs[run];
  static std::vector<ShapedGlyph> glyphs;  // keeps its memory
  glyphs.clear();
  if (look.sprite) {
    const Vec2 picture = look.sprite->size;
    glyphs.push_back({nullptr, 0, uint32_t(start), PICTURE_HEIGHT * picture.x / picture.y, {}});
  } else {
    size_t from = start;
    while (from < end) {
      size_t to = from;
      while (to < end && TurnsAt(to) == TurnsAt(from)) to++;
      const bool isFromRight = TurnsAt(from) % 2 == 1;
      style.font->Shape(rich.plain, from, to, isFromRight, glyphs);
      from = to;
    }
  }

  for (const ShapedGlyph& glyph : glyphs) {
    size_t at = glyph.byte;
    const char32_t character = Text::Next(rich.plain, at);
    TextLetter& letter = letters.emplace_back();
    letter.glyph = glyph;
    // The last letter of a line gets the spacing too; LineBreaker::MakeLine takes it off the width
    // again.
    letter.glyph.advance += style.letterSpacing + (look.isBold ? BOLD : 0);
    letter.run = uint16_t(run);
    letter.scale = ScaleOf(run, style);
    letter.isSpace = character == ' ' || character == WIDE_SPACE;
    letter.turns = TurnsAt(glyph.byte);
  }
}

void ShapedText::AddLineFeed(size_t run, size_t byte, const TextStyle& style) {
  TextLetter& lineFeed = letters.emplace_back();
  lineFeed.glyph = {nullptr, 0, uint32_t(byte), 0, {}};
  lineFeed.run = uint16_t(run);
  // An empty line has no other letter, so this gives it its height.
  lineFeed.scale = ScaleOf(run, style);
  lineFeed.isSpace = true;
  lineFeed.endsLine = true;
}

void ShapedText::MarkPlacesToBreak() {
  LineEnds lineEnds(rich.plain);
  for (TextLetter& letter : letters) {
    if (letter.endsLine) continue;
    const bool mayLineEnd = lineEnds.MoveTo(letter.glyph.byte);
    // A space uses up the chance without being marked, as LineBreaker lets spaces run past the end
    // of a line. Of several glyphs with the same byte only the first is marked.
    letter.mayBreakBefore = mayLineEnd && !letter.isSpace;
  }
}
