// Moving sprites, waiting routines, tweens and casts. What is said to stay small is compared with bare loops that
// do the same work in the same run.
#include <benchmark/benchmark.h>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "engine/tweens/Spline.h"
#include "engine/tweens/Tween.h"

// Measures frames with many moving sprites, waiting routines, running tweens or circle casts among
// moving colliders. The sprites and a loop over bare arrays follow the same curve, built here
// once, with the same starting places and the same step, so their times can be compared. The other
// benchmarks let time pass so slowly that no wait or tween ends while they run. Those that create
// objects close the scenes and run an empty frame at the end, before the next one starts.
static Spline MakePath() {
  std::vector<Vec2> nodes;
  for (int i = 0; i <= 30; i++) nodes.push_back({std::sin(float(i)) * 5, float(i) * 0.5f});
  Spline spline;
  spline.SetNodes(nodes);
  return spline;
}
static const Spline path = MakePath();

struct Rider : Component {
  FIELDS(Rider)
  float distance = 0;
  void Update() override {
    distance += Clock::DeltaTime();
    object->SetLocalPosition(path.PositionAt(distance));
  }
};
FIELDS_OF(Rider, distance)

static void SpritesOnACurve(benchmark::State& state) {
  for (int i = 0; i < state.range(0); i++) {
    Object* object = Object::Create("Rider");
    object->Add<SpriteRenderer>();
    // Spreads the riders evenly over the curve: of 300, number 150 starts halfway.
    object->Add<Rider>()->distance = float(i) * path.Length() / float(state.range(0));
  }
  for (auto _ : state) Engine::Frame(1e-4f);
  state.SetItemsProcessed(state.iterations() * state.range(0));
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(SpritesOnACurve)->Arg(300)->Arg(3000)->Arg(30000);

static void SameInBareArrays(benchmark::State& state) {
  size_t count = size_t(state.range(0));
  std::vector<float> distances(count);
  std::vector<Vec3> positions(count);
  for (size_t i = 0; i < count; i++) distances[i] = float(i) * path.Length() / float(count);
  for (auto _ : state) {
    for (size_t i = 0; i < count; i++) {
      // The same step as the frame time given to the riders, so both walk the curve at one pace.
      distances[i] += 1e-4f;
      positions[i] = path.PositionAt(distances[i]);
    }
    // Nobody reads the positions, so without these two lines the compiler could drop the loop.
    benchmark::DoNotOptimize(positions.data());
    benchmark::ClobberMemory();
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(SameInBareArrays)->Arg(300)->Arg(3000)->Arg(30000);

struct Sleeper : Component {
  FIELDS(Sleeper)
  Routine CRSleep() { co_await Seconds(1e9); }
};
FIELDS_OF(Sleeper)

static void FrameWithWaitingRoutines(benchmark::State& state) {
  auto* sleeper = Object::Create("Sleeper")->Add<Sleeper>();
  // All routines belong to one component, so the number of objects stays the same whatever the
  // argument.
  for (int i = 0; i < state.range(0); i++) sleeper->StartRoutine(sleeper->CRSleep());
  for (auto _ : state) Engine::Frame(1e-6f);
  Scene::CloseAll();
  Engine::Frame(0);
}
// The run with 0 routines shows what the frame costs by itself. What 10000 take is the difference.
BENCHMARK(FrameWithWaitingRoutines)->Arg(0)->Arg(10000);

static void FrameWithTweens(benchmark::State& state) {
  // A tween of 1e9 seconds hardly moves in frames of 1e-6 seconds, so all of them stay alive
  // through the whole run.
  for (int i = 0; i < state.range(0); i++) Tweens::Move(Object::Create("Mover"), {1, 1}, 1e9f);
  for (auto _ : state) Engine::Frame(1e-6f);
  state.SetItemsProcessed(state.iterations() * state.range(0));
  Tweens::KillAll();
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(FrameWithTweens)->Arg(5000);

// All of them have moved since the last question.
static void CastsAmongMovingCircles(benchmark::State& state) {
  std::vector<Object*> objects;
  for (int i = 0; i < state.range(0); i++) {
    objects.push_back(Object::Create("Ball"));
    objects.back()->Add<CircleCollider>()->radius = 0.3f;
  }
  float shift = 0;
  for (auto _ : state) {
    shift += 0.01f;
    // Rows of 60, one unit apart: circle 125 stands at x 5 and y 2 plus the shift. The growing
    // shift gives every circle a new place before each round of casts.
    for (size_t i = 0; i < objects.size(); i++) objects[i]->SetLocalPosition({float(i % 60), float(i / 60) + shift});
    // 180 casts, 2 degrees apart, go once around. With 3000 circles they start near the middle of
    // the 60 by 50 field.
    for (int i = 0; i < 180; i++) benchmark::DoNotOptimize(Physics::CircleCast({30, 25}, 0.3f, Direction(float(i * 2)), 100));
  }
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(CastsAmongMovingCircles)->Arg(300)->Arg(3000);
