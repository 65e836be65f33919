/*
 * Draws small scenes into windows of several widths and reads the middle row of pixels back as
 * letters, to check what is seen beside the width of a phone. One test expects a picture to go on
 * to the edges, the other expects things out there to stay hidden.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/screen/PhoneWide.h"
#include "framework/screen/WideScene.h"

namespace {
// The colours in a row through the middle of the window, one letter for each of so many places.
std::string Row(int places) {
  Camera::DrawAll();
  const Res<Texture>& frame = Device::Frame();
  std::vector<uint8_t> pixels = frame->Read();
  std::string row;
  for (int i = 0; i < places; i++) {
    // The middle of each place, away from the seams: ten places in 300 pixels are read at 15, 45
    // and so on up to 285.
    int x = (2 * i + 1) * frame->Width() / places / 2;
    const uint8_t* p = &pixels[(size_t(frame->Height() / 2) * size_t(frame->Width()) + size_t(x)) * 4];
    // The '~' stands for a faint or mixed colour, so that a half-drawn pixel passes neither for a
    // full colour nor for the background.
    row += p[0] > 200 ? 'r' : p[2] > 200 ? 'b' : p[0] + p[2] > 60 ? '~' : '.';
  }
  return row;
}
Res<Sprite> RedAndBlue() {
  const uint8_t pixels[] = {255, 0, 0, 255, 255, 0, 0, 255, 0, 0, 255, 255, 0, 0, 255, 255};
  return Sprite::Create(Texture::FromPixels(pixels, 4, 1));
}
}  // namespace

TEST(WideScene, GoesOnToTheEdgesOfAnyWindow) {
  Object::Create("Camera")->Add<Camera>();
  Object* canvas = Object::Create("Canvas");
  canvas->Add<Canvas>();
  canvas->Add<CanvasScaler>()->match = 1;
  auto* scene = Object::CreateRect("Scene", canvas)->Add<Image>();
  scene->sprite = RedAndBlue();
  scene->object->SetSize({960, 1920});
  auto* wide = scene->object->Add<WideScene>();
  wide->repeats = true;
  struct Case {
    Int2 window;
    const char* row;  // a letter for each 480 units
  } const cases[] = {{{60, 120}, "rb"}, {{180, 120}, "brrbbr"}, {{300, 120}, "rbbrrbbrrb"}};
  // At a height of 120 the scene is 60 pixels wide, two places. A window of 180 adds 60 on either
  // side, filled with mirror images: br, rb, br.
  for (const Case& c : cases) {
    Device::SetFrameSize(c.window);
    EXPECT_EQ(Row(c.window.x / 30), c.row) << c.window.x;
  }
  wide->mirrored = false;
  EXPECT_EQ(Row(10), "rbrbrbrbrb");
}

TEST(WideScene, WhoWaitsBesideAPhoneIsNotSeenInAWindow) {
  Device::SetFrameSize({300, 100});
  Object::Create("Camera")->Add<Camera>()->orthographicSize = 5;
  Object* group = Object::Create("Boss");
  group->Add<PhoneWide>();
  for (int i = 0; i < 30; i++) {
    auto* part = Object::Create("Part", group)->Add<SpriteRenderer>();
    // Two red pixels at half scale are one unit wide, so the 30 parts fill the whole view of 30 by
    // 10 units. Six in the middle may be seen.
    part->sprite = Sprite::Create(RedAndBlue()->texture, {0, 0, 2, 1}, {0.5f, 0.5f}, 1);
    part->object->SetPosition({float(i) - 14.5f, 0, 0});
    part->object->SetLocalScale({0.5f, 1, 1});
  }
  EXPECT_EQ(Row(30), "............rrrrrr............");
}
