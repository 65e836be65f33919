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
//
// A text is first turned into letters (ShapedText), then broken into lines that fit its box (ArrangedText), and at last into
// what is drawn (TextMesh). Each of these is done again only when something before it has changed.
#pragma once
#include "engine/text/TextMesh.h"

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
  // What Draw draws, for effects that move letters.
  TextMesh& Drawn();

  // ---- Of the text that was arranged last
  float Size() const { return arranged.FontSize(); }
  int LineCount() const { return int(arranged.Lines().size()); }
  Rect Bounds() const { return arranged.Bounds(); }
  // The name of the <link=…> at this place. Empty if there is none.
  std::string_view LinkAt(Vec2 point) const;
  // The text without its tags. The next two count bytes in it.
  const std::string& Plain() const { return shaped.Rich().plain; }
  // Where the caret stands before the letter that begins at this byte: in the middle of the line's height.
  Vec2 CaretAt(size_t byte) const { return arranged.CaretAt(byte); }
  // The byte whose caret is nearest to a point.
  size_t ByteAt(Vec2 point) const { return arranged.ByteAt(point); }

 private:
  std::string text;
  TextStyle askedStyle, style;  // as it was given; and with the font that is used
  ShapedText shaped;
  ArrangedText arranged;
  TextMesh mesh;

  bool isShaped = false;    // `shaped` is `text`.
  bool isArranged = false;  // `arranged` is `shaped` in `box`.
  Rect box;

  // Layouts ask for the size in every frame, both without a width and with the one that the text has.
  struct Measure {
    float maxWidth = -1;
    Vec2 size;
  };
  mutable Measure measures[2];
};
