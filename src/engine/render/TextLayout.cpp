// TextLayout.cpp: a text becomes letters, letters become lines, and lines become quads. Each of these three steps is done again
// only when something before it has changed.
#include "engine/render/TextLayout.h"

#include <unicode/ubrk.h>

#include <span>

#include "engine/core/ReadingOrder.h"
#include "engine/core/Text.h"
#include "engine/render/Batch.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteShapes.h"

ENUM_NAMES(eTextAlign)
ENUM_NAMES(eTextPlace)

namespace {
constexpr float PICTURE_HEIGHT = 1.15f;  // in font sizes
constexpr int BOLD = 30;  // how much heavier bold letters are, in thousandths of the font size
constexpr float LITTLE_MORE = 1.001f;  // What is larger than its room by less than this still fits.

// Tells where a line may end, in any language: Thai has no blanks between its words. There is one at a time, since all share what
// ICU needs for it.
class LineEnds {
 public:
  explicit LineEnds(const std::string& text) {
    UErrorCode error = U_ZERO_ERROR;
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

void TextLayout::SetText(std::string_view newText, const TextStyle& newStyle) {
  if (isShaped && text == newText && askedStyle == newStyle) return;
  text = newText;
  askedStyle = newStyle;
  style = newStyle;
  if (!style.font) style.font = Font::Find("Text");
  rich.Read(text, style.rich ? RichText::eTags::Read : RichText::eTags::AreText);
  Shape();
  isShaped = bool(style.font);  // Without one, the next call looks for it again.
  isArranged = isBuilt = false;
  for (Measure& measure : measures) measure.maxWidth = -1;
}

// ---- From text to letters

void TextLayout::Shape() {
  letters.clear();
  if (!style.font) return;
  const std::vector<uint8_t> turns = ReadingOrder::Turns(rich.plain);
  for (size_t run = 0; run < rich.runs.size(); run++) {
    const bool isLast = run + 1 == rich.runs.size();
    const size_t end = isLast ? rich.plain.size() : rich.runs[run + 1].start;
    size_t start = rich.runs[run].start;
    while (start < end) {
      const size_t endOfLine = std::min(end, rich.plain.find('\n', start));
      AddLetters(run, start, endOfLine, turns);
      start = endOfLine;
      if (start == end) break;
      Letter& lineFeed = letters.emplace_back();
      lineFeed.glyph = {nullptr, 0, uint32_t(endOfLine), 0, {}};
      lineFeed.run = uint16_t(run);
      lineFeed.isSpace = true;
      lineFeed.endsLine = true;
      start++;
    }
  }
  MarkPlacesToBreak();
}

// Adds the letters of a stretch that has one look and no line feeds.
void TextLayout::AddLetters(size_t run, size_t start, size_t end, const std::vector<uint8_t>& turns) {
  constexpr char32_t WIDE_SPACE = 0x3000;  // of Japanese and Chinese
  auto turnsAt = [&turns](size_t byte) { return turns.empty() ? uint8_t(0) : turns[byte]; };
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
      while (to < end && turnsAt(to) == turnsAt(from)) to++;
      const bool isFromRight = turnsAt(from) % 2 == 1;
      style.font->Shape(rich.plain, from, to, isFromRight, glyphs);
      from = to;
    }
  }

