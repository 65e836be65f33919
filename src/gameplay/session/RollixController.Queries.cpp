#include "gameplay/session/RollixController.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"

// All of them walk the paths in order and each chain from its head.

namespace {
constexpr float OUT = 0.5f;  // balls farther along have come out of the start

template <class Test>
std::vector<BallController*> BallsThat(const std::vector<Ref<PathController>>& paths, Test test) {
  std::vector<BallController*> balls;
  for (const Ref<PathController>& path : paths)
    for (const Ref<BallController>& ball : path->ballList)
      if (test(ball.Get())) balls.push_back(ball);
  return balls;
}
}  // namespace

std::vector<BallController*> RollixController::GetAllBalls() const {
  return BallsThat(curveControllers, [](const BallController*) { return true; });
}

std::vector<BallController*> RollixController::GetAllShowingBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->distance > OUT; });
}

std::vector<BallController*> RollixController::GetColorBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) {
    return ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
  });
}

std::vector<BallController*> RollixController::GetNormalBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->IsNormalBall(); });
}

// What bosses aim at. Below a portal, a gate or a roof an attack would be lost.
std::vector<Vec3> RollixController::GetAllActiveBallPositions() const {
  std::vector<Vec3> places;
  for (const BallController* ball : GetAllBalls())
    if (ball->ActiveInTree() && !ball->IsHidden()) places.push_back(ball->object->Position());
  return places;
}

bool RollixController::IsInSight(Vec2 place) const {
  float up = MainCamera->orthographicSize, across = up * MainCamera->Aspect();
  return std::abs(place.x) < across + ballSize && std::abs(place.y) < up + ballSize;
}

std::vector<BallController*> RollixController::GetDifferenceListOnPath(const PathController* path) const {
  std::vector<BallController*> list;
  if (path->ballList.empty()) return list;
  BallController* before = path->BallAt(0);
  list.push_back(before);
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= OUT) continue;
    if (ball->fixedBallInfo.style != before->fixedBallInfo.style) list.push_back(ball);
    before = ball;
  }
  return list;
}

std::vector<BallController*> RollixController::GetAllDifferenceList() const {
  std::vector<BallController*> all;
  for (const Ref<PathController>& path : curveControllers)
    for (BallController* ball : GetDifferenceListOnPath(path)) all.push_back(ball);
  return all;
}

std::vector<std::vector<BallController*>> RollixController::GetConnectBallsList(float min, bool includeHiddenBall,
                                                                                bool checkNormalBallOnly) const {
  std::vector<std::vector<BallController*>> runs;
  for (const Ref<PathController>& path : curveControllers) {
    runs.emplace_back();
    BallController* before = nullptr;
    for (const Ref<BallController>& ball : path->ballList) {
      BallStyle style = ball->fixedBallInfo.style;
      if (!includeHiddenBall && ball->distance < OUT) continue;
      if (checkNormalBallOnly && !IsColor(style) && style != BallStyle::Sprite) continue;
      if (before && before->distance <= min) continue;
      bool joins = !before || (before->fixedBallInfo.clearStyle == ball->fixedBallInfo.clearStyle && path->IsNear(before, ball) &&
                               !before->destroyBy);
      if (!joins) runs.emplace_back();
      runs.back().push_back(ball);
      before = ball;
    }
  }
  return runs;
}

// ---- What a gun at a place can reach, by angle: from straight up, with the clock

bool RollixController::CanBeHit(const Object* thing) {
  if (const auto* ball = thing->Get<BallController>()) return ball->IndexOnPath >= 0 && !ball->IsHidden();
  const DragonHead* head = thing->physicsLayer == LAYER_HEAD ? thing->GetInParents<DragonHead>() : nullptr;
  return !head || !head->LetsShotsPass();
}

