#include "engine/render/TextLayout.h"

#include <unicode/ubrk.h>

#include <charconv>
#include <span>

#include "engine/core/ReadingOrder.h"
#include "engine/core/Text.h"
#include "engine/render/Batch.h"
#include "engine/render/Sprite.h"

ENUM_NAMES(eTextAlign)
ENUM_NAMES(eTextPlace)

namespace {
constexpr char LITERAL = '\x1b';        // the next character is no tag
constexpr float PICTURE_HEIGHT = 1.15f;
constexpr int BOLD = 30;                // thousandths of the font size

// Tells where a line may end, in any language: Thai has no blanks between its words.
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
  // Between the place that was asked for last and this one?
  bool HasUpTo(size_t byte) {
    bool any = false;
    for (; next != UBRK_DONE && size_t(next) <= byte; next = ubrk_next(places)) any = true;
    return any;
  }

 private:
  UText source = UTEXT_INITIALIZER;
  UBreakIterator* places;
  int32_t next;
};

float ToNumber(std::string_view text, float otherwise = 0) {
  float value = otherwise;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

bool ParseColor(std::string_view text, Color& color) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  uint32_t value = 0;
  auto end = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
  if (end.ptr != text.data() + text.size()) return false;
  color = text.size() == 7 ? Color::Hex(value) : Color::Hex(value >> 8, float(value & 255) / 255);
  return true;
}

// `size=80%` to its name and value; quotes around the value are dropped.
void SplitTag(std::string_view tag, std::string_view& name, std::string_view& value) {
  size_t end = tag.find_first_of("= ");
  name = tag.substr(0, end);
  size_t equals = tag.find('=');
  value = equals == std::string_view::npos ? std::string_view() : tag.substr(equals + 1);
  if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front())
    value = value.substr(1, value.size() - 2);
}

Res<Sprite> FindPicture(std::string_view name) {
  if (!name.empty() && name.find_first_not_of("0123456789") == std::string_view::npos) {
    std::vector<std::string> all = Atlas::Names("Inline/");
    size_t index = size_t(ToNumber(name));
    return index < all.size() ? Atlas::Find(all[index]) : nullptr;
  }
  Res<Sprite> found = Atlas::Find(name);
  return found ? found : Atlas::Find("Inline/" + std::string(name));
}
}  // namespace

std::string TextLayout::Literal(std::string_view text) {
  std::string literal;
  for (char c : text) {
    if (c == '<') literal += LITERAL;
    if (c != LITERAL) literal += c;
  }
  return literal;
}

void TextLayout::SetText(std::string_view to, const TextStyle& with) {
  if (shaped && text == to && asked == with) return;
  text = to;
  style = asked = with;
  if (!style.font) style.font = Font::Find("Text");
  Parse(text);
  Shape();
  shaped = bool(style.font);  // without one, look for it again
  arranged = built = false;
  preferred[0].maxWidth = preferred[1].maxWidth = -1;
}

// ---- From text to letters

void TextLayout::Parse(std::string_view from) {
  struct Open {
    std::string_view name;
    Run before;
  };
  plain.clear();
  runs.assign(1, Run());
  links.clear();
  std::vector<Open> open;
  auto change = [&](const Run& run) {
    if (runs.back().start == plain.size()) runs.pop_back();
    runs.push_back(run);
    runs.back().start = plain.size();
  };
  auto tag = [&](std::string_view inside) {
    std::string_view name, value;
    SplitTag(inside, name, value);
    Run run = runs.back();
    if (name == "br") {
      plain += '\n';
      return true;
    }
    if (name == "sprite") {
      Run picture = run;
      picture.sprite = FindPicture(value);
      if (!picture.sprite) return false;
      change(picture);
      plain += "\xef\xbf\xbc";
      change(run);
      return true;
    }
    if (name.starts_with('/')) {
      for (size_t i = open.size(); i-- > 0;)
        if (open[i].name == name.substr(1)) {
          change(open[i].before);
          open.resize(i);
          return true;
        }
      return name == "/color" || name == "/b" || name == "/size" || name == "/link";
    }
    if (name == "color") {
      if (!ParseColor(value, run.color)) return false;
      run.colored = true;
    } else if (name == "b") {
      run.bold = true;
    } else if (name == "size") {
      float number = ToNumber(value);
      if (number <= 0) return false;
      if (value.ends_with('%')) run.scale *= number / 100;
      else run.fixed = number;
    } else if (name == "link") {
      run.link = int(links.size());
      links.emplace_back(value);
    } else {
      return false;
    }
    open.push_back({name, runs.back()});
    change(run);
    return true;
  };

  for (size_t at = 0; at < from.size(); at++) {
    char c = from[at];
    if (c == LITERAL && style.rich && at + 1 < from.size()) {
      plain += from[++at];
      continue;
    }
    if (c == '<' && style.rich) {
      size_t end = from.find('>', at);
      if (end != std::string_view::npos && tag(from.substr(at + 1, end - at - 1))) {
        at = end;
        continue;
      }
    }
    if (c != '\r') plain += c;
  }
}

