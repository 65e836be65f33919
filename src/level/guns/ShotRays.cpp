// ShotRays.cpp: sends rays as wide as a ball through the level.
#include "level/guns/ShotRays.h"

#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

// Finds what a ball would meet on a straight way, and builds lists of targets for aiming on that.
// Single rays skip what shots pass: hidden balls, balls with a negative index on the path, and
// heads that let them through. The searches send a fan of such rays around a place and work
// through the balls met in order of angle. Nothing is kept between calls, but the session must
// exist, as it gives the ball's size and the mask. Sorting needs at least one ball in each target,
// which the searches here ensure.
bool ShotRays::CanBeHit(const Object* thing) {
  if (const auto* ball = thing->Get<BallController>()) return ball->IndexOnPath >= 0 && !ball->IsHidden();
  const DragonHead* head = thing->physicsLayer == LAYER_HEAD ? thing->GetInParents<DragonHead>() : nullptr;
  return !head || !head->LetsShotsPass();
}

CastHit ShotRays::FirstHit(Vec2 from, Vec2 direction, float reach) {
  const float radius = Session()->ballHalfSize;
  const uint32_t mask = Session()->ballAndObstacleMask;
  // One cast is enough unless the nearest thing is one that shots pass. Only then are all things
  // on the way gathered, and the first that counts is taken, which relies on their order by
  // distance.
  const CastHit first = Physics::CircleCast(from, radius, direction, reach, mask);
  if (!first || CanBeHit(first.GetObject())) return first;
  for (const CastHit& hit : Physics::CircleCastAll(from, radius, direction, reach, mask))
    if (CanBeHit(hit.GetObject())) return hit;
  return {};
}

namespace {
// Degrees from ray to ray. Both find each ball, but the coarse rays miss some that are seen only through a narrow gap.
constexpr int FINE = 2, COARSE = 4;

struct MetBall {
  int angle;
  BallController* ball;
};

// Sends rays into all directions, and returns the balls that they meet.
std::vector<MetBall> BallsAround(Vec3 place, int degreesBetweenRays) {
  constexpr float REACH = 100;
  std::vector<MetBall> met;
  for (int angle = 0; angle < 360; angle += degreesBetweenRays) {
    // Turns an angle clockwise from straight up into one counted from the right: 0 becomes 90, and
    // 90 becomes 0.
    const CastHit hit = ShotRays::FirstHit(place, Direction(90 - float(angle)), REACH);
    BallController* ball = hit ? hit.Get<BallController>() : nullptr;
    // A ray that meets no ball leaves no entry, so neighbours in the list may be more than one
    // step apart.
    if (ball) met.push_back({angle, ball});
  }
  return met;
}

bool IsAmong(const std::vector<BallController*>& balls, const BallController* ball) { return std::ranges::count(balls, ball) > 0; }
}  // namespace

// A ball of which only a sliver is seen between others is no target. It counts if two rays in a row meet it, or a ray to its
// middle.
std::vector<BallController*> ShotRays::GetBallsInReach(Vec3 place) {
  const auto isMiddleSeen = [place](const BallController* ball) {
    const Vec2 way = ball->object->Position() - place;
    const CastHit hit = FirstHit(place, way.Normalized(), way.Length());
    return hit && hit.GetObject() == ball->object;
  };
  const std::vector<MetBall> met = BallsAround(place, COARSE);
  std::vector<BallController*> balls;
  // Takes the rays in groups that met the same ball. For A A B C C, A and C count at once, while B
  // needs the ray to its middle. The list doesn't wrap around at 360 degrees, so a ball straight
  // up may form a group at each end; IsAmong keeps it from being added twice.
  for (size_t ray = 0; ray < met.size();) {
    BallController* ball = met[ray].ball;
    size_t nextRay = ray + 1;
    while (nextRay < met.size() && met[nextRay].ball == ball) nextRay++;
    const bool isMetTwice = nextRay - ray > 1;
    if (!IsAmong(balls, ball) && (isMetTwice || isMiddleSeen(ball))) balls.push_back(ball);
    ray = nextRay;
  }
  return balls;
}

// ---- Targets

ShotRays::BallsByAngle ShotRays::FindRuns(BallStyle color, Vec3 place) {
  BallsByAngle runs;
  std::vector<BallController*> found;
  for (const auto& [angle, ball] : BallsAround(place, FINE)) {
    // The whole run of a ball is noted as found, so each run is listed once, under the angle of
    // the first ray that met it.
    if (IsAmong(found, ball) || ball->fixedBallInfo.clearStyle != color || !ball->PathController) continue;
    const std::vector<BallController*> run = ball->PathController->GetMatchList(ball);
    found.insert(found.end(), run.begin(), run.end());
    if (!run.empty()) runs.emplace_back(angle, run);
  }
  return runs;
}

ShotRays::BallsByAngle ShotRays::FindGrassAndSand(Vec3 place) {
  BallsByAngle targets;
  std::vector<BallController*> found;
  for (const auto& [angle, ball] : BallsAround(place, FINE)) {
    const BallStyle style = ball->fixedBallInfo.clearStyle;
    const bool isWanted = style == BallStyle::Grass || style == BallStyle::Sand;
    if (!isWanted || IsAmong(found, ball)) continue;
    found.push_back(ball);
    targets.emplace_back(angle, std::vector{ball});
  }
  return targets;
}

ShotRays::BallsByAngle ShotRays::FindCoinsAndPowers(Vec3 place) {
  BallsByAngle targets;
  for (const auto& [angle, ball] : BallsAround(place, FINE))
    if (ball->fixedBallInfo.style == BallStyle::Coin || ball->ball->isPower) targets.emplace_back(angle, std::vector{ball});
  return targets;
}

void ShotRays::SortByWorth(BallsByAngle& targets) {
  const bool isMatch = Session()->levelMode == LevelMode::Pvp;
  const auto isComputers = [isMatch](const std::vector<BallController*>& balls) {
    return isMatch && balls[0]->PathController && balls[0]->PathController->isBotPath;
  };
  // Sizes 3 (player), 3 (computer) and 5 become 5, 3 (computer), 3 (player) in a match. The sort
  // is stable, so targets that are equal in both respects keep their order, by angle if they come
  // straight from a search.
  std::ranges::stable_sort(targets, [&](const auto& a, const auto& b) {
    if (a.second.size() != b.second.size()) return a.second.size() > b.second.size();
    return isComputers(a.second) && !isComputers(b.second);
  });
}