  for (const ShapedGlyph& glyph : glyphs) {
    size_t at = glyph.byte;
    const char32_t character = Text::Next(rich.plain, at);
    Letter& letter = letters.emplace_back();
    letter.glyph = glyph;
    letter.glyph.advance += style.letterSpacing + (look.isBold ? BOLD / 1000.0f : 0);
    letter.run = uint16_t(run);
    letter.isSpace = character == ' ' || character == WIDE_SPACE;
    letter.turns = turnsAt(glyph.byte);
  }
}

void TextLayout::MarkPlacesToBreak() {
  LineEnds lineEnds(rich.plain);
  for (Letter& letter : letters) {
    if (letter.endsLine) continue;
    const bool mayLineEnd = lineEnds.MoveTo(letter.glyph.byte);
    letter.mayBreakBefore = mayLineEnd && !letter.isSpace;
  }
}

// ---- From letters to lines

Vec2 TextLayout::Break(float maxWidth, std::vector<Line>& to) const {
  constexpr float LITTLE_LONGER = 1.0001f;
  to.clear();
  Vec2 taken;
  size_t first = 0;  // of the line
  size_t lastChance = 0;  // the last letter before which the line may end
  float width = 0;  // of the line so far
  auto endLine = [&](size_t end) {
    const Line line = MakeLine(first, end);
    taken.x = std::max(taken.x, line.width);
    taken.y += Font::LINE_HEIGHT * line.scale * (to.empty() ? 1 : style.lineSpacing);
    to.push_back(line);
    first = end;
    width = 0;
  };

  for (size_t i = 0; i < letters.size(); i++) {
    const Letter& letter = letters[i];
    const float letterWidth = WidthInSizes(letter);
    if (letter.mayBreakBefore) lastChance = i;
    const bool isTooLong = maxWidth > 0 && width + letterWidth > maxWidth * LITTLE_LONGER;
    if (isTooLong && !letter.isSpace && i > first) {
      const size_t end = PlaceToBreak(first, lastChance, i);
      if (end > first) {
        endLine(end);
        for (size_t moved = end; moved < i; moved++) width += WidthInSizes(letters[moved]);
      }
    }
    width += letterWidth;
    if (letter.endsLine) endLine(i + 1);
  }
  const bool endsWithLineFeed = !letters.empty() && letters.back().endsLine;  // An empty line follows.
  if (first < letters.size() || endsWithLineFeed) endLine(letters.size());
  return taken;
}

// Where to end a line that begins at `first`, and in which the letter `tooLong` has no more room. Gives `first` if there is no
// place.
size_t TextLayout::PlaceToBreak(size_t first, size_t lastChance, size_t tooLong) const {
  // A word that is longer than a line breaks anywhere, but signs that stand on a letter stay with it.
  size_t place = lastChance > first ? lastChance : tooLong;
  while (place > first && letters[place].glyph.byte == letters[place - 1].glyph.byte) place--;
  return place;
}

TextLayout::Line TextLayout::MakeLine(size_t first, size_t end) const {
  Line line{first, end};
  float x = 0;
  for (size_t i = first; i < end; i++) {
    const float scale = ScaleOf(RunOf(letters[i]));
    x += letters[i].glyph.advance * scale;
    line.scale = std::max(line.scale, scale);
    if (!letters[i].isSpace) line.width = x - style.letterSpacing * scale;
  }
  if (line.scale == 0) line.scale = 1;
  return line;
}

Vec2 TextLayout::Preferred(float maxWidth) const {
  static std::vector<Line> measuredLines;  // keeps its memory
  if (!style.wrap) maxWidth = 0;
  Measure& measure = measures[maxWidth > 0 ? 1 : 0];
  if (measure.maxWidth != maxWidth) {
    measure.size = Break(maxWidth / style.size, measuredLines) * style.size;
    measure.maxWidth = maxWidth;
  }
  return measure.size;
}

void TextLayout::Arrange(const Rect& newBox) {
  if (isArranged && box == newBox) return;
  const bool mayLackLetters = style.shorten && isArranged;  // Shorten may have cut some off.
  if (mayLackLetters) Shape();
  box = newBox;
  size = LargestSizeThatFits();
  const Vec2 taken = BreakForBox(size);
  if (style.shorten && IsTooLarge(taken)) Shorten(box.width / size);
  else if (style.wrap && style.align == eTextAlign::Center) Balance(box.width / size);
  PlaceLines();
  isArranged = true;
  isBuilt = false;
}

Vec2 TextLayout::BreakForBox(float fontSize) { return Break(style.wrap ? box.width / fontSize : 0, lines) * fontSize; }

bool TextLayout::IsTooLarge(Vec2 taken) const { return taken.x > box.width * LITTLE_MORE || taken.y > box.height * LITTLE_MORE; }

bool TextLayout::TrySize(float fontSize) {
  const Vec2 taken = BreakForBox(fontSize);
  return !IsTooLarge(taken) && !BreaksWords();
}

float TextLayout::LargestSizeThatFits() {
  if (style.minSize <= 0 || TrySize(style.size)) return style.size;
  constexpr int TRIALS = 8;  // Each halves the range in which the size lies.
  float fitting = std::min(style.minSize, style.size), tooLarge = style.size;
  for (int i = 0; i < TRIALS; i++) {
    const float middle = (fitting + tooLarge) / 2;
    if (TrySize(middle)) fitting = middle;
    else tooLarge = middle;
  }
  return fitting;
}

bool TextLayout::BreaksWords() const {
  return std::ranges::any_of(lines, [this](const Line& line) {
    if (line.first == 0 || line.first == letters.size()) return false;
    const bool isAfterLineFeed = letters[line.first - 1].endsLine;
    return !isAfterLineFeed && !letters[line.first].mayBreakBefore;
  });
}

// Makes centered lines about equally long, so that no last word stands alone. Long texts don't gain by it.
void TextLayout::Balance(float maxWidth) {
  constexpr size_t MOST_LINES = 4;
  constexpr int TRIALS = 6;
  const size_t count = lines.size();
  if (count < 2 || count > MOST_LINES || BreaksWords()) return;
  float tooShort = maxWidth / 2, longEnough = maxWidth;
  for (int i = 0; i < TRIALS; i++) {
    const float middle = (tooShort + longEnough) / 2;
    Break(middle, lines);
    const bool isLongEnough = lines.size() == count && !BreaksWords();
    if (isLongEnough) longEnough = middle;
    else tooShort = middle;
  }
  Break(longEnough, lines);
}

void TextLayout::KeepLinesThatFit() {
  float height = 0;
  size_t count = 0;
  for (; count < lines.size(); count++) {
    height += Font::LINE_HEIGHT * lines[count].scale * (count > 0 ? style.lineSpacing : 1) * size;
    if (height > box.height * LITTLE_MORE) break;
  }
  lines.resize(std::max(size_t(1), count));
}

// Cuts off what has no room, and ends the text with "…".
void TextLayout::Shorten(float maxWidth) {
  KeepLinesThatFit();
  static const std::string DOTS = "…";
  std::vector<ShapedGlyph> dots;
  style.font->Shape(DOTS, 0, DOTS.size(), false, dots);

  // As many letters of the last line as have room beside the dots.
  Line& last = lines.back();
  float width = 0;
  size_t end = last.first;
  for (; end < last.end && !letters[end].endsLine; end++) {
    const float next = width + WidthInSizes(letters[end]);
    if (next + dots[0].advance > maxWidth) break;
    width = next;
  }
  // Neither blanks stand before the dots, nor a letter without all of its signs.
  auto isTornAt = [&](size_t at) { return at < last.end && letters[at].glyph.byte == letters[at - 1].glyph.byte; };
  while (end > last.first && (letters[end - 1].isSpace || isTornAt(end))) {
    width -= WidthInSizes(letters[end - 1]);
    end--;
  }

  Letter letter;
  letter.glyph = dots[0];
  letter.glyph.byte = end < letters.size() ? letters[end].glyph.byte : uint32_t(rich.plain.size());
  letter.run = end > 0 ? letters[end - 1].run : uint16_t(0);
  if (end > last.first) letter.turns = letters[end - 1].turns;
  letters.resize(end);
  letters.push_back(letter);
  last.end = letters.size();
  last.width = width + WidthInSizes(letter);
}

void TextLayout::PlaceLines() {
  float height = 0;
  for (Line& line : lines) {
    const float half = Font::LINE_HEIGHT * line.scale / 2 * size;
    const bool isFirst = height == 0;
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
  for (Line& line : lines) {
    line.middle += top;
    PlaceLetters(line);
  }
}

// Until now letters stood in the order in which they are read. Here those that are read from the right turn around.
void TextLayout::PlaceLetters(const Line& line) {
  size_t endOfWords = line.end;
  while (endOfWords > line.first && letters[endOfWords - 1].isSpace) endOfWords--;
  const std::span<Letter> words(letters.data() + line.first, endOfWords - line.first);
  float left = line.left, right = line.left;  // the two ends of what has its place
  auto addAtRight = [&](Letter& letter) {
    letter.x = right;
    right += WidthOf(letter);
  };
  auto addAtLeft = [&](Letter& letter) {
    left -= WidthOf(letter);
    letter.x = left;
  };

  const bool isAllFromLeft = std::ranges::all_of(words, [](const Letter& letter) { return letter.turns == 0; });
  if (isAllFromLeft) {
    for (Letter& letter : words) addAtRight(letter);
  } else {
    std::vector<uint8_t> turns;
    for (const Letter& letter : words) turns.push_back(letter.turns);
    for (int place : ReadingOrder::FromTheLeft(turns)) addAtRight(words[size_t(place)]);
  }
  // Blanks at the end of the line stand outside, on the side to which it is read.
  for (size_t i = endOfWords; i < line.end; i++) {
    if (letters[i].IsFromRight()) addAtLeft(letters[i]);
    else addAtRight(letters[i]);
  }
}

// ---- From lines to what is drawn

TextLayout::Part& TextLayout::PartFor(const Texture* texture, bool isLetters) {
  for (Part& part : parts)
    if (part.texture == texture) return part;
  return parts.emplace_back(Part{texture, isLetters, {}, {}});
}

void TextLayout::Build() {
  for (Part& part : parts) part.mesh.Clear();
  fontRevision = Font::Revision();
  topColor = style.material ? style.material->topColor : Color();
  bottomColor = style.material ? style.material->bottomColor : Color();
  for (const Line& line : lines)
    for (size_t i = line.first; i < line.end; i++) {
      const bool isLetter = letters[i].glyph.face;
      const bool isPicture = !isLetter && RunOf(letters[i]).sprite;
      if (isPicture) AddPicture(letters[i], line);
      if (isLetter) AddLetter(letters[i], line);
    }
  isBuilt = true;
}

void TextLayout::AddPicture(const Letter& letter, const Line& line) {
  const RichText::Run& run = RunOf(letter);
  const float fontSize = ScaleOf(run) * size;
  const float height = PICTURE_HEIGHT * fontSize, width = letter.glyph.advance * fontSize;
  Part& part = PartFor(run.sprite->texture.Get(), false);
  part.kept = run.sprite->texture;
  AddSprite(part.mesh, *run.sprite, {letter.x, line.middle - height / 2, width, height}, Color());
}

void TextLayout::AddLetter(const Letter& letter, const Line& line) {
  const GlyphOnPage glyph = Font::OnPage(letter.glyph);
  if (!glyph.texture) return;
  const RichText::Run& run = RunOf(letter);
  const float fontSize = ScaleOf(run) * size;
  const float capHeight = style.font->CapHeight() * fontSize;
  const float baseline = line.middle - style.font->CapHeight() * fontSize / 2;
  const Vec2 corner = letter.glyph.offset + glyph.place.Min();  // in font sizes, from the letter's origin
  const Rect place{letter.x + corner.x * fontSize, baseline + corner.y * fontSize, glyph.place.width * fontSize,
                   glyph.place.height * fontSize};
  const Color color = run.isColored ? run.color : Color();

  Mesh& mesh = PartFor(glyph.texture, true).mesh;
  const size_t first = mesh.vertices.size();
  mesh.Quad(place, glyph.uv, color);
  const bool isShaded = topColor != Color() || bottomColor != Color();
  for (Vertex& vertex : std::span(mesh.vertices).subspan(first)) {
    vertex.look = run.isColored;
    vertex.edge = run.isBold ? BOLD : 0;
    if (!isShaded) continue;
    const float up = Clamp01((vertex.position.y - baseline) / capHeight);  // from the foot to the head of capital letters
    vertex.tint = Tint(color * Lerp(bottomColor, topColor, up));
  }
}

std::vector<TextLayout::Part>& TextLayout::Parts() {
  const Material* material = style.material.Get();
  const bool hasSameColors = !material || (material->topColor == topColor && material->bottomColor == bottomColor);
  const bool mayLetterHaveArrived = fontRevision != Font::Revision();
  if (!isBuilt || mayLetterHaveArrived || !hasSameColors) Build();
  return parts;
}

// Each layer draws all letters once: the shadow, the glow and the outline of a material, then the letters themselves.
void TextLayout::Draw(const Affine& place, Color tint) {
  if (letters.empty() || tint.a <= 0) return;
  const Material* material = style.material.Get();
  Parts();
  auto drawLayer = [&](const Batch::GlyphLayer& layer) {
    for (const Part& part : parts)
      if (part.isLetters) Batch::DrawGlyphs(part.mesh, place, part.texture, layer, material);
  };
  auto faded = [&tint](Color color) { return color.WithAlpha(color.a * tint.a); };

  if (material) {
    const Material& m = *material;
    const float outline = m.weight + m.outlineWidth;
    if (m.shadowColor.a > 0)
      drawLayer({.grow = outline, .softness = m.shadowSoftness, .offset = m.shadowOffset * size, .tint = faded(m.shadowColor)});
    if (m.glowColor.a > 0) drawLayer({.grow = outline + m.glowWidth / 2, .softness = m.glowWidth, .tint = faded(m.glowColor)});
    if (m.outlineWidth > 0 && m.outlineColor.a > 0) drawLayer({.grow = outline, .tint = faded(m.outlineColor)});
  }
  drawLayer({.grow = material ? material->weight : 0, .tint = tint, .ownColors = true});

  for (Part& part : parts) {
    if (part.isLetters) continue;
    for (Vertex& vertex : part.mesh.vertices) vertex.tint = Color(1, 1, 1, tint.a);
    Batch::Draw(part.mesh, place, part.texture, material);
  }
}

// ---- Places in the text

Rect TextLayout::Bounds() const {
  if (lines.empty()) return {box.x, box.y, 0, 0};
  float left = lines[0].left, right = left;
  for (const Line& line : lines) {
    left = std::min(left, line.left);
    right = std::max(right, line.left + line.width * size);
  }
  const float half = Font::LINE_HEIGHT / 2 * size;
  const float top = lines.front().middle + half * lines.front().scale;
  const float bottom = lines.back().middle - half * lines.back().scale;
  return {left, bottom, right - left, top - bottom};
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
  for (const Line& line : lines) {
    const bool isInLine = std::abs(point.y - line.middle) <= Font::LINE_HEIGHT / 2 * line.scale * size;
    if (!isInLine) continue;
    for (size_t i = line.first; i < line.end; i++) {
      const Letter& letter = letters[i];
      const bool isInLetter = point.x >= letter.x && point.x < letter.x + WidthOf(letter);
      if (isInLetter && RunOf(letter).link >= 0) return rich.links[size_t(RunOf(letter).link)];
    }
  }
  return {};
}

Vec2 TextLayout::CaretAt(size_t byte) const {
  if (lines.empty()) {
    const Vec2 middle = box.Center();
    if (style.align == eTextAlign::Center) return middle;
    return {style.align == eTextAlign::Left ? box.x : box.Right(), middle.y};
  }
  for (const Line& line : lines)
    for (size_t i = line.first; i < line.end; i++)
      if (letters[i].glyph.byte >= byte) return {CaretBefore(letters[i]), line.middle};
  const Line& last = lines.back();
  const bool isEmpty = last.first == last.end;
  return {isEmpty ? last.left : CaretBehind(letters[last.end - 1]), last.middle};
}

size_t TextLayout::ByteAt(Vec2 point) const {
  if (lines.empty()) return 0;
  auto distanceOf = [&point](const Line& line) { return std::abs(line.middle - point.y); };
  const Line& line = *std::ranges::min_element(lines, {}, distanceOf);

  const size_t byteBehind = line.end < letters.size() ? letters[line.end].glyph.byte : rich.plain.size();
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
  const bool hasPlaceBehind = line.end > line.first && !letters[line.end - 1].endsLine;
  if (hasPlaceBehind) tryCaret(CaretBehind(letters[line.end - 1]), byteBehind);
  return nearest;
}
