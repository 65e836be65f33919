// RollixController.Queries.cpp: finds balls on the chains of a level. All lists walk the paths in order, and each chain from its
// head.
#include "gameplay/session/RollixController.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"

namespace {
constexpr float OUT_OF_START = 0.5f;  // Balls farther along have come out of the start.

// Gathers the balls that pass `test` into one list over all the given paths. The list is filled at
// the moment of the call, so balls that join or leave a chain later don't change it.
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
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->distance > OUT_OF_START; });
}

std::vector<BallController*> RollixController::GetColorBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) {
    // Diamonds are let in by their style, whatever IsColorBall says of them.
    return ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
  });
}

std::vector<BallController*> RollixController::GetNormalBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->IsNormalBall(); });
}

std::vector<BallController*> RollixController::GetListBallForProp() const {
  constexpr float FAR_ENOUGH = 0.3f;
  std::vector<BallController*> balls = GetNormalBalls();
  std::erase_if(balls,
                [](const BallController* ball) { return ball->propType != ExtraPropType::None || ball->distance <= FAR_ENOUGH; });
  return balls;
}

// Bosses aim at these places. Below a portal, a gate or a roof an attack would be lost.
std::vector<Vec3> RollixController::GetAllActiveBallPositions() const {
  std::vector<Vec3> places;
  for (const BallController* ball : GetAllBalls())
    if (ball->ActiveInTree() && !ball->IsHidden()) places.push_back(ball->object->Position());
  return places;
}

// The margin of one `ballSize` lets a ball count while part of it may still reach over the edge.
// With a half height of 5 and an aspect of 0.5, the half width is 2.5, and x may go up to 2.5 plus
// `ballSize`. The place is measured from the origin, not from the camera's position.
bool RollixController::IsInSight(Vec2 place) const {
  const float halfHeight = MainCamera->orthographicSize;
  const float halfWidth = halfHeight * MainCamera->Aspect();
  return std::abs(place.x) < halfWidth + ballSize && std::abs(place.y) < halfHeight + ballSize;
}

// Lists the balls at which the style changes, going from the head. Styles A A B B A give the
// first, third and fifth ball. The head is listed even if it is still in the start; the others
// must have come out of it.
std::vector<BallController*> RollixController::GetDifferenceListOnPath(const PathController* path) const {
  std::vector<BallController*> list;
  if (path->ballList.empty()) return list;
  BallController* before = path->BallAt(0);
  list.push_back(before);
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= OUT_OF_START) continue;
    if (ball->fixedBallInfo.style != before->fixedBallInfo.style) list.push_back(ball);
    // Set for each ball that has come out, listed or not, so a ball is compared with its neighbour
    // and not with the last one listed.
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

// Splits each chain into runs of neighbouring balls with the same `clearStyle`. A new run also
// begins where IsNear denies that two balls are close, or behind a ball that has `destroyBy` set.
std::vector<std::vector<BallController*>> RollixController::GetConnectBallsList(float min, bool includeHiddenBall,
                                                                                bool checkNormalBallOnly) const {
  std::vector<std::vector<BallController*>> runs;
  for (const Ref<PathController>& path : curveControllers) {
    // Keeps runs from reaching over from one path to the next. A path with no fitting balls leaves
    // its run empty, so callers must check before they take a run's first ball.
    runs.emplace_back();
    BallController* before = nullptr;
    for (const Ref<BallController>& ball : path->ballList) {
      BallStyle style = ball->fixedBallInfo.style;
      if (!includeHiddenBall && ball->distance < OUT_OF_START) continue;
      // A ball skipped here doesn't become `before`. The balls on its two sides are then compared
      // with each other, and can still form one run if IsNear holds for them.
      if (checkNormalBallOnly && !IsColor(style) && style != BallStyle::Sprite) continue;
      // Looks at the ball before, so the first one at or below `min` is still taken. With `min` 2
      // and distances 3, 1.8 and 1.2, the first two are kept and the third is not.
      if (before && before->distance <= min) continue;
      const bool continuesRun = !before || (before->fixedBallInfo.clearStyle == ball->fixedBallInfo.clearStyle &&
                                            path->IsNear(before, ball) && !before->destroyBy);
      if (!continuesRun) runs.emplace_back();
      runs.back().push_back(ball);
      before = ball;
    }
  }
  return runs;
}

// ---- What a gun at a place can reach. Angles are degrees from straight up, clockwise

bool RollixController::CanBeHit(const Object* thing) {
  // A ball without a place on a path can't be hit, and neither can a hidden one. Anything that
  // isn't a ball stops the shot, except a dragon's head that lets shots pass.
  if (const auto* ball = thing->Get<BallController>()) return ball->IndexOnPath >= 0 && !ball->IsHidden();
  const DragonHead* head = thing->physicsLayer == LAYER_HEAD ? thing->GetInParents<DragonHead>() : nullptr;
  return !head || !head->LetsShotsPass();
}

// Sends a circle as large as a ball, since a thin ray would slip through gaps where a shot gets
// stuck. The single cast is enough in the plain case; the full list is needed only if the first
// thing met lets shots pass.
CastHit RollixController::FirstHit(Vec2 from, Vec2 direction, float reach) const {
  CastHit first = Physics::CircleCast(from, ballHalfSize, direction, reach, ballAndObstacleMask);
  if (!first || CanBeHit(first.GetObject())) return first;
  // Takes the first fitting hit in the order of the list, and so relies on CircleCastAll to name
  // nearer things first.
  for (const CastHit& hit : Physics::CircleCastAll(from, ballHalfSize, direction, reach, ballAndObstacleMask))
    if (CanBeHit(hit.GetObject())) return hit;
  return {};
}

