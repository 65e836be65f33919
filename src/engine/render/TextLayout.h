// TextLayout.h: a text laid out in lines, ready to be drawn. Labels of the interface use it as well as texts in the world.
//
//   layout.SetText("Level <b>12</b>", style);
//   Vec2 size = layout.Preferred();
//   layout.Arrange(object->LocalRect());
//   layout.Draw(object->World(), Color());
//
// Rich texts know these tags. Others are shown as they are.
//
//   <color=#ffcc00>…</color>   <b>…</b>   <size=48>…</size>   <size=80%>…</size>   <link=name>…</link>
//   <sprite=Icons/Coin>, also as <sprite name=Icons/Coin>: a picture, as high as a letter
//   <br>: a new line
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Font.h"
#include "engine/render/Mesh.h"
#include "engine/render/RichText.h"

class Material;
class Sprite;
class Texture;

ENUM(eTextAlign, Left, Center, Right)
ENUM(eTextPlace, Top, Middle, Bottom)

struct TextStyle {
  Res<Font> font;  // none: "Text"
  Res<Material> material;
  float size = 40;    // the font size
  float minSize = 0;  // above 0: a text that is too large gets the largest size from here to `size` at which it fits
  float lineSpacing = 1;
  float letterSpacing = 0;  // in parts of the font size
  eTextAlign align = eTextAlign::Center;
  eTextPlace place = eTextPlace::Middle;
  bool wrap = true;      // Lines that are too long are broken.
  bool shorten = false;  // Where there is no more room, the text ends with "…".
  bool rich = true;      // It may hold tags.
  bool operator==(const TextStyle&) const = default;
};

class TextLayout {
 public:
  // A text of players, to be put into a rich one: nothing in it is a tag.
  static std::string Literal(std::string_view text) { return RichText::Literal(text); }

  // Does nothing if neither has changed.
  void SetText(std::string_view text, const TextStyle& style);
  // The size that the text takes at its full font size. Its lines are no longer than `maxWidth`; 0: they are as long as they
  // are.
  Vec2 Preferred(float maxWidth = 0) const;
  // Lays the text out in this box. Does nothing if it is in the same one already.
  void Arrange(const Rect& box);
  void Draw(const Affine& place, Color tint);

  // ---- Of the text that was arranged last
  float Size() const { return size; }
  int LineCount() const { return int(lines.size()); }
  Rect Bounds() const;
  // The name of the <link=…> at this place, or empty.
  std::string_view LinkAt(Vec2 point) const;
  // The text without its tags. The next two count bytes in it.
  const std::string& Plain() const { return rich.plain; }
  // Where the caret stands before the letter that begins at this byte: in the middle of the line's height.
  Vec2 CaretAt(size_t byte) const;
  // The byte whose caret is nearest to a point.
  size_t ByteAt(Vec2 point) const;

  // What Draw draws: a mesh for each texture. Callers may move its corners after Arrange.
  struct Part {
    const Texture* texture;
    bool isLetters;  // else it has the text's pictures
    Mesh mesh;
    Res<Texture> kept;  // of pictures, whose texture might end earlier than this text
  };
  std::vector<Part>& Parts();

 private:
  struct Letter {
    ShapedGlyph glyph;  // without a face if it is a picture or a line feed
    uint16_t run = 0;   // its place in rich.runs
    bool isSpace = false;
    bool mayBreakBefore = false;
    bool endsLine = false;  // It is a line feed.
    uint8_t turns = 0;      // how often the reading direction has changed: see ReadingOrder
    float x = 0;            // its left end, once it is arranged
    bool IsFromRight() const { return turns % 2 == 1; }
  };
  struct Line {
    size_t first = 0, end = 0;   // its letters
    float width = 0;             // in font sizes, without the spaces at its end
    float scale = 0;             // of its largest letter
    float left = 0, middle = 0;  // where it lies, once it is arranged
  };

  // ---- From text to letters
  void Shape();
  void AddLetters(size_t run, size_t start, size_t end, const std::vector<uint8_t>& turns);
  void MarkPlacesToBreak();

  // ---- From letters to lines
  float ScaleOf(const RichText::Run& run) const { return run.fixedSize > 0 ? run.fixedSize / style.size : run.scale; }
  const RichText::Run& RunOf(const Letter& letter) const { return rich.runs[letter.run]; }
  float WidthInSizes(const Letter& letter) const { return letter.glyph.advance * ScaleOf(RunOf(letter)); }
  float WidthOf(const Letter& letter) const { return WidthInSizes(letter) * size; }
  // Breaks the text into lines no longer than `maxWidth`, or only at line feeds (0). Gives the size of all of it. Both are in
  // font sizes.
  Vec2 Break(float maxWidth, std::vector<Line>& to) const;
  Line MakeLine(size_t first, size_t end) const;
  size_t PlaceToBreak(size_t first, size_t lastChance, size_t tooLong) const;
  // Breaks the text for a font size. False if it is then too large for the box, or if a word had to be broken.
  bool TrySize(float fontSize);
  Vec2 BreakForBox(float fontSize);
  bool IsTooLarge(Vec2 taken) const;
  bool BreaksWords() const;
  float LargestSizeThatFits();
  void Balance(float maxWidth);
  void Shorten(float maxWidth);
  void KeepLinesThatFit();
  void PlaceLines();
  void PlaceLetters(const Line& line);

  // ---- From lines to what is drawn
  void Build();
  void AddPicture(const Letter& letter, const Line& line);
  void AddLetter(const Letter& letter, const Line& line);
  Part& PartFor(const Texture* texture, bool isLetters);

  float CaretBefore(const Letter& letter) const { return letter.x + (letter.IsFromRight() ? WidthOf(letter) : 0); }
  float CaretBehind(const Letter& letter) const { return letter.x + (letter.IsFromRight() ? 0 : WidthOf(letter)); }

  std::string text;
  TextStyle askedStyle, style;  // as it was given; and with the font that is used
  RichText rich;
  bool isShaped = false;  // `letters` are those of `text`
  std::vector<Letter> letters;

  bool isArranged = false;  // `lines` are those of `letters` in `box`
  Rect box;
  float size = 0;  // the font size at which the text fits
  std::vector<Line> lines;

  bool isBuilt = false;  // `parts` are those of `lines`, with these colors and letters
  std::vector<Part> parts;
  int fontRevision = -1;
  Color topColor, bottomColor;

  // Layouts ask for the size in every frame, both without a width and with the one that the text has.
  struct Measure {
    float maxWidth = -1;
    Vec2 size;
  };
  mutable Measure measures[2];
};
