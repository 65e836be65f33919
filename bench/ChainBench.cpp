// A frame of a long chain against a bare loop that only computes where its balls are, and the loading of a level.
#include <benchmark/benchmark.h>

#include "Ratio.h"
#include "engine/core/Engine.h"
#include "engine/scene/Scene.h"
#include "level/chain/PathController.h"
#include "level/map/RollixCurve.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
// A spiral with room for all of them, on which every ball moves.
std::shared_ptr<LevelConfig> LongChain(int balls) {
  // The spiral's radius starts at 2 and grows by 1 with each full turn. Nodes lie about 0.5 apart
  // along it, so the angle step shrinks as the radius grows: at radius 2 it is 0.5 / 2 = 0.25
  // radians, about 14 degrees.
  auto level = std::make_shared<LevelConfig>();
  level->ballSpeed = level->nearSpeed = 1;
  level->towerInfos.emplace_back();
  level->levelTargetInfos.emplace_back();
  PathInfo& path = level->pathInfos.emplace_back();
  std::vector<NodeInfo>& nodes = path.nodeGroups.emplace_back().nodeInfos;
  float angle = 0, length = 0;
  // Ends only when the path has room for 100 balls more than asked and the number of nodes is one
  // more than a multiple of three, such as 4, 7 or 10.
  for (int i = 0; i % 3 != 1 || length < float(balls + 100) * Session()->ballSize; i++) {
    NodeInfo& node = nodes.emplace_back();
    node.SetPosition(Direction(angle) * (2 + angle / 360));
    length += 0.5f;
    angle += 0.5f / (2 + angle / 360) * RAD_TO_DEG;
  }
  for (int i = 0; i < balls; i++) {
    FixedBallInfo& ball = path.fixedBalls.emplace_back();
    // Colors come in pairs, 0 0 1 1 2 2 3 3 and again from 0, so no three neighbors share one.
    ball.style = ball.clearStyle = BallStyle(i / 2 % 4);
  }
  for (int color = 0; color < 4; color++) path.ballInfos.push_back({BallStyle(color), 1});
  return level;
}

PathController* StartChain(int balls) {
  Bed::Start({.scene = "Main"});
  Session()->LoadLevel(0, LevelMode::Normal, LongChain(balls));
  PathController* path = Session()->curveControllers[0];
  for (int i = 0; i < balls; i++) {
    BallController* ball = path->BallAt(i);
    // Ball 0 is the foremost. With 300 balls it stands 300 ball sizes along the path and ball 299
    // stands at one. Both distances are set alike, so no ball starts with a way to catch up.
    ball->distance = ball->targetDistance = float(balls - i) * Session()->ballSize;
  }
  path->rush.push.End();
  Session()->Advance(eLevelPhase::Push);
  path->UpdateGroup();
  Bed::Frames(2);
  return path;
}
}  // namespace

// "bareLoops": how many times the bare loop it takes; "withLooks": the same with what turns and layers the balls to be drawn.
static void FrameOfAChain(benchmark::State& state) {
  PathController* path = StartChain(int(state.range(0)));
  // The bare loop moves its own copy of the distances, so it starts where the chain stands but
  // never disturbs it.
  std::vector<float> distances;
  for (const Ref<BallController>& ball : path->ballList) distances.push_back(ball->distance);
  std::vector<Vec3> positions(distances.size());
  const Spline& spline = path->curves[0]->bgMath;
  std::vector<double> chain, looks, bare;
  for (auto _ : state) {
    double seconds = Ratio::Seconds([&] { path->Update(); });
    state.SetIterationTime(seconds);
    chain.push_back(seconds);
    // LateUpdate is timed apart and added to the seconds of the same turn's Update. Only Update
    // goes into the reported time.
    looks.push_back(seconds + Ratio::Seconds([&] { path->LateUpdate(); }));
    bare.push_back(Ratio::Seconds([&] {
      // The small step gives each turn new distances, so every position has to be computed again.
      for (size_t i = 0; i < distances.size(); i++) positions[i] = spline.PositionAt(distances[i] += 1e-4f);
      benchmark::DoNotOptimize(positions.data());
      benchmark::ClobberMemory();
    }));
  }
  // Median reorders the list it is given. That does no harm here, because the sums in looks were
  // made while the turns still matched.
  state.counters["bareLoops"] = Ratio::Median(chain) / Ratio::Median(bare);
  state.counters["withLooks"] = Ratio::Median(looks) / Ratio::Median(bare);
  state.SetItemsProcessed(state.iterations() * state.range(0));
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(FrameOfAChain)->Arg(300)->Arg(3000)->UseManualTime();

static void LoadLevel(benchmark::State& state) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartLevel(int(state.range(0)));
  for (auto _ : state) {
    // Levels are counted from zero here but from one in the argument, so 30 loads index 29. The
    // two frames that follow are left out of the time.
    Session()->LoadLevel(int(state.range(0)) - 1, LevelMode::Normal);
    state.PauseTiming();
    Bed::Frames(2);
    state.ResumeTiming();
  }
  Scene::CloseAll();
  Engine::Frame(0);
}
BENCHMARK(LoadLevel)->Arg(1)->Arg(30)->Unit(benchmark::kMillisecond);