void TextLayout::Shape() {
  letters.clear();
  if (!style.font) return;
  static std::vector<ShapedGlyph> glyphs;
  const std::vector<uint8_t> turns = ReadingOrder::Turns(plain);
  LineEnds ends(plain);
  auto turnsAt = [&](size_t at) { return turns.empty() ? uint8_t(0) : turns[at]; };
  for (size_t r = 0; r < runs.size(); r++) {
    size_t end = r + 1 < runs.size() ? runs[r + 1].start : plain.size();
    for (size_t start = runs[r].start; start < end;) {
      size_t stop = std::min(end, plain.find('\n', start));
      glyphs.clear();
      if (runs[r].sprite) {
        Vec2 picture = runs[r].sprite->size;
        glyphs.push_back({nullptr, 0, uint32_t(start), PICTURE_HEIGHT * picture.x / picture.y, {}});
      }
      for (size_t from = start, to = start; !runs[r].sprite && from < stop; from = to) {
        while (to < stop && turnsAt(to) == turnsAt(from)) to++;
        style.font->Shape(plain, from, to, turnsAt(from) % 2, glyphs);
      }
      for (const ShapedGlyph& glyph : glyphs) {
        size_t at = glyph.byte;
        char32_t c = Text::Next(plain, at);
        Letter letter{glyph, uint16_t(r), c == ' ' || c == 0x3000, false};
        letter.turns = turnsAt(glyph.byte);
        letter.glyph.advance += style.letterSpacing + (runs[r].bold ? BOLD / 1000.0f : 0);
        letter.breakBefore = ends.HasUpTo(glyph.byte) && !letter.space;
        letters.push_back(letter);
      }
      if (stop < end) {
        Letter feed{{nullptr, 0, uint32_t(stop), 0, {}}, uint16_t(r), true, false};
        feed.newLine = true;
        letters.push_back(feed);
        stop++;
      }
      start = stop;
    }
  }
}

// ---- From letters to lines

Vec2 TextLayout::Break(float maxWidth, std::vector<Line>& to) const {
  to.clear();
  float widest = 0, height = 0;
  size_t first = 0;
  auto finish = [&](size_t end) {
    Line line{first, end, 0, 0};
    float x = 0;
    for (size_t i = first; i < end; i++) {
      float scale = ScaleOf(runs[letters[i].run]);
      x += letters[i].glyph.advance * scale;
      line.scale = std::max(line.scale, scale);
      if (!letters[i].space) line.width = x - style.letterSpacing * scale;
    }
    if (line.scale == 0) line.scale = 1;
    widest = std::max(widest, line.width);
    height += Font::LINE_HEIGHT * line.scale * (to.empty() ? 1 : style.lineSpacing);
    to.push_back(line);
    first = end;
  };

  float x = 0;
  size_t chance = 0;  // the last place where this line may end
  for (size_t i = 0; i < letters.size(); i++) {
    const Letter& letter = letters[i];
    float width = letter.glyph.advance * ScaleOf(runs[letter.run]);
    if (letter.breakBefore) chance = i;
    if (maxWidth > 0 && !letter.space && i > first && x + width > maxWidth * 1.0001f) {
      // A word that is longer than a line breaks anywhere, but for signs that stand on their letter.
      size_t at = chance > first ? chance : i;
      while (at > first && letters[at].glyph.byte == letters[at - 1].glyph.byte) at--;
      if (at > first) {
        finish(at);
        x = 0;
        for (size_t k = at; k < i; k++) x += letters[k].glyph.advance * ScaleOf(runs[letters[k].run]);
      }
    }
    x += width;
    if (letter.newLine) {
      finish(i + 1);
      x = 0;
    }
  }
  if (first < letters.size() || (!letters.empty() && letters.back().newLine)) finish(letters.size());
  return {widest, height};
}

