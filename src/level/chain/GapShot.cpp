// GapShot.cpp: finds the gap that a shot flies through, and rewards the shot if it makes a match behind that gap.
#include "level/chain/GapShot.h"

#include "engine/physics/Physics.h"
#include "framework/util/GameHelper.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
// The first ball of a chain that is found from the shot in this direction, or null if there is none or something else comes
// first.
const BallController* FindChainBall(const BallController& shot, Vec2 direction) {
  constexpr float REACH = 20;
  const RollixController* session = Session();
  // The sweep is one ball wide and starts at the shot's own place, so the shot itself may be among
  // the hits and is passed over.
  for (const CastHit& hit :
       Physics::CircleCastAll(shot.object->Position(), session->ballHalfSize, direction, REACH, session->ballAndObstacleMask)) {
    if (hit.GetObject() == shot.object) continue;
    const auto* ball = hit.Get<BallController>();
    // The first other hit decides. An obstacle, or a ball that belongs to no path, ends the
    // search, so a chain behind it isn't found.
    return ball && ball->PathController ? ball : nullptr;
  }
  return nullptr;
}

// The ball across the gap, if this ball is at an end of its group.
BallController* FindAcrossGap(const BallController& ball) {
  const std::vector<BallGroup>& groups = ball.PathController->groups;
  const bool isGapBehind = ball.IsLastOfGroup();
  if (!isGapBehind && !ball.IsFirstOfGroup()) return nullptr;
  // Groups are numbered from the rear of the chain, but the balls within a group from its front.
  // So the last ball of group 2 faces the front ball of group 1, and the first ball of group 2
  // faces the back ball of group 3.
  const int other = isGapBehind ? ball.groupId - 1 : ball.groupId + 1;
  const bool isGroupThere = other >= 0 && other < int(groups.size()) && !groups[size_t(other)].ballHolders.empty();
  if (!isGroupThere) return nullptr;
  const std::vector<Ref<BallController>>& balls = groups[size_t(other)].ballHolders;
  return isGapBehind ? balls.front() : balls.back();
}
}  // namespace

void GapShot::Detect(const BallController& shot) {
  // Left is tried before right, and the first gap found is kept. If neither side has one, a gap
  // that was remembered earlier stays.
  for (Vec2 direction : {Vec2(-1, 0), Vec2(1, 0)}) {
    const BallController* chainBall = FindChainBall(shot, direction);
    if (chainBall && DetectBeside(shot, *chainBall)) return;
  }
}

bool GapShot::DetectBeside(const BallController& shot, const BallController& chainBall) {
  const BallController* across = FindAcrossGap(chainBall);
  if (!across) return false;
  constexpr float FAR_AWAY = 20;
  const Vec2 position = shot.object->Position();
  const Vec2 end = position + Vec2(shot.MoveDirect) * FAR_AWAY;
  if (!GameHelper::AreLinesIntersecting(position, end, chainBall.object->Position(), across->object->Position())) return false;
  PathController& path = *chainBall.PathController;
  path.matches.gapShot.oneSide = &chainBall;
  path.matches.gapShot.otherSide = across;
  // Halfway is measured along the path, so the point lies on the curve: ends at distances 4 and 10
  // give the place at 7.
  path.matches.gapShot.middle = path.CalcPositionByDistance((chainBall.distance + across->distance) / 2);
  return true;
}

void GapShot::Reward(const BallController& shot) {
  // Forgetting empties this object, hence the copy. It comes before the early returns, so that a
  // gap counts for one match at most.
  const GapShot gap = *this;
  Forget();
  const BaseGun* gun = Session()->CurrentGun();
  if (!gap.oneSide || !gap.otherSide || !gun) return;
  // The ends are taken where they are now, not where they were when the gap was found.
  const bool isBehindGap = GameHelper::AreLinesIntersecting(shot.object->Position(), gun->object->Position(),
                                                            gap.oneSide->object->Position(), gap.otherSide->object->Position());
  if (!isBehindGap) return;
  const bool isBot = shot.isDestroyByBot;
  Session()->AddScoreWithText(isBot, ScoreEarnConfig::I->ShootOnBossScore(), gap.middle, ScoreTextType::gapClear,
                              ScoreTextType::number, 0);
  if (isBot) return;
  // With a factor of 0.1 and a target of 50, the counter grows by 5.
  const float partOfBomb = Session()->gapClearScoreFactor;
  LevelBoosters::I->bomb.AddBombActivationCounter(partOfBomb * float(RollixGlobalConfig::I->bombCounterTarget));
}
