/*
 * Draws simple shapes and compares single points of the picture with colours written as hex text.
 * Picture100 is the canvas in most tests, 100 units wide and high with y counted upwards; some
 * tests draw into a texture between Batch::Begin and Batch::End and read that. Masks, clips and
 * world masks act on what is drawn while they are set, so the order of the calls is part of what
 * is tested. The test of fills needs no canvas and measures the triangles of a mesh.
 */
#include <gtest/gtest.h>

#include "engine/Picture100.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteShapes.h"
#include "engine/pictures/Texture.h"
#include "engine/pictures/TextureMemory.h"
#include "engine/render/Batch.h"

const Color RED(1, 0, 0), BLUE(0, 0, 1), HALF_BLACK(0, 0, 0, 0.5f);

TEST(Batch, MasksNestInsideAndOutsideAndEnd) {
  Picture100 picture;
  Mesh red = Square(100, RED), blue = Square(100, BLUE), hole = Square(20, Color());
  Batch::BeginMask();
  Batch::Draw(hole, At(50, 50, 3), nullptr);  // 20 to 80
  Batch::EndMask();
  Batch::Draw(red, At(50, 50), nullptr);
  // This mask lies within the first one, so the blue square has to pass both: inside 20 to 80, but
  // outside the hole in the middle.
  Batch::BeginMask(Batch::eMask::ShowsOutside);
  Batch::Draw(hole, At(50, 50), nullptr);  // 40 to 60
  Batch::Draw(hole, At(55, 50), nullptr);  // shapes of one mask may overlap
  Batch::EndMask();
  Batch::Draw(blue, At(50, 50), nullptr);
  Batch::PopMask();
  // White, 4 units wide, and drawn while the outer mask still holds. It shows at 25, 25, where
  // blue was before, because the inner mask is gone.
  Batch::Draw(hole, At(25, 25, 0.2f), nullptr);
  Batch::PopMask();
  Batch::Draw(hole, At(5, 5, 0.2f), nullptr);
  Batch::Draw(Square(4, HALF_BLACK), At(95, 95), nullptr);

  EXPECT_EQ(picture.At(10, 50), "ffffff") << "outside the outer mask";
  EXPECT_EQ(picture.At(30, 50), "0000ff") << "inside the outer, outside the inner one";
  EXPECT_EQ(picture.At(50, 50), "ff0000") << "the inner mask keeps blue away";
  EXPECT_EQ(picture.At(25, 25), "ffffff") << "after the inner mask";
  EXPECT_EQ(picture.At(95, 95), "777777") << "no mask is left";
}

TEST(Batch, ClipsNestAndWorldMasksCutOnlyWhoHeedsThem) {
  Picture100 picture;
  Mesh red = Square(100, RED), blue = Square(100, BLUE), spot = Square(20, Color());
  {
    // Two clips leave what they share, which is x from 40 to 50. Both end with the block.
    const Batch::Clip left({0, 0, 50, 100}), right({40, 0, 60, 100});
    Batch::Draw(red, At(50, 50), nullptr);
  }
  // The spot covers 0 to 20 both ways. Drawing heeds it once SetWorldMask says so, and that choice
  // stays until the next call: blue is kept for x 10 to 20, red for y 20 to 30, and the last
  // square is whole.
  Batch::BeginWorldMask(0.5f);
  Batch::Draw(spot, At(10, 10), nullptr);
  Batch::EndWorldMask();
  Batch::SetWorldMask(Batch::eWorldMask::Inside);
  Batch::Draw(Square(20, BLUE), At(20, 10), nullptr);
  Batch::SetWorldMask(Batch::eWorldMask::Outside);
  Batch::Draw(Square(20, RED), At(10, 20), nullptr);
  Batch::SetWorldMask(Batch::eWorldMask::Ignore);
  Batch::Draw(Square(20, BLUE), At(90, 10), nullptr);

  EXPECT_EQ(picture.At(30, 50), "ffffff");
  EXPECT_EQ(picture.At(45, 50), "ff0000");
  EXPECT_EQ(picture.At(55, 50), "ffffff");
  EXPECT_EQ(picture.At(15, 5), "0000ff") << "inside the mask";
  EXPECT_EQ(picture.At(25, 5), "ffffff") << "outside of it";
  EXPECT_EQ(picture.At(5, 25), "ff0000");
  EXPECT_EQ(picture.At(5, 15), "ffffff");
  EXPECT_EQ(picture.At(90, 10), "0000ff");
}

