/*
 * Lays out text in boxes and checks line breaks, carets, tags, fitting and the drawn pixels. A
 * test changes the style first and then calls Arrange, which hands text and style to the layout
 * before it places the lines. Results are read back as line counts, bounds and byte offsets, so
 * most checks hold whatever the exact widths of the letters are. A line is 12 units high at the
 * usual size of 10, and y grows upwards.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/Picture100.h"
#include "engine/data/Terms.h"
#include "engine/pictures/Texture.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/TextLayout.h"

struct TextLayoutTest : testing::Test {
  TextLayout layout;
  TextStyle style;
  void SetUp() override { style.size = 10; }
  // The style goes in together with the text, so a change to it has no effect before the next
  // call.
  void Arrange(const std::string& text, float width, float height = 100) {
    layout.SetText(text, style);
    layout.Arrange({0, 0, width, height});
  }
};

TEST_F(TextLayoutTest, BreaksLinesWhereReadersExpectIt) {
  // A line break at the very end opens one more, empty line, so "one\ntwo\n" has 3. An empty text
  // has none and needs no height.
  struct Case {
    const char* text;
    float width;
    int lines;
  } const cases[] = {
      {"one two three", 1000, 1},     {"one two three", 40, 2},
      {"one\ntwo\n", 1000, 3},        {"one  two", 24, 2},  // spaces at a line's end need no room
      {"unbreakablyLongWord", 50, 3}, {"日本語日本語", 35, 2},
      {"either/or", 40, 2},           {"", 100, 0},
  };
  for (const Case& c : cases) {
    Arrange(c.text, c.width);
    EXPECT_EQ(layout.LineCount(), c.lines) << c.text;
    EXPECT_NEAR(layout.Preferred(c.width).y, 12 * float(c.lines), 0.01f) << c.text;
  }
}

// A word that is longer than a line begins on a line of its own, where it may still be too long.
TEST_F(TextLayoutTest, NoLineIsLongerThanTheBox) {
  Arrange("MMMM", 1000);
  // A little less than four letters M, so the eight below can't be divided into fours.
  const float width = layout.Bounds().width * 0.97f;
  Arrange("I MMMMMMMM", width);
  EXPECT_LE(layout.Bounds().width, width + 0.01f);
}

// Thai has no blanks between words, and signs that stand on their letter.
TEST_F(TextLayoutTest, BreaksThaiBetweenItsWords) {
  style.align = eTextAlign::Left;
  const std::string text = "ผมชื่อเล่นเกมนี้สนุกมาก";
  // Byte offsets at which a word starts. A line may begin at these and nowhere else.
  const std::set<size_t> words = {
      0, text.find("ชื่อ"), text.find("เล่น"), text.find("เกม"), text.find("นี้"), text.find("สนุก"), text.find("มาก")};
  Arrange(text, 1000);
  float whole = layout.Bounds().width;
  for (float part : {0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f}) {
    Arrange(text, whole * part);
    ASSERT_GT(layout.LineCount(), 1);
    for (int line = 0; line < layout.LineCount(); line++) {
      // Asks for the byte at the left edge of each line, half a line (6) below its top: 6 under
      // the upper bound for the first, 18 for the second.
      size_t begin = layout.ByteAt({0, layout.Bounds().Top() - 6 - 12 * float(line)});
      EXPECT_TRUE(words.contains(begin)) << begin;
    }
  }
  Arrange("น้ำน้ำน้ำ", 1);  // too short for a single letter
  // Each of the three letters is made of several code points. Even a box of width 1 must not part
  // them, so there is one line for each letter.
  EXPECT_EQ(layout.LineCount(), 3);
  style.shorten = true;  // dots replace whole letters
  const std::string name = "น้ำน้ำน้ำน้ำ";
  Arrange(name, 1000);
  whole = layout.Bounds().width;
  std::set<int> widths;
  for (float part = 0.3f; part < 1; part += 0.02f) {
    Arrange(name, whole * part);
    // Widths are kept in tenths of a unit. The name has four letters, so cutting whole letters can
    // give only a few different widths, while cutting inside them would give more.
    widths.insert(int(layout.Bounds().width * 10));
  }
  EXPECT_LE(widths.size(), 4u);
}

TEST_F(TextLayoutTest, CentredLinesAreAboutEquallyLong) {
  const std::string text = "aaa bbb ccc ddd e";
  style.align = eTextAlign::Left;
  Arrange(text, 1000);
  float width = layout.Bounds().width;
  Arrange(text, width * 0.97f);
  // Left aligned, the first line takes all that fits, and only the short end of the text moves
  // down.
  EXPECT_GT(layout.Bounds().width, width * 0.8f);
  style.align = eTextAlign::Center;
  Arrange(text, width * 0.97f);
  EXPECT_EQ(layout.LineCount(), 2);
  // Centred, the break moves forward so that both lines get a similar share, though the number of
  // lines stays at 2.
  EXPECT_LT(layout.Bounds().width, width * 0.7f);
}

// Each line turns by itself: what is read first stands in the upper one, at its right. Words around it keep their place and blanks.
TEST_F(TextLayoutTest, ReadsArabicAndHebrewFromTheRight) {
  style.align = eTextAlign::Left;
  const std::string hebrew = "אחת שתיים שלוש ארבע";
  size_t second = hebrew.find("שתיים"), last = hebrew.find("ארבע");
  Arrange(hebrew, 1000);
  // 70 percent of the full width forces a second line while both still hold whole words.
  Arrange(hebrew, layout.Bounds().width * 0.7f);
  ASSERT_EQ(layout.LineCount(), 2);
  EXPECT_GT(layout.CaretAt(0).x, layout.CaretAt(second).x);
  EXPECT_EQ(layout.CaretAt(0).y, layout.CaretAt(second).y);
  EXPECT_GT(layout.CaretAt(0).y, layout.CaretAt(last).y);
  // A caret's place leads back to the byte it was made from, also at the end of the text, which is
  // why hebrew.size() is among them.
  for (size_t byte : {size_t(0), second, last, hebrew.size()}) EXPECT_EQ(layout.ByteAt(layout.CaretAt(byte)), byte);

  for (const char* name : {"سارة", "משה", "Mia"}) {
    Arrange(Terms::Insert("{[Name]} has 5 stars", {{"Name", name}}), 1000);
    const std::string& text = layout.Plain();
    // Mia is the one name here in Latin letters, so its first byte is enough to tell.
    bool isTurned = *name != 'M';
    Vec2 begin = layout.CaretAt(text.find(name)), end = layout.CaretAt(text.find(" has")), next = layout.CaretAt(text.find("has"));
    // The first letter of a turned name is at its right end, away from the left edge of the line.
    // That of Mia is at the edge itself.
    EXPECT_EQ(begin.x > layout.Bounds().x + 5, isTurned) << name;
    // Either end of the name may be the right one, so the larger x counts. The gap shows that the
    // blank before "has" was not lost or moved.
    EXPECT_GT(next.x - std::max(begin.x, end.x), 1) << name;
    EXPECT_GT(layout.CaretAt(text.find("stars")).x, layout.CaretAt(text.find('5')).x) << name;
  }
}

TEST_F(TextLayoutTest, ReadsTagsAndLeavesTheRestAsItIs) {
  struct Case {
    std::string text;
    const char* plain;
  } const cases[] = {
      {"<color=#ff0000>a</color><b>b</b><size=50%>c</size>", "abc"},
      {"1 < 2 <unknown> 3 > 2", "1 < 2 <unknown> 3 > 2"},
      {"<color=red>a", "<color=red>a"},
      {"x<sprite=Balls/Icon_Red>y", "x\xef\xbf\xbcy"},
      {"hi " + TextLayout::Literal("<b>Bob</b>") + "!", "hi <b>Bob</b>!"},
      {"<", "<"},
  };
  for (const Case& c : cases) {
    Arrange(c.text, 1000);
    EXPECT_EQ(layout.Plain(), c.plain);
  }
  Arrange("see <link=shop>the shop</link> now", 1000);
  // Offsets count in the plain text "see the shop now": byte 6 is in "the", inside the link, and
  // byte 14 is in "now", behind it.
  EXPECT_EQ(layout.LinkAt(layout.CaretAt(6)), "shop");
  EXPECT_EQ(layout.LinkAt(layout.CaretAt(14)), "");
  EXPECT_EQ(layout.ByteAt(layout.CaretAt(6)), 6u);
  style.rich = false;
  Arrange("<b>x</b>", 1000);
  EXPECT_EQ(layout.Plain(), "<b>x</b>");
}

TEST_F(TextLayoutTest, FitsItsBox) {
  style.minSize = 2;
  Arrange("some words that need room", 60, 20);
  // With a minSize the text shrinks from 10 until it fits, but no further than needed, hence the
  // lower bound of 6.
  EXPECT_LT(layout.Size(), 10);
  EXPECT_GT(layout.Size(), 6);
  Rect bounds = layout.Bounds();
  EXPECT_TRUE(bounds.width <= 60.1f && bounds.height <= 20.1f);
  Arrange("short", 60, 20);
  EXPECT_EQ(layout.Size(), 10);

  style.minSize = 0;
  style.shorten = true;
  // A height of 13 has room for one line of 12, so the rest is cut and not wrapped.
  Arrange("some words that need room", 60, 13);
  EXPECT_EQ(layout.LineCount(), 1);
  EXPECT_LE(layout.Bounds().width, 60);
  // The text is not set again: the layout must have kept all of it, not just the shortened form.
  layout.Arrange({0, 0, 500, 13});  // and comes back when there is room again
  EXPECT_GT(layout.Bounds().width, 100);
}

// The face stands in the middle, its outline around it, and rare letters appear when the worker has drawn them.
TEST_F(TextLayoutTest, DrawsFaceAndOutline) {
  auto material = std::make_shared<Material>();
  material->outlineColor = Color(0, 0, 1);
  material->outlineWidth = 0.1f;
  style.material = material;
  style.size = 100;
  // Box and picture both measure 100 x 100, so the letter's middle is at pixel 50.
  Arrange("l", 100);
  {
    Picture100 picture;
    layout.Draw(Affine(), Color(1, 0, 0));
    EXPECT_EQ(picture.At(50, 50), "ff0000");
    bool outlined = false;
    for (int x = 50; x < 80; x++) outlined |= picture.At(x, 50) == "0000ff";
    // Where the outline lies depends on the letter's shape, so one pure blue pixel on the way to
    // the right is enough.
    EXPECT_TRUE(outlined);
    EXPECT_EQ(picture.At(90, 50), "ffffff");
  }
  Arrange("田", 100);
  for (bool arrived : {false, true}) {
    Picture100 picture;
    layout.Draw(Affine(), Color(1, 0, 0));
    bool seen = false;
    for (int i = 0; i < 100; i++) seen |= picture.At(i, 50) != "ffffff";
    EXPECT_EQ(seen, arrived);
    // Waits for the worker. The first round has drawn nothing but has asked for the letter, and
    // the second finds it ready.
    GlyphPages::Finish();
  }
}
