#include "engine/text/LineBreaker.h"

Vec2 LineBreaker::Break(float maxWidth, std::vector<TextLine>& to) const {
  constexpr float LITTLE_LONGER = 1.0001f;
  to.clear();
  Vec2 taken;
  size_t first = 0;  // of the line
  size_t lastChance = 0;  // the last letter before which the line may end
  float width = 0;  // of the line so far
  auto endLine = [&](size_t end) {
    const TextLine line = MakeLine(first, end);
    taken.x = std::max(taken.x, line.width);
    taken.y += HeightOf(line, to.size());
    to.push_back(line);
    first = end;
    width = 0;
  };

  for (size_t i = 0; i < letters.size(); i++) {
    const TextLetter& letter = letters[i];
    if (letter.mayBreakBefore) lastChance = i;
    auto isTooLong = [&] { return maxWidth > 0 && width + letter.Width() > maxWidth * LITTLE_LONGER; };
    while (isTooLong() && !letter.isSpace && i > first) {
      const size_t end = PlaceToBreak(first, lastChance, i);
      if (end == first) break;
      endLine(end);
      for (size_t moved = end; moved < i; moved++) width += letters[moved].Width();
    }
    width += letter.Width();
    if (letter.endsLine) endLine(i + 1);
  }
  const bool endsWithLineFeed = !letters.empty() && letters.back().endsLine;  // An empty line follows.
  if (first < letters.size() || endsWithLineFeed) endLine(letters.size());
  return taken;
}

// Where to end a line that begins at `first`, and in which the letter `tooLong` has no more room. Gives `first` if there is
// no place.
size_t LineBreaker::PlaceToBreak(size_t first, size_t lastChance, size_t tooLong) const {
  // A word that is longer than a line breaks anywhere, but signs that stand on a letter stay with it.
  size_t place = lastChance > first ? lastChance : tooLong;
  while (place > first && letters[place].glyph.byte == letters[place - 1].glyph.byte) place--;
  return place;
}

TextLine LineBreaker::MakeLine(size_t first, size_t end) const {
  TextLine line{first, end};
  float x = 0;
  for (size_t i = first; i < end; i++) {
    x += letters[i].Width();
    line.scale = std::max(line.scale, letters[i].scale);
    if (!letters[i].isSpace) line.width = x - style.letterSpacing * letters[i].scale;
  }
  if (line.scale == 0) line.scale = 1;
  return line;
}

float LineBreaker::HeightOf(const TextLine& line, size_t number) const {
  return Font::LINE_HEIGHT * line.scale * (number == 0 ? 1 : style.lineSpacing);
}

bool LineBreaker::BreaksWords(const std::vector<TextLine>& lines) const {
  return std::ranges::any_of(lines, [this](const TextLine& line) {
    if (line.first == 0 || line.first == letters.size()) return false;
    const bool isAfterLineFeed = letters[line.first - 1].endsLine;
    return !isAfterLineFeed && !letters[line.first].mayBreakBefore;
  });
}

void LineBreaker::Balance(float maxWidth, std::vector<TextLine>& lines) const {
  constexpr size_t MOST_LINES = 4;
  constexpr int TRIALS = 6;
  const size_t count = lines.size();
  if (count < 2 || count > MOST_LINES || BreaksWords(lines)) return;
  float tooShort = maxWidth / 2, longEnough = maxWidth;
  for (int i = 0; i < TRIALS; i++) {
    const float middle = (tooShort + longEnough) / 2;
    Break(middle, lines);
    const bool isLongEnough = lines.size() == count && !BreaksWords(lines);
    if (isLongEnough) longEnough = middle;
    else tooShort = middle;
  }
  Break(longEnough, lines);
}