// Where the processor draws, large things have a shader of their own. Nobody may see it, whatever cuts them.
TEST(Batch, LargeThingsLookAsManySmallOnes) {
  constexpr int SIDE = 400;
  // Draws the same scene with every area made of parts * parts squares: one of 400 units, or 64 of
  // 50.
  auto drawn = [](int parts) {
    auto fill = [parts](float from, float to, Color color) {
      float side = (to - from) / float(parts);
      // The remainder gives the column and the quotient the row. With 8 parts of 50 units, number
      // 9 is column 1 and row 1, centred at 75, 75.
      for (int i = 0; i < parts * parts; i++)
        Batch::Draw(Square(side, color), At(from + (float(i % parts) + 0.5f) * side, from + (float(i / parts) + 0.5f) * side),
                    nullptr);
    };
    Res<Texture> target = Texture::Target(SIDE, SIDE);
    Color white;
    // Maps 0 to 400 onto -1 to 1: 400 * 2 / 400 - 1 = 1.
    Batch::Begin(target, {2.0f / SIDE, 0, 0, 2.0f / SIDE, -1, -1}, &white);
    {
      const Batch::Clip clip({20, 20, 300, 300}, {.below = 80, .above = 40});
      fill(0, SIDE, RED);
    }
    Batch::BeginMask(Batch::eMask::ShowsOutside);
    fill(120, 360, BLUE);
    Batch::EndMask();
    // Half transparent, so a gap or an overlap between neighbouring squares would change the
    // pixels.
    fill(0, SIDE, HALF_BLACK);
    Batch::PopMask();
    Batch::End();
    return target->Read();
  };
  // Compares every byte, with no tolerance. The squares' edges lie on whole pixels either way: 400
  // / 8 = 50, and 240 / 8 = 30 for the mask.
  EXPECT_EQ(drawn(1), drawn(8));
}

TEST(Batch, MaterialsColorWithoutFurtherSteps) {
  // A case changes one value of a new material, and color is what becomes of cc4400. A brightness
  // of 0.2 adds 51, or 33 in hex, to the channels: cc to ff, 44 to 77 and 00 to 33. The half grey
  // color halves them to 662200.
  struct Case {
    const char* what;
    void (*set)(Material&);
    const char* color;
  } const cases[] = {
      {"none", [](Material&) {}, "cc4400"},
      {"grey", [](Material& m) { m.grey = 1; }, "555555"},
      {"hue", [](Material& m) { m.hue = 120; }, "008822"},
      {"brighter", [](Material& m) { m.brightness = 0.2f; }, "ff7733"},
      {"less contrast", [](Material& m) { m.contrast = -1; }, "888888"},
      {"color", [](Material& m) { m.color = Color(0.5f, 0.5f, 0.5f); }, "662200"},
  };
  Picture100 picture;
  Batch::ResetCounted();
  Material materials[std::size(cases)];
  for (size_t i = 0; i < std::size(cases); i++) {
    cases[i].set(materials[i]);
    Batch::Draw(Square(10, Color::Hex(0xcc4400)), At(5 + 10 * float(i), 5), nullptr, &materials[i]);
  }
  Material light;
  light.additive = 1;
  // On black the added light stands alone: 0.4 * 255 = 102, which is 66 in hex.
  Batch::Draw(Square(10, Color(0, 0, 0)), At(5, 95), nullptr);
  Batch::Draw(Square(10, Color(0.4f, 0, 0)), At(5, 95), nullptr, &light);
  for (size_t i = 0; i < std::size(cases); i++) EXPECT_EQ(picture.At(5 + 10 * int(i), 5), cases[i].color) << cases[i].what;
  EXPECT_EQ(picture.At(5, 95), "660000");
  // Eight squares with different materials, one of them additive, have to go out together; a
  // change of material must not start a new step.
  EXPECT_EQ(Batch::Counted().steps, 1);
}

