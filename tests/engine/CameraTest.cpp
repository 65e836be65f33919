/*
 * Draws small scenes through a camera and tells by colour which object is seen at a place in the
 * world. Add makes coloured squares that lie on top of each other, and SeenAt draws anew with
 * every question, so a change to the scene shows in the next answer. The fixture sets the frame
 * size before it makes the camera. The particle test at the end needs no picture: it counts
 * particles while frames pass.
 */
#include <gtest/gtest.h>

#include "engine/Picture100.h"
#include "engine/core/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteMask.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"

// One square at the centre of the picture; the last one drawn is seen.
static MeshRenderer* Add(const char* name, Color color, Object* parent = nullptr) {
  auto* renderer = Object::Create(name, parent)->Add<MeshRenderer>();
  renderer->mesh = std::make_shared<Mesh>(Square(2, color));
  return renderer;
}

static std::string SeenAt(Camera* camera, Vec2 point) {
  Camera::DrawAll();
  Vec2 pixel = camera->WorldToScreen(point);
  std::vector<uint8_t> pixels = Device::Frame()->Read();
  // Four bytes a pixel in rows of 90, the width that SetUp gives to the frame; the two must agree.
  const uint8_t* p = &pixels[(size_t(pixel.y) * 90 + size_t(pixel.x)) * 4];
  // Any trace of a channel counts. Red and green together mean that one shines through the other.
  return p[0] && p[1] ? "yellow" : p[0] ? "red" : p[1] ? "green" : p[2] ? "blue" : "nothing";
}

struct CameraTest : testing::Test {
  Camera* camera = nullptr;
  void SetUp() override {
    Device::SetFrameSize({90, 160});
    camera = Object::Create("Camera")->Add<Camera>();
  }
  std::string Seen(Vec2 point = {}) { return SeenAt(camera, point); }
};

TEST_F(CameraTest, DrawsByLayerThenOrderThenDepth) {
  MeshRenderer* red = Add("red", Color(1, 0, 0));
  MeshRenderer* green = Add("green", Color(0, 1, 0));
  EXPECT_EQ(Seen(), "green") << "the later one of equals";
  // From here on the square that lost gets a stronger reason to win: depth is beaten by order, and
  // order by layer.
  green->object->SetPosition({0, 0, 1});
  EXPECT_EQ(Seen(), "red") << "a larger z lies farther back";
  green->sortingOrder = 1;
  EXPECT_EQ(Seen(), "green");
  red->SetSortingLayerName("Over");
  EXPECT_EQ(Seen(), "red");

  // Inside a group the members' own layers count only among themselves.
  auto* group = Object::Create("group")->Add<SortingGroup>();
  // Red's layer no longer counts against green outside. The group itself has order 0, less than
  // green's 1.
  red->object->SetParent(group->object);
  EXPECT_EQ(Seen(), "green");
  group->sortingOrder = 2;
  EXPECT_EQ(Seen(), "red");
  group->color.a = 0.5f;
  EXPECT_EQ(Seen(), "yellow") << "green behind the faded group";
  green->object->SetParent(group->object);
  // Within the group red covers green before the fade is applied. Had the members faded one by
  // one, green would shine through and the answer would be yellow.
  EXPECT_EQ(Seen(), "red") << "it fades as one picture";
  auto* innerGroup = Object::Create("innerGroup", group->object)->Add<SortingGroup>();
  innerGroup->SetSortingLayerName("Over");
  // Red is on the layer Over with order 0, so the inner group needs order 1 to lie above it.
  innerGroup->sortingOrder = 1;
  Add("blue", Color(0, 0, 1), innerGroup->object);
  EXPECT_EQ(Seen(), "blue") << "also with a group inside";
  DestroyNow(innerGroup->object);

  Destroy(red->object);
  EXPECT_EQ(Seen(), "green") << "gone from drawing at once";
  Engine::Frame(0.1f);
  green->SetEnabled(false);
  EXPECT_EQ(Seen(), "nothing");
}

