// GunSight.cpp: looks along a gun's rays, and foresees what the shots in flight will burst.
#include "level/guns/GunSight.h"

#include "engine/physics/Physics.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"

namespace {
// Compares `clearStyle`, not `style`, so what counts is the color by which a ball is matched.
bool HaveSameColor(const BallController* a, const BallController* b) {
  return a->fixedBallInfo.clearStyle == b->fixedBallInfo.clearStyle;
}

// In a match the gun's own position is the only place. Otherwise each holder of the session
// counts, wherever the gun is now.
std::vector<Vec3> PlacesOf(const BaseGun* gun) {
  const RollixController& session = *Session();
  if (session.IsPvp()) return {gun->object->Position()};
  std::vector<Vec3> places;
  for (const Ref<Object>& holder : session.gunHolders) places.push_back(holder->Position());
  // A gun that slides between two places also shoots from the middle.
  const bool isSliding = session.levelConfig->towerMoveType == GunType::Slide && places.size() > 1;
  // Only the first two holders count here: with x = -2 and x = 2, the place x = 0 is added.
  if (isSliding) places.push_back((places[0] + places[1]) * 0.5f);
  return places;
}
}  // namespace

bool GunSight::IsOpponent(const BaseGun* gun) { return gun && gun == Session()->OpponentGun.Get(); }

// A null gun is not the opponent's, so it is matched with the paths whose `isBotPath` is false.
bool GunSight::IsOnItsSide(const BaseGun* gun, const BallController* ball) {
  return ball->PathController->isBotPath == IsOpponent(gun);
}

std::vector<BallController*> GunSight::GetBallsInSight(const BaseGun* gun) {
  std::vector<BallController*> balls = Session()->GetAllBalls();
  std::erase_if(balls, [gun](const BallController* ball) {
    const bool isAtStart = ball->distance < Session()->ballSize;
    return !IsOnItsSide(gun, ball) || (isAtStart && !ball->PathController->RollsIn(ball));
  });
  return balls;
}

std::vector<BallController*> GunSight::GetBallsInReach(const BaseGun* gun) {
  std::vector<BallController*> balls = GetBallsInSight(gun);
  // Of the balls in sight, only those still rolling in stay without a ray. The others must be hit
  // from one of the places.
  std::erase_if(balls, [](const BallController* ball) { return !ball->PathController->RollsIn(ball); });
  for (Vec3 place : PlacesOf(gun))
    for (BallController* ball : ShotRays::GetBallsInReach(place))
      if (IsOnItsSide(gun, ball)) balls.push_back(ball);
  return balls;
}

// ---- What the shots in flight will do

std::vector<BallController*> GunSight::GetRunAhead(const BallController* shot) {
  constexpr float FAR_AWAY = 100;
  const CastHit hit = ShotRays::FirstHit(shot->object->Position(), shot->MoveDirect, FAR_AWAY);
  BallController* met = hit ? hit.Get<BallController>() : nullptr;
  if (!met) return {};
  const PathController* path = met->PathController;
  // The normal points back toward the shot. If the ball moves along (1, 0) and the normal is (-1,
  // 0), the product is -1: the shot came from behind, where indexes are higher.
  const bool isHitFromBehind = Dot(Vec2(met->MoveDirect), hit.normal) < 0;
  BallController* beside = path->BallAt(met->IndexOnPath + (isHitFromBehind ? 1 : -1));  // The shot will lie between them.
  // The ball that was hit is tried first. Its neighbor counts only if it is near, because a shot
  // doesn't join a run across a gap.
  for (BallController* ball : {met, beside})
    if (ball && HaveSameColor(ball, shot) && path->IsNear(ball, met)) return path->GetMatchList(ball);
  return {};
}

// The run that the shot will burst, and all runs that then close up and burst, one after the other.
static std::vector<BallController*> GetBurstAhead(const BallController* shot) {
  std::vector<BallController*> gone = GunSight::GetRunAhead(shot);
  const size_t ballsOfRun = gone.size() + 1;  // with the shot
  // This also ends the search for an empty run, which `minmax` below couldn't take.
  if (ballsOfRun < PathController::MATCH) return {};
  while (true) {
    // Nothing has left the path yet, so the old indexes still hold. If 4 to 6 are gone, 3 and 7
    // will meet. If the runs 2 to 3 and 7 to 8 then burst, the next pass compares 1 and 9.
    const auto [first, last] = std::ranges::minmax(gone, {}, &BallController::IndexOnPath);
    const PathController* path = first->PathController;
    BallController* ahead = path->BallAt(first->IndexOnPath - 1);
    BallController* behind = path->BallAt(last->IndexOnPath + 1);
    const bool isGapClosing = ahead && behind && HaveSameColor(ahead, behind);
    if (!isGapClosing) return gone;
    const std::vector<BallController*> runAhead = path->GetMatchList(ahead);
    const std::vector<BallController*> runBehind = path->GetMatchList(behind);
    // The shot is no part of this later match, so the two runs must reach `MATCH` by themselves.
    const bool isMatch = !runAhead.empty() && !runBehind.empty() && runAhead.size() + runBehind.size() >= PathController::MATCH;
    if (!isMatch) return gone;
    gone.insert(gone.end(), runAhead.begin(), runAhead.end());
    gone.insert(gone.end(), runBehind.begin(), runBehind.end());
  }
}

// Each shot is foreseen against the chain as it stands now, not as an earlier shot will leave it.
// A ball found twice does no harm, since only its presence in `gone` matters.
void GunSight::LeaveOutWhatBursts(std::vector<BallController*>& balls) {
  std::vector<BallController*> gone;
  for (const Ref<BallController>& shot : BallController::InFlight())
    for (BallController* ball : GetBurstAhead(shot)) gone.push_back(ball);
  std::erase_if(balls, [&gone](BallController* ball) {
    const bool isBursting = !ball->PathController->GetBurst(ball).empty();
    return isBursting || std::ranges::count(gone, ball) > 0;
  });
}
