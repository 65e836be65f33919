#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/scene/Pool.h"

static std::string story;
struct Pooled : Component {
  FIELDS(Pooled)
  int number = 1;
  void OnEnable() override { story += "on" + std::to_string(int(object->Position().x)) + " "; }
  void OnDisable() override { story += "off "; }
};
FIELDS_OF(Pooled, number)

// Gives back what it carries when it is given back itself.
struct Carrier : Component {
  FIELDS(Carrier)
  Ref<Object> load;
  void OnDisable() override { Pools::Find("Carriers")->Despawn(load); }
};
FIELDS_OF(Carrier, load)

TEST(Pool, GivesAndTakesBack) {
  Object* original = Object::CreateTemplate("Ball");
  original->SetLocalScale(2);
  original->Add<Pooled>()->number = 5;
  Object* home = Object::Create("Home");
  Pool* pool = Pools::Create("BallPool", home);
  EXPECT_EQ(Pools::Create("BallPool", home), pool);
  EXPECT_EQ(Pools::Find("BallPool"), pool);

  story.clear();
  Pooled* ball = pool->Spawn(original->Get<Pooled>(), {3, 0});
  EXPECT_EQ(story, "on3 ");  // it is in its place when it wakes
  EXPECT_EQ(ball->object->name, "Ball(Clone)");
  EXPECT_EQ(ball->number, 5);

  ball->object->SetLocalScale(1);
  pool->Despawn(ball->object);
  pool->Despawn(ball->object);
  Object* other = Object::Create("Other");
  EXPECT_EQ(pool->Spawn(original, other), ball->object);
  EXPECT_EQ(ball->object->LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(story, "on3 off on0 ");

  // One that was only switched off is not free, but comes back with all.
  ball->SetActive(false);
  pool->Despawn(ball->object);
  Object* second = pool->Spawn(original);
  EXPECT_NE(second, ball->object);
  pool->DespawnAll();
  EXPECT_TRUE(pool->Spawned().empty());
  EXPECT_EQ(ball->object->Parent(), pool->object);

  // What was destroyed with its parent is not given out again.
  Object* lost = pool->Spawn(original, other);
  pool->Despawn(lost);
  DestroyNow(lost);
  EXPECT_TRUE(pool->Spawn(original)->ActiveInTree());
}

TEST(Pool, HandlersMayGiveBackOthers) {
  Object *carrier = Object::CreateTemplate("Carrier"), *ball = Object::CreateTemplate("Ball");
  carrier->Add<Carrier>();
  Pool* pool = Pools::Create("Carriers", nullptr);
  Object* first = pool->Spawn(carrier);
  Object* load = first->Get<Carrier>()->load = pool->Spawn(ball, first);
  Log::Clear();
  pool->DespawnAll();
  EXPECT_TRUE(Log::Lines().empty()) << Log::Lines()[0].text;
  EXPECT_EQ(pool->Spawn(ball), load);
  EXPECT_NE(pool->Spawn(ball), load) << "it is free only once";
}