// Pictures come with their highest row first, and must come out so again; also when drawn through another texture.
TEST(Texture, KeepsUpAndDownOnEveryWay) {
  const uint8_t rows[] = {255, 0, 0, 255, 0, 0, 255, 255};  // red above blue
  Res<Texture> texture = Texture::FromPixels(rows, 1, 2);
  Res<Texture> again = Texture::FromImage(texture->ToPng());
  ASSERT_TRUE(again);
  EXPECT_EQ(again->Read(), texture->Read());
  // The first bytes look like PNG here and like JPEG below, so the decoder itself has to refuse
  // the rest.
  EXPECT_FALSE(Texture::FromImage("\x89PNG but broken"));
  EXPECT_FALSE(Texture::FromImage("\xff\xd8 broken too"));

  // One block of one colour: orange, half transparent.
  const char block[] = "\xfc\xfd\xff\xff\xff\xff\xff\xff\xff\xff\x80\x80\x00\x00\x80\x80";
  for (int i = 0; i < 2; i++) {  // the second one uses what was made for the first
    Res<Texture> packed = Texture::FromAstc({block, 16}, 8, 8);
    ASSERT_TRUE(packed);
    EXPECT_EQ(packed->Read()[0], 128);
    EXPECT_EQ(packed->Read()[3], 128);
  }
  // A block of ASTC has 16 bytes, and 8 by 8 pixels need a whole one.
  EXPECT_FALSE(Texture::FromAstc({block, 15}, 8, 8));

  Res<Texture> between = Texture::Target(10, 10);
  Color clear(0, 0, 0, 0);
  // Shows -5 to 5 units both ways. The picture of 1 by 2 pixels at 0.2 per unit is 5 by 10 units,
  // so it fills the full height and the middle half of the width.
  Batch::Begin(between, {0.2f, 0, 0, 0.2f, 0, 0}, &clear);
  Batch::Draw(*Sprite::Create(again, 0.2f), {1, 0, 0, 1, 0, 0}, Color());  // 5 x 10 units
  Batch::End();
  Picture100 picture;
  // 10 pixels at 0.1 per unit are 100 units, the whole canvas. The outer quarters at left and
  // right were only cleared.
  Batch::Draw(*Sprite::Create(between, 0.1f), At(50, 50), Color());
  EXPECT_EQ(picture.At(50, 90), "ff0000");
  EXPECT_EQ(picture.At(50, 10), "0000ff");
  EXPECT_EQ(picture.At(5, 50), "ffffff") << "the cleared part stays clear";

  TextureMemory::LetGoUnused(0, 0);  // comes back with the next drawing
  Picture100 later;
  Batch::Draw(*Sprite::Create(again, 0.02f), At(50, 50), Color());
  // 20 units wide around 10, 50, so y = 42 lies in its lower, blue half.
  Batch::Draw(*Sprite::Create(between, 0.5f), At(10, 50), Color());
  EXPECT_EQ(later.At(50, 90), "ff0000");
  EXPECT_EQ(later.At(50, 10), "0000ff");
  EXPECT_EQ(later.At(10, 42), "0000ff") << "what was drawn into a target is nowhere else";
}