TEST_F(CameraTest, SeesItsLayersAndMasksCut) {
  MeshRenderer* red = Add("red", Color(1, 0, 0));
  MeshRenderer* green = Add("green", Color(0, 1, 0));
  green->object->physicsLayer = 5;
  // One bit for each layer: this camera sees everything but layer 5, and the other one below sees
  // nothing else.
  camera->layers = ~(1u << 5);
  EXPECT_EQ(Seen(), "red");

  auto* other = Object::Create("Other")->Add<Camera>();
  other->layers = 1u << 5;
  other->targetTexture = Texture::Target(10, 10);
  Camera::DrawAll();
  // The green byte of the pixel in column 5 and row 5, ten pixels to a row.
  EXPECT_EQ(other->targetTexture->Read()[(10 * 5 + 5) * 4 + 1], 255);
  EXPECT_EQ(Camera::Main(), camera);

  const uint8_t white[] = {255, 255, 255, 255};
  auto* mask = Object::Create("mask")->Add<SpriteMask>();
  // One pixel at one per unit is a square of one unit. Moved by 0.5 it covers x from 0 to 1, the
  // right half of the red square.
  mask->sprite = Sprite::Create(Texture::FromPixels(white, 1, 1), 1);
  mask->object->SetPosition({0.5f, 0, 0});
  red->maskInteraction = eMaskInteraction::VisibleInsideMask;
  EXPECT_EQ(Seen({0.5f, 0}), "red");
  EXPECT_EQ(Seen({-0.5f, 0}), "nothing");
  red->maskInteraction = eMaskInteraction::VisibleOutsideMask;
  EXPECT_EQ(Seen({0.5f, 0}), "nothing");
  EXPECT_EQ(Seen({-0.5f, 0}), "red");
}

TEST_F(CameraTest, PlacesGoBothWaysAlsoWhenTurned) {
  camera->object->SetPosition({3, 4, -10});
  camera->object->SetAngle(90);
  Vec2 point = camera->ScreenToWorld({45, 160});  // the middle of the upper edge
  // The view is 10 units high, so its upper edge is 5 from the centre. Turned by 90 degrees, up
  // points to the left.
  EXPECT_NEAR(point.x, 3 - 5, 1e-4f);
  EXPECT_NEAR(point.y, 4, 1e-4f);
  Vec2 back = camera->WorldToScreen(point);
  EXPECT_NEAR(back.x, 45, 1e-3f);
  EXPECT_NEAR(back.y, 160, 1e-3f);
  // The turned view is as wide as it was high.
  EXPECT_NEAR(camera->WorldRect().width, 10, 1e-4f);
}

TEST(ParticleSystem, ComesAndGoesByItsData) {
  auto* system = Object::Create("sparks")->Add<ParticleSystem>();
  auto* child = Object::Create("more", system->object)->Add<ParticleSystem>();
  system->rate = 10;
  system->startDelay = 0.5f;
  system->duration = 1;
  system->lifetime = {0.45f, 0.45f};
  child->bursts.resize(1);
  child->bursts[0] = {.time = 0, .count = 7, .cycles = 2, .interval = 0.3f};
  system->Play();
  auto pass = [](float seconds) {
    // Adding 0.5 rounds to the nearest count, or 0.3 * 20 could come out just under 6 and lose a
    // frame.
    for (int i = 0; i < int(seconds * 20 + 0.5f); i++) Engine::Frame(0.05f);
  };
  pass(0.1f);
  EXPECT_EQ(system->Count(), 0) << "still waiting";
  EXPECT_EQ(child->Count(), 7);
  pass(0.3f);
  EXPECT_EQ(child->Count(), 14);
  pass(0.6f);
  // One second has passed, half of it waiting. At 10 a second, 0.45 seconds make 4.5 particles.
  EXPECT_NEAR(system->Count(), 4, 1) << "as many as 0.45 seconds make";
  EXPECT_TRUE(system->IsPlaying());
  pass(0.6f);
  EXPECT_FALSE(system->IsPlaying());
  // Making ended at 0.5 + 1 = 1.5 seconds, but what was made last lives on until about 1.95.
  EXPECT_TRUE(system->IsAlive()) << "the last ones live on";
  pass(0.5f);
  EXPECT_FALSE(system->IsAlive());
  system->Play();
  pass(0.1f);
  system->Stop();
  system->Clear();
  EXPECT_EQ(child->Count(), 0);
  child->looping = true;
  child->lifetime = {0.2f, 0.2f};
  child->Play();
  pass(1.1f);
  // The bursts of the first round, at 0 and 0.3, are gone after 0.2 seconds each. These 7 must
  // come from the next round.
  EXPECT_EQ(child->Count(), 7) << "each round has its bursts";
}
