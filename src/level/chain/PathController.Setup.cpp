// PathController.Setup.cpp: begins a level on this path: its curves and gates, the first balls, and how fast they roll.
#include "level/chain/PathController.h"

#include "engine/data/Resources.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/ChainCreatures.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/difficulty/DifficultyController.h"
#include "level/map/Gates.h"
#include "level/map/PathBuilder.h"
#include "level/map/PathDecorations.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Members of the path's parts are listed under quoted names of their own, which differ from the
// names in the code. Renaming such a member needn't change its quoted name.
FIELDS_OF(PathController, moveSpeed, Named(gaps.snapBack.startSpeed, "ConfigSnapBackSpeed"),
          Named(gaps.snapBack.backEase, "SnapBackEase"), Named(gaps.snapBack.backSeconds, "ConfigSnapBackTime"),
          Named(gaps.snapBack.delay, "DelaySnapBack"), Named(gaps.snapBack.returnSeconds, "SnapBackResetTime"),
          Named(gaps.snapBack.returnEase, "SnapBackResetEase"), rotateScale, baseSnapInSpeed,
          Named(gaps.pushBack.startSpeed, "pushBackEaseStart"), Named(gaps.pushBack.endSpeed, "pushBackEaseEnd"),
          Named(gaps.pushBack.accelerationSeconds, "pushBackEaseDuration"),
          Named(gaps.pushBack.movingGroupCurve, "PushBackEaseMovingGroup"),
          Named(gaps.pushBack.stoppingGroupCurve, "PushBackEaseStoppingGroup"),
          Named(rush.push.fullSpeedPart, "startLengthEaseDstPercent"), Named(rush.push.slowDownEase, "startLengthEase"),
          defaultHeadIndex, ballContainer, curvePrefab, staticObjects, lineTrail)

void PathController::OnEnable() {
  session = RollixController::I;
  Listen(LevelEvents::OnShoot, &PathController::OnShoot);
}

void PathController::OnDisable() { Tweens::Kill(this); }

// The order matters. The old level is forgotten before anything new is stored. The curves come
// before the balls, because without curves no ball can be added. The balls come before the rush,
// which begins its opening push only if the list has some. The speeds come before the dots, which
// need the danger length.
void PathController::SetData(std::shared_ptr<const LevelConfig> levelConfig, int index, bool isBot) {
  ForgetLevel();
  session = RollixController::I;
  level = std::move(levelConfig);
  pathIndex = index;
  isBotPath = isBot;
  // This is the path's own copy, since SetSpeeds may fill in its danger length while the shared
  // level stays unchanged. An index outside the list throws.
  PathConfig = level->pathInfos.at(size_t(index));

  SpawnBallBug();
  PathBuilder::AddCurves(*this, PathConfig.nodeGroups, curvePrefab, *level);
  feed.Start(PathConfig, level->actsFollowHearts, DifficultyController::I->GetRemovedColors());
  SpawnBalls();
  rush.BeginLevel(PathConfig);
  PathBuilder::SetUpGate(*this);
  SetSpeeds();

  staticObjects->GenerateDots(this, drive.trueDangerLength);
  lineTrail->StartLineTrail(endGate);
  head.BeginLevel();
}

void PathController::ForgetLevel() {
  // A routine still waiting from the last level would otherwise set its speed multiplier in the
  // new one.
  crSetSpeedMultiplier.Stop();
  Tweens::Kill(this);
  gaps.ForgetLevel();
  matches.ForgetLevel();
  rush.ForgetLevel();
  acts.ForgetLevel();
  head.ForgetLevel();
  Reset();
}

void PathController::SetSpeeds() {
  constexpr float USUAL_DANGER_PART = 0.8f;                 // of the path, rounded to whole units
  constexpr int USUAL_SPEED = 40, USUAL_NEAR_SPEED = 30;  // in hundredths, as in records. There 0 stands for these
  // A path of 52 units gets 41.6, rounded to 42. The path's total length must be known by now.
  if (PathConfig.dangerLength == 0) PathConfig.dangerLength = std::nearbyint(USUAL_DANGER_PART * totalLength);
  // The sign is dropped: a record of -55 gives 0.55, and 0 gives the usual 0.4.
  const float speed = float(std::abs(level->ballSpeed ? level->ballSpeed : USUAL_SPEED)) / 100;
  const float nearSpeed = float(std::abs(level->nearSpeed ? level->nearSpeed : USUAL_NEAR_SPEED)) / 100;
  const auto difficulty = DifficultyController::I;
  // The difficulty may move the danger point, but it stays between the start and the end of the
  // path.
  drive.trueDangerLength = std::clamp(difficulty->GetDangerLength(PathConfig.dangerLength), 0.0f, totalLength);
  drive.pathSpeed = difficulty->GetBallSpeed(speed);
  drive.pathNearSpeed = difficulty->GetNearSpeed(nearSpeed);
}

BallStyle PathController::GetRandomColor(BallStyle ignoreStyle) const {
  return LevelColors::I->GetRandomColorBallStyle(ignoreStyle);
}

void PathController::SpawnBallBug() {
  // The bug is made once and kept for later levels, so what the last level left on it is reset
  // here. Its size comes from the session, which must be set before.
  if (!bugBall) bugBall = Instantiate(RollixGlobalConfig::I->rollixObject.bugBall.Get(), object)->Get<BugBall>();
  bugBall->object->SetLocalScale(session->ballSize);
  bugBall->lastDistance = 0;
  bugBall->SetFxNormal();
  bugBall->SetActive(false);
}