Vec2 TextLayout::Preferred(float maxWidth) const {
  static std::vector<Line> measured;
  if (!style.wrap) maxWidth = 0;
  Measure& known = preferred[maxWidth > 0];
  if (known.maxWidth != maxWidth) known = {maxWidth, Break(maxWidth / style.size, measured) * style.size};
  return known.size;
}

void TextLayout::Arrange(const Rect& to) {
  if (arranged && box == to) return;
  if (style.shorten && arranged) Shape();  // the last time may have cut letters off
  box = to;
  arranged = true;
  built = false;
  size = style.size;
  auto fits = [&](float tried) {
    Vec2 taken = Break(style.wrap ? box.width / tried : 0, lines) * tried;
    if (taken.x > box.width * 1.001f || taken.y > box.height * 1.001f) return false;
    return !BreaksWords();  // a word that had to be broken does not fit either
  };
  if (style.minSize > 0 && !fits(size)) {
    float low = std::min(style.minSize, size), high = size;
    for (int i = 0; i < 8; i++) {
      float middle = (low + high) / 2;
      (fits(middle) ? low : high) = middle;
    }
    size = low;
  }
  Vec2 taken = Break(style.wrap ? box.width / size : 0, lines) * size;
  if (style.shorten && (taken.x > box.width * 1.001f || taken.y > box.height * 1.001f)) Shorten(box.width / size);
  else if (style.wrap && style.align == eTextAlign::Center) Balance(box.width / size);

  float height = 0;
  for (Line& line : lines) {
    float half = Font::LINE_HEIGHT * line.scale / 2 * size;
    height += half * (height == 0 ? 1 : 2 * style.lineSpacing - 1);
    line.middle = -height;
    height += half;
    float room = box.width - line.width * size;
    line.left = box.x + (style.align == eTextAlign::Left ? 0 : style.align == eTextAlign::Center ? room / 2 : room);
  }
  float top = style.place == eTextPlace::Top      ? box.Top()
              : style.place == eTextPlace::Middle ? box.y + (box.height + height) / 2
                                                  : box.y + height;
  for (Line& line : lines) {
    line.middle += top;
    Place(line);
  }
}

// Lines are broken as they are read; only now what is read from the right turns around. Blanks at the end stand outside.
void TextLayout::Place(const Line& line) {
  size_t end = line.end;
  while (end > line.first && letters[end - 1].space) end--;
  std::span<Letter> seen(letters.data() + line.first, end - line.first);
  float left = line.left, right = line.left;
  auto add = [&](Letter& letter) {
    letter.x = right;
    right += WidthOf(letter);
  };
  if (std::ranges::all_of(seen, [](const Letter& letter) { return letter.turns == 0; })) {
    std::ranges::for_each(seen, add);
  } else {
    std::vector<uint8_t> turns;
    for (const Letter& letter : seen) turns.push_back(letter.turns);
    for (int place : ReadingOrder::FromTheLeft(turns)) add(seen[size_t(place)]);
  }
  for (size_t i = end; i < line.end; i++)
    if (letters[i].IsFromRight()) letters[i].x = left -= WidthOf(letters[i]);
    else add(letters[i]);
}

bool TextLayout::BreaksWords() const {
  return std::ranges::any_of(lines, [this](const Line& line) {
    return line.first > 0 && !letters[line.first - 1].newLine && line.first < letters.size() && !letters[line.first].breakBefore;
  });
}

