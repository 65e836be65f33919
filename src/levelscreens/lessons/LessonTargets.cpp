// LessonTargets.cpp: compares the runs of balls in the chains.
#include "levelscreens/lessons/LessonTargets.h"

#include <cassert>

#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"

using LessonTargets::Balls;

Vec3 LessonTargets::CenterOf(const Balls& balls) {
  assert(!balls.empty());
  float distance = 0;
  for (const BallController* ball : balls) distance += ball->distance / float(balls.size());
  return Vec2(balls[0]->PathController->CalcPositionByDistance(distance));
}

static const Balls& SecondBest(const std::vector<Balls>& bestFirst) { return bestFirst.size() > 1 ? bestFirst[1] : bestFirst[0]; }

// ---- For the gun

// Runs of balls that the loaded ball could reach and burst.
static std::vector<Balls> MatchesForLoadedBall(const BaseGun* gun) {
  std::vector<Balls> matches;
  const BallController* loaded = gun->GetCurrentBall();
  if (!loaded) return matches;
  BallStyle color = loaded->fixedBallInfo.clearStyle;
  for (const auto& [angle, balls] : Session()->GetMatchDict(color, gun->object->Position(), /*isOrdered*/ false))
    if (balls.size() > 1) matches.push_back(balls);
  return matches;
}

LessonTargets::Balls LessonTargets::ChooseMatch(BaseGun* gun) {
  std::vector<Balls> matches = MatchesForLoadedBall(gun);
  if (matches.empty()) {
    gun->SwapBall();
    matches = MatchesForLoadedBall(gun);
  }
  if (matches.empty()) return {};
  // A match is worth more the farther it is along its path.
  std::ranges::sort(matches, std::greater(), [](const Balls& balls) { return balls[0]->distance; });
  return SecondBest(matches);
}

// ---- For the hammer

Balls LessonTargets::ChooseForHammer() {
  constexpr float START = 0.1f;  // Balls that are not farther along their path have hardly come out.
  std::vector<Balls> runs = Session()->GetConnectBallsList(START, /*includeHiddenBall*/ false, /*checkNormalBallOnly*/ false);
  std::erase_if(runs, [](const Balls& balls) { return balls.empty(); });
  if (runs.empty()) return {};
  // A short run that is far along its path is worth a blow, since shots rarely get rid of it.
  std::ranges::sort(runs, {}, [](const Balls& balls) { return std::pair(balls.size(), -balls[0]->distance); });
  return SecondBest(runs);
}