CastHit RollixController::FirstHit(Vec2 from, Vec2 direction, float reach) const {
  CastHit first = Physics::CircleCast(from, ballHalfSize, direction, reach, ballAndObstacleMask);
  if (!first || CanBeHit(first.GetObject())) return first;
  for (const CastHit& hit : Physics::CircleCastAll(from, ballHalfSize, direction, reach, ballAndObstacleMask))
    if (CanBeHit(hit.GetObject())) return hit;
  return {};
}

namespace {
constexpr int FINE = 2, COARSE = 4;  // degrees: no ball is missed by either, but many a gap by the second

template <class Take>
RollixController::BallsByAngle Scan(Vec3 center, Take take, int step = FINE) {
  RollixController::BallsByAngle found;
  for (int angle = 0; angle < 360; angle += step) {
    CastHit hit = RollixController::I->FirstHit(center, Direction(90 - float(angle)), 100);
    BallController* ball = hit ? hit.Get<BallController>() : nullptr;
    if (!ball) continue;
    if (std::vector<BallController*> balls = take(ball); !balls.empty()) found.emplace_back(angle, std::move(balls));
  }
  return found;
}

// The largest first; in a match, of equal ones those of the computer.
void Order(RollixController::BallsByAngle& found) {
  bool match = RollixController::I->levelMode == LevelMode::Pvp;
  auto isBots = [match](const std::vector<BallController*>& balls) {
    return match && balls[0]->PathController && balls[0]->PathController->isBotPath;
  };
  std::stable_sort(found.begin(), found.end(), [&](const auto& a, const auto& b) {
    if (a.second.size() != b.second.size()) return a.second.size() > b.second.size();
    return isBots(a.second) && !isBots(b.second);
  });
}
}  // namespace

void RollixController::ForgetChecks() const {
  for (BallController* ball : GetAllBalls()) ball->inCheckList = false;
}

// A sliver between others is no target: two rays side by side meet it, or the one at its middle.
std::vector<BallController*> RollixController::GetBallsInReach(Vec3 centerPosition) const {
  std::vector<BallController*> balls;
  BallController* met = nullptr;
  int rays = 0;
  auto judge = [&] {
    if (!met || std::ranges::count(balls, met)) return;
    Vec2 way = met->object->Position() - centerPosition;
    CastHit middle = rays > 1 ? CastHit() : FirstHit(centerPosition, way.Normalized(), way.Length());
    if (rays > 1 || (middle && middle.GetObject() == met->object)) balls.push_back(met);
  };
  auto take = [&](BallController* ball) {
    if (ball != met) judge();
    rays = ball == met ? rays + 1 : 1;
    met = ball;
    return std::vector<BallController*>();
  };
  Scan(centerPosition, take, COARSE);
  judge();
  return balls;
}

RollixController::BallsByAngle RollixController::GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const {
  ForgetChecks();
  BallsByAngle found = Scan(centerPosition, [ballStyle](BallController* ball) {
    std::vector<BallController*> run;
    if (ball->inCheckList || ball->fixedBallInfo.clearStyle != ballStyle || !ball->PathController) return run;
    run = ball->PathController->GetMatchList(ball);
    for (BallController* each : run) each->inCheckList = true;
    return run;
  });
  if (isOrdered) Order(found);
  return found;
}

RollixController::BallsByAngle RollixController::GetPriorityDict(Vec3 centerPosition) const {
  ForgetChecks();
  BallsByAngle found = Scan(centerPosition, [](BallController* ball) {
    std::vector<BallController*> one;
    BallStyle style = ball->fixedBallInfo.clearStyle;
    if (ball->inCheckList || (style != BallStyle::Grass && style != BallStyle::Sand)) return one;
    ball->inCheckList = true;
    one.push_back(ball);
    return one;
  });
  Order(found);
  return found;
}

RollixController::BallsByAngle RollixController::GetCoinDict(Vec3 centerPosition) const {
  return Scan(centerPosition, [](BallController* ball) {
    std::vector<BallController*> one;
    if (ball->fixedBallInfo.style != BallStyle::Coin && !ball->ball->isPower) return one;
    ball->inCheckList = true;
    one.push_back(ball);
    return one;
  });
}
