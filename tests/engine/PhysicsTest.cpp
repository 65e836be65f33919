/*
 * Places colliders in a scene and checks three things: what casts and overlap queries find, in
 * which order they list it, and which trigger events a frame hands to components. Queries are
 * asked straight after a change, without a frame between, while trigger events are looked for only
 * after Engine::Frame. Make builds an object with one collider on a layer, Feeler writes each
 * event into the shared story, and the fixture closes the scenes after each test so that no
 * collider is left for the next.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

// Outlives a single test, so a test that reads it clears it before its first frame.
static std::string story;

struct Feeler : Component {
  FIELDS(Feeler)
  void OnTriggerEnter(Collider* other) override { story += "+" + other->object->name + " "; }
  void OnTriggerExit(Collider* other) override { story += "-" + other->object->name + " "; }
};
FIELDS_OF(Feeler)

template <class T>
static T* Make(const char* name, Vec2 at, int layer = 0) {
  Object* object = Object::Create(name);
  object->SetPosition(at);
  object->physicsLayer = layer;
  return object->Add<T>();
}

struct PhysicsTest : testing::Test {
  ~PhysicsTest() override { Scene::CloseAll(); }
};

TEST_F(PhysicsTest, Casts) {
  auto* ball = Make<CircleCollider>("Ball", {5, 0});
  auto* box = Make<BoxCollider>("Box", {0, 5});
  box->size = {4, 2};
  box->Refresh();
  box->object->SetAngle(90);  // now it is 2 wide and 4 high
  auto* wall = Make<EdgeCollider>("Wall", {-5, 0});
  wall->points = {{0, -1}, {0, 1}};
  wall->Refresh();

  // A radius of 0 makes the cast a ray. The direction need not have length 1: {2, 0} still gives a
  // distance in units, 4.5 to the ball's edge.
  struct Case {
    const char* name;
    Vec2 from;
    float radius;
    Vec2 direction;
    float distance;
    const char* expected;  // none: nothing is met
    float travelled;
    Vec2 point, normal;
  };
  // In "circle to corner" the centre moves up at x 1.3, 0.3 beside the corner (1, 3). With radius
  // 0.5 it touches when it is 0.4 below, so it has gone 2.6, and the normal is (0.3, -0.4) / 0.5.
  // A start inside a shape gives distance 0 and the way out through the nearest side: from (0.5,
  // 5) that is x = 1.
  const Case cases[] = {
      {"ray to circle", {0, 0}, 0, {2, 0}, 10, "Ball", 4.5f, {4.5f, 0}, {-1, 0}},
      {"too short", {0, 0}, 0, {1, 0}, 4, "", 0, {}, {}},
      {"circle to circle", {0, 0}, 0.5f, {1, 0}, 10, "Ball", 4, {4.5f, 0}, {-1, 0}},
      {"overlap", {4.5f, 0.5f}, 0.5f, {}, 0, "Ball", 0, {4.6464f, 0.3536f}, {-0.7071f, 0.7071f}},
      {"ray to box", {0, 0}, 0, {0, 1}, 10, "Box", 3, {0, 3}, {0, -1}},
      {"circle to box", {0, 0}, 0.5f, {0, 1}, 10, "Box", 2.5f, {0, 3}, {0, -1}},
      {"circle to corner", {1.3f, 0}, 0.5f, {0, 1}, 10, "Box", 2.6f, {1, 3}, {0.6f, -0.8f}},
      {"inside box", {0.5f, 5}, 0.1f, {0, 1}, 10, "Box", 0, {1, 5}, {1, 0}},
      {"ray to wall", {0, 0.5f}, 0, {-1, 0}, 10, "Wall", 5, {-5, 0.5f}, {1, 0}},
      {"from behind", {-8, 0}, 0.5f, {1, 0}, 10, "Wall", 2.5f, {-5, 0}, {-1, 0}},
      {"past the wall's end", {-8, 1.3f}, 0.5f, {1, 0}, 10, "Wall", 2.6f, {-5, 1}, {-0.8f, 0.6f}},
      {"past everything", {-8, 1.6f}, 0.5f, {1, 0}, 7, "", 0, {}, {}},
  };
  for (const Case& test : cases) {
    CastHit hit = Physics::CircleCast(test.from, test.radius, test.direction, test.distance);
    EXPECT_EQ(hit ? hit.GetObject()->name : "", test.expected) << test.name;
    // After a miss there is nothing to compare; the name check above has already told whether the
    // miss was expected.
    if (!hit) continue;
    EXPECT_NEAR(hit.distance, test.travelled, 1e-3f) << test.name;
    EXPECT_LT((hit.point - test.point).Length(), 1e-3f) << test.name << " " << hit.point.x << " " << hit.point.y;
    EXPECT_LT((hit.normal - test.normal).Length(), 1e-3f) << test.name << " " << hit.normal.x << " " << hit.normal.y;
  }

  // Moves, layers, switches and destruction count at once.
  ball->object->SetPosition({9, 0});
  EXPECT_NEAR(Physics::RayCast({0, 0}, {1, 0}, 10).distance, 8.5f, 1e-4f);
  EXPECT_EQ(Physics::OverlapPoint({9, 0}), ball);
  ball->object->physicsLayer = 6;
  // The ball is on layer 6 now, which a mask made from 0 and 8 leaves out.
  EXPECT_FALSE(Physics::RayCast({0, 0}, {1, 0}, 10, LayerMask(0, 8)));
  EXPECT_TRUE(Physics::RayCast({0, 0}, {1, 0}, 10, LayerMask(6)));
  ball->SetEnabled(false);
  EXPECT_FALSE(Physics::RayCast({0, 0}, {1, 0}, 10));
  ball->SetEnabled(true);
  Destroy(ball->object);
  // No frame has run since Destroy, yet the ball is already out of reach for casts.
  EXPECT_FALSE(Physics::RayCast({0, 0}, {1, 0}, 10));
}

TEST_F(PhysicsTest, ResultsComeNearestFirstThenByAge) {
  auto* far = Make<CircleCollider>("far", {6, 0});
  auto* older = Make<CircleCollider>("older", {3, 0.2f});
  auto* younger = Make<CircleCollider>("younger", {3, -0.2f});
  auto* near = Make<CircleCollider>("near", {1, 0});
  auto names = [](const std::vector<CastHit>& hits) {
    std::string all;
    for (const CastHit& hit : hits) all += hit.GetObject()->name + " ";
    return all;
  };
  // The two at y 0.2 and -0.2 are mirrored, so they are met at the same distance and the one
  // created first leads. An overlap is sorted from its centre: from (4, 0) they are 1.02 away, far
  // is 2 and near is 3.
  EXPECT_EQ(names(Physics::CircleCastAll({0, 0}, 0.1f, {1, 0}, 10)), "near older younger far ");
  EXPECT_EQ(Physics::OverlapCircle({4, 0}, 5), (std::vector<Collider*>{older, younger, far, near}));
}

TEST_F(PhysicsTest, ContactsAreToldOnce) {
  auto* rocket = Make<CircleCollider>("rocket", {0, 0}, 13);
  rocket->isTrigger = true;
  rocket->object->Add<Feeler>();
  auto* ball = Make<CircleCollider>("ball", {0.5f, 0}, 6);
  Make<BoxCollider>("wall", {0, 0}, 8);
  // Wall and rocket overlap all the time, but with this pair of layers switched off the wall must
  // not turn up in the story.
  Physics::SetContacts(13, 8, false);
  story.clear();
  auto frame = [] { Engine::Frame(0.1f); };
  frame();
  // The second frame finds the same overlap and must add no second "+ball".
  frame();
  EXPECT_EQ(story, "+ball ");
  rocket->object->SetPosition({5, 0});
  frame();
  EXPECT_EQ(story, "+ball -ball ");
  rocket->object->SetPosition({0, 0});
  frame();
  // Switching a collider off ends its contact just as moving away does, so the exit is told here
  // too.
  ball->SetEnabled(false);
  frame();
  EXPECT_EQ(story, "+ball -ball +ball -ball ");
}

// A designer may not have drawn the line yet.
TEST_F(PhysicsTest, ALineWithoutPointsTouchesNothing) {
  story.clear();
  auto* box = Make<BoxCollider>("Box", {});
  box->isTrigger = true;
  box->object->Add<Feeler>();
  Make<EdgeCollider>("Line", {});
  Engine::Frame(0.1f);
  EXPECT_EQ(story, "");
}
