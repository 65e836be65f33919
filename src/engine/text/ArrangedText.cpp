/*
 * Gives the letters of a shaped text their places in a box, and answers questions about these
 * places. Arrange works in a fixed order: it finds the font size, breaks the lines at it, shortens
 * or balances them, and then places lines and letters. Widths of lines and letters are in parts of
 * the font size and become lengths in the box when multiplied by `size`. Lines hold ranges of
 * indexes into `letters`, which stays in reading order while `x` tells where a letter stands.
 * LinkAt, CaretAt and ByteAt read what the last Arrange left.
 */
#include "engine/text/ArrangedText.h"

#include <span>

#include "engine/text/ReadingOrder.h"

static constexpr float LITTLE_MORE = 1.001f;  // What is larger than its room by less than this still fits.

void ArrangedText::Arrange(const ShapedText& text, const TextStyle& style, const Rect& newBox) {
  box = newBox;
  align = style.align;
  textEnd = text.Rich().plain.size();
  letters.clear();
  for (const TextLetter& letter : text.Letters()) letters.push_back({letter});

  const LineBreaker breaker(text.Letters(), style);
  size = LargestSizeThatFits(breaker, style);
  const float maxWidth = box.width / size;
  // The search for the size uses `lines` for its trials and may have ended with one that was too
  // large, so the lines are broken again at the chosen size.
  const Vec2 taken = breaker.Break(style.wrap ? maxWidth : 0, lines) * size;
  if (style.shorten && IsTooLarge(taken)) Shorten(breaker, text, style);
  else if (style.wrap && style.align == eTextAlign::Center) breaker.Balance(maxWidth, lines);
  PlaceLines(style);
}

// ---- The font size

bool ArrangedText::IsTooLarge(Vec2 taken) const { return taken.x > box.width * LITTLE_MORE || taken.y > box.height * LITTLE_MORE; }

float ArrangedText::LargestSizeThatFits(const LineBreaker& breaker, const TextStyle& style) {
  auto fits = [&](float fontSize) {
    const Vec2 taken = breaker.Break(style.wrap ? box.width / fontSize : 0, lines) * fontSize;
    return !IsTooLarge(taken) && !breaker.BreaksWords(lines);
  };
  if (style.minSize <= 0 || fits(style.size)) return style.size;
  constexpr int TRIALS = 8;  // Each halves the range in which the size lies.
  // Halving from 20 to 40 tries 30, then 35 if 30 fits, and ends with a range of 20/256. The lower
  // end is not tried at first: when no trial fits, it is the answer, and Arrange may then shorten
  // the text.
  float fitting = std::min(style.minSize, style.size), tooLarge = style.size;
  for (int i = 0; i < TRIALS; i++) {
    const float middle = (fitting + tooLarge) / 2;
    if (fits(middle)) fitting = middle;
    else tooLarge = middle;
  }
  return fitting;
}

// ---- Too long texts

// Cuts off what has no room, and ends the text with "…".
void ArrangedText::Shorten(const LineBreaker& breaker, const ShapedText& text, const TextStyle& style) {
  float height = 0;
  size_t count = 0;  // of lines that fit
  for (; count < lines.size(); count++) {
    height += breaker.HeightOf(lines[count], count) * size;
    if (height > box.height * LITTLE_MORE) break;
  }
  // One line stays even in a box lower than a line, because the dots need a line to stand in.
  lines.resize(std::max(size_t(1), count));

  static const std::string DOTS = "…";
  std::vector<ShapedGlyph> dots;
  style.font->Shape(DOTS, 0, DOTS.size(), false, dots);

  // As many letters of the last line as have room beside the dots.
  const float maxWidth = box.width / size;
  TextLine& last = lines.back();
  float width = 0;
  size_t end = last.first;
  for (; end < last.end && !letters[end].endsLine; end++) {
    const float next = width + letters[end].Width();
    // The dots' room is kept free at each step: with room for 10, dots of 1 and letters of 2, four
    // letters stay, since a fifth would need 11.
    if (next + dots[0].advance > maxWidth) break;
    width = next;
  }
  // Neither blanks stand before the dots, nor a letter without all of its signs.
  auto isTornAt = [&](size_t at) { return at < last.end && letters[at].glyph.byte == letters[at - 1].glyph.byte; };
  while (end > last.first && (letters[end - 1].isSpace || isTornAt(end))) {
    width -= letters[end - 1].Width();
    end--;
  }

  PlacedLetter letter;
  letter.glyph = dots[0];
  // The dots take the byte of the first letter that is cut off, read before resize drops it. If
  // that is 12, CaretAt(12) stands before the dots and CaretAt(15) behind them.
  letter.glyph.byte = end < letters.size() ? letters[end].glyph.byte : uint32_t(textEnd);
  // The dots look like the letter before them.
  if (end > 0) letter.run = letters[end - 1].run;
  letter.scale = text.ScaleOf(letter.run, style);
  if (end > last.first) letter.turns = letters[end - 1].turns;
  letters.resize(end);
  letters.push_back(letter);
  last.end = letters.size();
  last.width = width + letter.Width();
}

// ---- Places