namespace {
// Degrees from ray to ray. Both find each ball, but the coarse rays miss some that are seen only through a narrow gap.
constexpr int FINE = 2, COARSE = 4;

// Sends a ray into each direction. `take` gets the ball that the ray meets, and returns the balls that are found by it.
template <class Take>
RollixController::BallsByAngle Scan(Vec3 center, Take take, int step = FINE) {
  constexpr float REACH = 100;
  RollixController::BallsByAngle found;
  for (int angle = 0; angle < 360; angle += step) {
    // Turns clockwise degrees from the top into the usual ones, counted from the right: 0 becomes
    // 90, which is up, and 90 becomes 0, which is right.
    CastHit hit = RollixController::I->FirstHit(center, Direction(90 - float(angle)), REACH);
    BallController* ball = hit ? hit.Get<BallController>() : nullptr;
    if (!ball) continue;
    std::vector<BallController*> balls = take(ball);
    // Angles with nothing found get no entry. Order and GetBallsInReach rely on this when they
    // take the first ball of a list unasked.
    if (!balls.empty()) found.emplace_back(angle, std::move(balls));
  }
  return found;
}

// The largest runs come first. In a match, those of the computer's paths come before others of the same size.
void Order(RollixController::BallsByAngle& found) {
  const bool isMatch = RollixController::I->levelMode == LevelMode::Pvp;
  const auto isBots = [isMatch](const std::vector<BallController*>& balls) {
    return isMatch && balls[0]->PathController && balls[0]->PathController->isBotPath;
  };
  // The sort is stable, so runs that tie in both respects stay in order of their angles. In a
  // match, sizes 3, 5 and 3, the last on a computer's path, become 5, the computer's 3, and the
  // other 3.
  std::stable_sort(found.begin(), found.end(), [&](const auto& a, const auto& b) {
    if (a.second.size() != b.second.size()) return a.second.size() > b.second.size();
    return isBots(a.second) && !isBots(b.second);
  });
}
}  // namespace

// `inCheckList` is a mark on the balls themselves, shared by the searches below. GetMatchDict and
// GetPriorityDict must clear it first, or balls found by an earlier search would be passed over.
void RollixController::ForgetChecks() const {
  for (BallController* ball : GetAllBalls()) ball->inCheckList = false;
}

// A ball of which only a sliver is seen between others is no target. It counts if two rays side by side meet it, or a ray to its
// middle.
std::vector<BallController*> RollixController::GetBallsInReach(Vec3 centerPosition) const {
  const auto isMiddleSeen = [&](const BallController* ball) {
    const Vec2 way = ball->object->Position() - centerPosition;
    const CastHit hit = FirstHit(centerPosition, way.Normalized(), way.Length());
    return hit && hit.GetObject() == ball->object;
  };
  // Each ray gives a list of just one ball, so the same ball can stand in several entries in a
  // row. The loop below takes such a row as one sighting.
  const BallsByAngle met = Scan(centerPosition, [](BallController* ball) { return std::vector{ball}; }, COARSE);
  std::vector<BallController*> balls;
  for (size_t ray = 0; ray < met.size();) {
    BallController* ball = met[ray].second.front();
    size_t nextRay = ray + 1;
    while (nextRay < met.size() && met[nextRay].second.front() == ball) nextRay++;
    // A ball can be met again after another one has come between, or on both sides of straight up,
    // where the circle of rays begins and ends.
    const bool isNew = std::ranges::count(balls, ball) == 0;
    const bool isMetTwice = nextRay - ray > 1;
    if (isNew && (isMetTwice || isMiddleSeen(ball))) balls.push_back(ball);
    ray = nextRay;
  }
  return balls;
}

// Finds the runs that a ball of `ballStyle` shot from this place could match. Each is filed under
// the first angle, clockwise from the top, at which one of its balls was met.
RollixController::BallsByAngle RollixController::GetMatchDict(BallStyle ballStyle, Vec3 centerPosition, bool isOrdered) const {
  ForgetChecks();
  BallsByAngle found = Scan(centerPosition, [ballStyle](BallController* ball) {
    std::vector<BallController*> run;
    if (ball->inCheckList || ball->fixedBallInfo.clearStyle != ballStyle || !ball->PathController) return run;
    run = ball->PathController->GetMatchList(ball);
    // Marks the whole run, so that later rays which meet other balls of it don't list it again.
    for (BallController* each : run) each->inCheckList = true;
    return run;
  });
  if (isOrdered) Order(found);
  return found;
}

// Looks for Grass and Sand only, and lists each ball once. As every list holds a single ball,
// Order changes the sequence only in a match, where balls on the computer's paths move to the
// front.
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

// Finds coins and powers, in order of angle. A ball that several rays meet has an entry for each
// of them.
RollixController::BallsByAngle RollixController::GetCoinDict(Vec3 centerPosition) const {
  return Scan(centerPosition, [](BallController* ball) {
    std::vector<BallController*> one;
    if (ball->fixedBallInfo.style != BallStyle::Coin && !ball->ball->isPower) return one;
    ball->inCheckList = true;
    one.push_back(ball);
    return one;
  });
}