// The part that a fill covers is right in size and place, for every way to fill.
TEST(Mesh, FillsCoverTheirShare) {
  // area is the share that stays, in a point that must be covered and out one that must not. The
  // point -1, -1 lies off the mesh and stands where no point can be covered, or none left free.
  struct Case {
    Fill fill;
    float area;
    Vec2 in, out;
  } const cases[] = {
      {{eFill::Horizontal, 0.25f, 0}, 0.25f, {1, 5}, {9, 5}},
      {{eFill::Horizontal, 0.25f, 1}, 0.25f, {19, 5}, {9, 5}},
      {{eFill::Vertical, 0.7f, 0}, 0.7f, {10, 1}, {10, 9}},
      {{eFill::Vertical, 0.7f, 1}, 0.7f, {10, 9}, {10, 1}},
      {{eFill::Radial90, 0.5f, 0, true}, 0.5f, {1, 9}, {19, 1}},   // from the left side, clockwise about the lower left
      {{eFill::Radial90, 0.5f, 0, false}, 0.5f, {19, 1}, {1, 9}},
      {{eFill::Radial90, 0.5f, 2, true}, 0.5f, {19, 1}, {1, 9}},
      {{eFill::Radial180, 0.5f, 0, true}, 0.5f, {1, 5}, {19, 5}},
      {{eFill::Radial180, 0.25f, 1, true}, 0.25f, {1, 9}, {1, 1}},
      {{eFill::Radial360, 0.25f, 0, true}, 0.25f, {1, 1}, {19, 1}},
      {{eFill::Radial360, 0.75f, 2, true}, 0.75f, {19, 9}, {1, 9}},
      {{eFill::Radial360, 0.75f, 2, false}, 0.75f, {1, 9}, {19, 9}},
      {{eFill::Radial360, 0, 0}, 0, {-1, -1}, {5, 5}},
      {{eFill::Radial360, 1, 0}, 1, {5, 5}, {-1, -1}},
  };
  // For example, Radial360 with 0.25 from origin 0, clockwise, starts at the middle of the lower
  // edge and turns to the left. The lower left quarter stays, 50 of 200, with 1, 1 in it and 19, 1
  // outside.
  for (const Case& c : cases) {
    Mesh mesh;
    mesh.Quad({0, 0, 20, 10}, {0, 0, 1, 1}, Color());
    CutFill(mesh, 0, {0, 0, 20, 10}, c.fill);
    float area = 0;
    // An empty fill has no triangle that could hold a point, so in counts as met from the start.
    bool in = c.area == 0, out = false;
    for (size_t t = 0; t < mesh.triangles.size(); t += 3) {
      Vec2 p[3];
      for (size_t i = 0; i < 3; i++) p[i] = mesh.vertices[mesh.triangles[t + i]].position;
      float twice = std::abs(Cross(p[1] - p[0], p[2] - p[0]));
      area += twice / 2;
      // In a triangle without area the products below can all be zero, and it would seem to hold
      // points that it doesn't cover.
      if (twice < 0.01f) continue;
      // A point is inside if it lies on the same side of all three edges. Both signs are allowed,
      // since triangles may turn either way, and a point on an edge counts.
      auto holds = [&](Vec2 q) {
        float a = Cross(p[1] - p[0], q - p[0]), b = Cross(p[2] - p[1], q - p[1]), d = Cross(p[0] - p[2], q - p[2]);
        return (a >= 0 && b >= 0 && d >= 0) || (a <= 0 && b <= 0 && d <= 0);
      };
      in |= holds(c.in);
      out |= holds(c.out);
    }
    std::string what = NameOf(c.fill.method) + " from " + std::to_string(c.fill.origin);
    EXPECT_NEAR(area / 200, c.area, 0.001f) << what;
    EXPECT_TRUE(in) << what;
    EXPECT_FALSE(out) << what;
  }
}

TEST(Batch, ThingsFadeTowardsAnEdge) {
  Picture100 picture;
  {
    // The clip spans y 20 to 80 and fades over its lowest 20 units, so 30 is half way and 45 is
    // full. The second clip has no fade of its own and must not undo the first one's.
    const Batch::Clip high({0, 20, 100, 60}, {.below = 20}), left({0, 0, 50, 100});
    Batch::Draw(Square(100, Color(0, 0, 0)), At(50, 50), nullptr);
  }
  Batch::Draw(Square(10, BLUE), At(90, 25), nullptr);

  auto grey = [&](int y) { return std::stoi(picture.At(20, y).substr(0, 2), nullptr, 16); };
  EXPECT_NEAR(grey(30), 128, 10) << "half way";
  EXPECT_GT(grey(21), 230);
  EXPECT_EQ(grey(45), 0);
  EXPECT_EQ(grey(79), 0) << "only the lower edge fades";
  EXPECT_EQ(picture.At(90, 25), "0000ff") << "the fade has ended";
}