void ArrangedText::PlaceLines(const TextStyle& style) {
  float height = 0;
  for (TextLine& line : lines) {
    const float half = Font::LINE_HEIGHT * line.scale / 2 * size;
    const bool isFirst = height == 0;
    // With a size of 10 and a scale of 1, half a line is 6. At a spacing of 1.5 the second line
    // adds 6 * 2 to the 12 of the first, so the middles lie at -6 and -24: 18 apart, or 1.5 lines.
    height += half * (isFirst ? 1 : 2 * style.lineSpacing - 1);
    line.middle = -height;
    height += half;

    const float room = box.width - line.width * size;
    line.left = box.x;
    if (style.align == eTextAlign::Center) line.left = box.x + room / 2;
    if (style.align == eTextAlign::Right) line.left = box.x + room;
  }
  float top = box.Top();
  if (style.place == eTextPlace::Middle) top = box.y + (box.height + height) / 2;
  if (style.place == eTextPlace::Bottom) top = box.y + height;
  // The middles were measured down from the text's top, whose place can depend on the height of
  // all lines, so they move in a second pass.
  for (TextLine& line : lines) {
    line.middle += top;
    PlaceLetters(line);
  }
}

// Letters that are read from the right turn around here.
void ArrangedText::PlaceLetters(const TextLine& line) {
  size_t endOfWords = line.end;
  while (endOfWords > line.first && letters[endOfWords - 1].isSpace) endOfWords--;
  const std::span<PlacedLetter> words(letters.data() + line.first, endOfWords - line.first);
  float left = line.left, right = line.left;  // the two ends of what has its place
  auto addAtRight = [&](PlacedLetter& letter) {
    letter.x = right;
    right += WidthOf(letter);
  };
  auto addAtLeft = [&](PlacedLetter& letter) {
    left -= WidthOf(letter);
    letter.x = left;
  };

  const bool isAllFromLeft = std::ranges::all_of(words, [](const PlacedLetter& letter) { return letter.turns == 0; });
  if (isAllFromLeft) {
    for (PlacedLetter& letter : words) addAtRight(letter);
  } else {
    std::vector<uint8_t> turns;
    for (const PlacedLetter& letter : words) turns.push_back(letter.turns);
    for (int place : ReadingOrder::FromTheLeft(turns)) addAtRight(words[size_t(place)]);
  }
  // Blanks at the end of the line stand outside, on the side to which it is read.
  for (size_t i = endOfWords; i < line.end; i++) {
    // With the line's left end at 100, a blank 5 wide that is read from the right gets x = 95, and
    // the next one 90.
    if (letters[i].IsFromRight()) addAtLeft(letters[i]);
    else addAtRight(letters[i]);
  }
}

// ---- Answers

Rect ArrangedText::Bounds() const {
  if (lines.empty()) return {box.x, box.y, 0, 0};
  float left = lines[0].left, right = left;
  for (const TextLine& line : lines) {
    left = std::min(left, line.left);
    right = std::max(right, line.left + line.width * size);
  }
  const float half = Font::LINE_HEIGHT / 2 * size;
  const float top = lines.front().middle + half * lines.front().scale;
  const float bottom = lines.back().middle - half * lines.back().scale;
  return {left, bottom, right - left, top - bottom};
}

int ArrangedText::LinkAt(Vec2 point, const ShapedText& text) const {
  // With a small line spacing two lines can overlap at the point, so the search goes on when the
  // first of them has no link there.
  for (const TextLine& line : lines) {
    const bool isInLine = std::abs(point.y - line.middle) <= Font::LINE_HEIGHT / 2 * line.scale * size;
    if (!isInLine) continue;
    for (size_t i = line.first; i < line.end; i++) {
      const PlacedLetter& letter = letters[i];
      const bool isInLetter = point.x >= letter.x && point.x < letter.x + WidthOf(letter);
      const int link = text.LookOf(letter).link;
      if (isInLetter && link >= 0) return link;
    }
  }
  return -1;
}

Vec2 ArrangedText::CaretAt(size_t byte) const {
  if (lines.empty()) {
    const Vec2 middle = box.Center();
    if (align == eTextAlign::Center) return middle;
    return {align == eTextAlign::Left ? box.x : box.Right(), middle.y};
  }
  for (const TextLine& line : lines)
    for (size_t i = line.first; i < line.end; i++)
      if (letters[i].glyph.byte >= byte) return {CaretBefore(letters[i]), line.middle};
  const TextLine& last = lines.back();
  // In an empty line, `last.end - 1` would be a letter of the line before, or none at all.
  const bool isEmpty = last.first == last.end;
  return {isEmpty ? last.left : CaretBehind(letters[last.end - 1]), last.middle};
}

size_t ArrangedText::ByteAt(Vec2 point) const {
  if (lines.empty()) return 0;
  auto distanceOf = [&point](const TextLine& line) { return std::abs(line.middle - point.y); };
  const TextLine& line = *std::ranges::min_element(lines, {}, distanceOf);

  const size_t byteBehind = line.end < letters.size() ? letters[line.end].glyph.byte : textEnd;
  // This stays the answer for a line without letters, where no caret is tried.
  size_t nearest = byteBehind;
  float leastDistance = INFINITY;
  auto tryCaret = [&](float caret, size_t byte) {
    const float distance = std::abs(caret - point.x);
    if (distance >= leastDistance) return;
    leastDistance = distance;
    nearest = byte;
  };
  for (size_t i = line.first; i < line.end; i++) {
    const bool isSignOnLetter = i > line.first && letters[i].glyph.byte == letters[i - 1].glyph.byte;
    if (!isSignOnLetter) tryCaret(CaretBefore(letters[i]), letters[i].glyph.byte);
  }
  // Behind a letter that ends its line the next line begins, so the last caret offered here is the
  // one before that letter.
  const bool hasPlaceBehind = line.end > line.first && !letters[line.end - 1].endsLine;
  if (hasPlaceBehind) tryCaret(CaretBehind(letters[line.end - 1]), byteBehind);
  return nearest;
}