// Centred lines are about equally long: no last word stands alone. Long texts don't gain by it.
void TextLayout::Balance(float maxWidth) {
  size_t count = lines.size();
  if (count < 2 || count > 4 || BreaksWords()) return;
  float low = maxWidth / 2, high = maxWidth;
  for (int i = 0; i < 6; i++) {
    float middle = (low + high) / 2;
    Break(middle, lines);
    (lines.size() == count && !BreaksWords() ? high : low) = middle;
  }
  Break(high, lines);
}

void TextLayout::Shorten(float maxWidth) {
  size_t room = 0;
  float height = 0;
  for (; room < lines.size(); room++) {
    height += Font::LINE_HEIGHT * lines[room].scale * (room ? style.lineSpacing : 1) * size;
    if (height > box.height * 1.001f) break;
  }
  lines.resize(std::max(size_t(1), std::min(room, lines.size())));
  std::vector<ShapedGlyph> dots;
  static const std::string DOTS = "…";
  style.font->Shape(DOTS, 0, DOTS.size(), false, dots);
  Line& last = lines.back();
  float width = 0;
  size_t end = last.first;
  for (; end < last.end && !letters[end].newLine; end++) {
    float next = width + letters[end].glyph.advance * ScaleOf(runs[letters[end].run]);
    if (next + dots[0].advance > maxWidth) break;
    width = next;
  }
  // Neither blanks stand before the dots, nor a letter without all of its signs.
  auto isTorn = [&](size_t at) { return at < last.end && letters[at].glyph.byte == letters[at - 1].glyph.byte; };
  for (; end > last.first && (letters[end - 1].space || isTorn(end)); end--)
    width -= letters[end - 1].glyph.advance * ScaleOf(runs[letters[end - 1].run]);
  Letter letter{dots[0], end > 0 ? letters[end - 1].run : uint16_t(0), false, false};
  if (end > last.first) letter.turns = letters[end - 1].turns;
  letter.glyph.byte = end < letters.size() ? letters[end].glyph.byte : uint32_t(plain.size());
  letters.resize(end);
  letters.push_back(letter);
  last.end = letters.size();
  last.width = width + dots[0].advance * ScaleOf(runs[letter.run]);
}

// ---- From lines to quads

TextLayout::Part& TextLayout::PartFor(const Texture* texture, bool isLetters) {
  for (Part& part : parts)
    if (part.texture == texture) return part;
  return parts.emplace_back(Part{texture, isLetters, {}, {}});
}

void TextLayout::Build() {
  for (Part& part : parts) part.mesh.Clear();
  built = true;
  revision = Font::Revision();
  topColor = style.material ? style.material->topColor : Color();
  bottomColor = style.material ? style.material->bottomColor : Color();
  for (const Line& line : lines)
    for (size_t i = line.first; i < line.end; i++) {
      const Letter& letter = letters[i];
      const Run& run = runs[letter.run];
      float em = ScaleOf(run) * size;
      if (run.sprite && !letter.glyph.face) {
        float height = PICTURE_HEIGHT * em, width = letter.glyph.advance * em;
        Part& part = PartFor(run.sprite->texture.Get(), false);
        part.kept = run.sprite->texture;
        AddSprite(part.mesh, *run.sprite, {letter.x, line.middle - height / 2, width, height}, Color());
        continue;
      }
      if (!letter.glyph.face) continue;
      GlyphOnPage glyph = Font::OnPage(letter.glyph);
      if (!glyph.texture) continue;
      float baseline = line.middle - style.font->CapHeight() * em / 2;
      Rect place{letter.x + (letter.glyph.offset.x + glyph.place.x) * em, baseline + (letter.glyph.offset.y + glyph.place.y) * em,
                 glyph.place.width * em, glyph.place.height * em};
      Mesh& mesh = PartFor(glyph.texture, true).mesh;
      size_t first = mesh.vertices.size();
      mesh.Quad(place, glyph.uv, run.colored ? run.color : Color());
      for (size_t v = first; v < first + 4; v++) {
        Vertex& vertex = mesh.vertices[v];
        vertex.look = run.colored;
        vertex.edge = run.bold ? BOLD : 0;
        if (topColor == Color() && bottomColor == Color()) continue;
        // The colour runs from the foot to the head of capital letters.
        float up = Clamp01((vertex.position.y - baseline) / (style.font->CapHeight() * em));
        vertex.tint = Tint((run.colored ? run.color : Color()) * Lerp(bottomColor, topColor, up));
      }
    }
}

