// TextLayout.h: a text laid out in lines, ready to be drawn; in the interface as well as in the level's world.
//
//   layout.SetText("Level <b>12</b>", style);
//   Vec2 size = layout.Preferred();
//   layout.Arrange(object->LocalRect());
//   layout.Draw(object->World(), Color());
//
// Rich texts know <color=#ffcc00>, <b>, <size=48> or <size=80%>, <link=name>, each with its end </…>,
// <sprite=Icons/Coin> or <sprite name=Icons/Coin>, as high as a letter, and <br>, which begins a new line. Other tags
// show as they are.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Font.h"
#include "engine/render/Mesh.h"

class Material;
class Sprite;
class Texture;

ENUM(eTextAlign, Left, Center, Right)
ENUM(eTextPlace, Top, Middle, Bottom)

struct TextStyle {
  Res<Font> font;        // none: "Text"
  Res<Material> material;
  float size = 40;
  float minSize = 0;     // above 0: the largest size from here to `size` at which the text fits
  float lineSpacing = 1;
  float letterSpacing = 0;  // in parts of the size
  eTextAlign align = eTextAlign::Center;
  eTextPlace place = eTextPlace::Middle;
  bool wrap = true;
  bool shorten = false;  // ends with "…" where there is no more room
  bool rich = true;
  bool operator==(const TextStyle&) const = default;
};

class TextLayout {
 public:
  // For texts of players inside of rich ones: nothing in it is a tag.
  static std::string Literal(std::string_view text);
  // Does nothing when neither has changed.
  void SetText(std::string_view text, const TextStyle& style);
  // The size that the text takes at its full font size, wrapped at this width (0: never).
  Vec2 Preferred(float maxWidth = 0) const;
  void Arrange(const Rect& box);
  void Draw(const Affine& place, Color tint);

  // ---- Of the arranged text
  float Size() const { return size; }
  int LineCount() const { return int(lines.size()); }
  Rect Bounds() const;
  // The <link=…> at this place, or empty.
  std::string_view LinkAt(Vec2 point) const;
  // Where a letter begins (a place in the plain text, without tags), at the middle of its line; and the nearest such place.
  Vec2 CaretAt(size_t byte) const;
  size_t ByteAt(Vec2 point) const;
  const std::string& Plain() const { return plain; }

  // The letters as quads, for those who bend them after Arrange; one part for each page.
  struct Part {
    const Texture* texture;
    bool letters;  // or inline pictures
    Mesh mesh;
    Res<Texture> kept;  // of inline pictures, which may be made anew meanwhile
  };
  std::vector<Part>& Parts();

 private:
  // A stretch of equal looks.
  struct Run {
    size_t start = 0;
    float scale = 1;   // of the font size
    float fixed = 0;   // or a size of its own
    bool bold = false;
    bool colored = false;
    Color color;
    int link = -1;
    Res<Sprite> sprite;
  };
  struct Letter {
    ShapedGlyph glyph;
    uint16_t run;
    bool space, breakBefore;
    bool newLine = false;  // a line ends here by force
    uint8_t turns = 0;     // odd: it is read from the right
    float x = 0;
    bool IsFromRight() const { return turns % 2; }
  };
  struct Line {
    size_t first, end;
    float width;   // without the spaces at its end
    float scale;   // the largest in it
    float left = 0, middle = 0;
  };

  void Parse(std::string_view text);
  void Shape();
  float ScaleOf(const Run& run) const { return run.fixed > 0 ? run.fixed / style.size : run.scale; }
  // Breaks lines at a width in font sizes; gives the whole size, likewise.
  Vec2 Break(float maxWidth, std::vector<Line>& to) const;
  bool BreaksWords() const;
  void Balance(float maxWidth);
  void Shorten(float maxWidth);
  float WidthOf(const Letter& letter) const { return letter.glyph.advance * ScaleOf(runs[letter.run]) * size; }
  void Place(const Line& line);
  // Where the caret stands before a letter, or behind it.
  float CaretBefore(const Letter& letter) const { return letter.x + (letter.IsFromRight() ? WidthOf(letter) : 0); }
  float CaretBehind(const Letter& letter) const { return letter.x + (letter.IsFromRight() ? 0 : WidthOf(letter)); }
  void Build();
  Part& PartFor(const Texture* texture, bool letters);

  std::string text, plain;
  TextStyle asked, style;  // as given, and with the font that it gets
  bool shaped = false, built = false;
  std::vector<Run> runs;
  std::vector<std::string> links;
  std::vector<Letter> letters;
  std::vector<Line> lines;
  std::vector<Part> parts;
  // Layouts ask every frame, without a width and with the one that the text has.
  struct Measure {
    float maxWidth = -1;
    Vec2 size;
  };
  mutable Measure preferred[2];
  Rect box;
  bool arranged = false;
  float size = 0;
  int revision = -1;  // of the font's pages when the parts were built
  Color topColor, bottomColor;
};