std::vector<TextLayout::Part>& TextLayout::Parts() {
  const Material* material = style.material.Get();
  bool sameColors = !material || (material->topColor == topColor && material->bottomColor == bottomColor);
  if (!built || revision != Font::Revision() || !sameColors) Build();
  return parts;
}

void TextLayout::Draw(const Affine& place, Color tint) {
  if (letters.empty() || tint.a <= 0) return;
  const Material* material = style.material.Get();
  Parts();

  auto layer = [&](float grow, float softness, Vec2 offset, Color color, bool ownColors) {
    Batch::GlyphLayer drawn{grow, softness, offset * size, color, ownColors};
    for (const Part& part : parts)
      if (part.letters) Batch::DrawGlyphs(part.mesh, place, part.texture, drawn, material);
  };
  float weight = 0;
  if (material) {
    weight = material->weight;
    float outline = weight + material->outlineWidth;
    auto faded = [&](Color color) { return color.WithAlpha(color.a * tint.a); };
    if (material->shadowColor.a > 0)
      layer(outline, material->shadowSoftness, material->shadowOffset, faded(material->shadowColor), false);
    if (material->glowColor.a > 0)
      layer(outline + material->glowWidth / 2, material->glowWidth, {}, faded(material->glowColor), false);
    if (material->outlineWidth > 0 && material->outlineColor.a > 0) layer(outline, 0, {}, faded(material->outlineColor), false);
  }
  layer(weight, 0, {}, tint, true);
  for (Part& part : parts) {
    if (part.letters) continue;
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
  float half = Font::LINE_HEIGHT / 2 * size;
  float top = lines.front().middle + half * lines.front().scale, bottom = lines.back().middle - half * lines.back().scale;
  return {left, bottom, right - left, top - bottom};
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
  for (const Line& line : lines) {
    if (std::abs(point.y - line.middle) > Font::LINE_HEIGHT / 2 * line.scale * size) continue;
    for (size_t i = line.first; i < line.end; i++) {
      const Run& run = runs[letters[i].run];
      float width = letters[i].glyph.advance * ScaleOf(run) * size;
      if (run.link >= 0 && point.x >= letters[i].x && point.x < letters[i].x + width) return links[size_t(run.link)];
    }
  }
  return {};
}

Vec2 TextLayout::CaretAt(size_t byte) const {
  for (const Line& line : lines)
    for (size_t i = line.first; i < line.end; i++)
      if (letters[i].glyph.byte >= byte) return {CaretBefore(letters[i]), line.middle};
  if (lines.empty()) {
    float x = style.align == eTextAlign::Left ? box.x : style.align == eTextAlign::Center ? box.Center().x : box.Right();
    return {x, box.Center().y};
  }
  const Line& line = lines.back();
  return {line.first == line.end ? line.left : CaretBehind(letters[line.end - 1]), line.middle};
}

size_t TextLayout::ByteAt(Vec2 point) const {
  if (lines.empty()) return 0;
  const Line* nearest = &lines[0];
  for (const Line& line : lines)
    if (std::abs(line.middle - point.y) < std::abs(nearest->middle - point.y)) nearest = &line;
  const size_t behind = nearest->end < letters.size() ? letters[nearest->end].glyph.byte : plain.size();
  size_t found = behind;
  float least = INFINITY;
  auto look = [&](float caret, size_t byte) {
    if (std::abs(caret - point.x) < least) least = std::abs(caret - point.x), found = byte;
  };
  for (size_t i = nearest->first; i < nearest->end; i++)
    if (i == nearest->first || letters[i].glyph.byte != letters[i - 1].glyph.byte)
      look(CaretBefore(letters[i]), letters[i].glyph.byte);
  if (nearest->end > nearest->first && !letters[nearest->end - 1].newLine) look(CaretBehind(letters[nearest->end - 1]), behind);
  return found;
}
