// PathController.Setup.cpp: builds a path from its record in a level: curves, gates, the first balls and the way of the first
// push.
#include "gameplay/chain/PathController.h"

#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathDecorations.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

// Turns one path record of a level into a playable path. SetData is the entry: it ends the moves
// and routines of the level before, resets the PathRun part, copies the record, and then builds in
// a fixed order. Curves come first, because the opening push, the danger point and the gates are
// measured along them. The gates come before the line trail, which needs the end gate. Paths of
// one level meet through the gate lists of the session, where a gate at the same place is shared
// instead of shown twice.
FIELDS_OF(PathController, moveSpeed, Named(snapBack.startSpeed, "ConfigSnapBackSpeed"), Named(snapBack.backEase, "SnapBackEase"),
          Named(snapBack.backSeconds, "ConfigSnapBackTime"), Named(snapBack.delay, "DelaySnapBack"),
          Named(snapBack.returnSeconds, "SnapBackResetTime"), Named(snapBack.returnEase, "SnapBackResetEase"), rotateScale,
          baseSnapInSpeed, Named(pushBack.startSpeed, "pushBackEaseStart"), Named(pushBack.endSpeed, "pushBackEaseEnd"),
          Named(pushBack.accelerationSeconds, "pushBackEaseDuration"), Named(pushBack.movingGroupCurve, "PushBackEaseMovingGroup"),
          Named(pushBack.stoppingGroupCurve, "PushBackEaseStoppingGroup"), Named(push.fullSpeedPart, "startLengthEaseDstPercent"),
          Named(push.slowDownEase, "startLengthEase"), defaultHeadIndex, ballContainer, curvePrefab, staticObjects, lineTrail)

namespace {
// Speeds in records are hundredths; 0 stands for the usual one.
float SpeedOf(int hundredths, int usualHundredths) { return float(std::abs(hundredths ? hundredths : usualHundredths)) / 100; }

// In degrees: the direction in which the chain leaves a curve, and the one from which it enters it.
float EndAngle(const RollixCurve* curve) { return curve->bgMath.AngleAt(curve->curveLength); }
// The difference points from a place 0.5 inside the curve back to its start, so against the
// direction of travel. SetUpGate therefore turns it by 180 for the start gate.
float StartAngle(const RollixCurve* curve) {
  constexpr float LOOKED_AT_FROM = 0.5f;
  return AngleOf(curve->bgMath.PositionAt(0) - curve->bgMath.PositionAt(LOOKED_AT_FROM));
}

// Several paths may begin or end at the same place. Then they share the gate of the first one, and the others hide theirs.
// Returns the gate that is shared, or null if this gate stays.
template <class T>
T* ShareGate(std::vector<Ref<T>>& gates, T* gate) {
  // Measured in the plane only, so depth doesn't matter: gates 0.15 apart are shared, gates 0.25
  // apart both stay.
  constexpr float SAME_PLACE = 0.2f;
  for (const Ref<T>& other : gates)
    if (other && (Vec2(other->object->Position()) - Vec2(gate->object->Position())).Length() <= SAME_PLACE) {
      // The hidden gate doesn't enter the list, so later paths are compared only with gates that
      // were kept.
      gate->SetActive(false);
      return other;
    }
  gates.push_back(gate);
  return nullptr;
}

std::vector<BallStyle> ColorsLeftOutByDifficulty() {
  return DifficultyController::IsInstanceValid() ? DifficultyController::I->GetRemovedColors() : std::vector<BallStyle>();
}

struct LineLooks {
  float width;
  Res<Sprite> texture;  // none: that of the curve's template
};

// The galaxy's line name goes before the level's own. For the width the level's `customLineSize`
// wins, then the width listed for the name, then 0.6 for a named line and 0.46 for an unnamed one.
// So a named line without a listed width gets 0.6, but 0.5 if the level asks for 0.5.
LineLooks ChooseLineLooks(const LevelConfig& level) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const bool isGalaxy = Session()->hasShowBackgroundGalaxy && !config.customeLineGalaxy.empty();
  const std::string& lineName = isGalaxy ? config.customeLineGalaxy : level.customLine;
  constexpr float USUAL_WIDTH = 0.46f, USUAL_CUSTOM_WIDTH = 0.6f;
  LineLooks looks{USUAL_WIDTH, {}};
  if (!lineName.empty()) {
    const float listedWidth = config.dictCustomLines.Get(lineName);
    looks.width = listedWidth > 0 ? listedWidth : USUAL_CUSTOM_WIDTH;
    looks.texture = Resources::Load<Sprite>("MapLines/" + lineName);
  }
  if (level.customLineSize > 0) looks.width = level.customLineSize;
  return looks;
}
}  // namespace

void PathController::OnEnable() {
  session = RollixController::I;
  Listen(LevelEvents::OnActiveBooster, &PathController::OnActiveBooster);
  Listen(LevelEvents::OnCancelBooster, &PathController::OnCancelBooster);
  Listen(LevelEvents::OnHideBlackLayer, &PathController::OnHideBlackLayer);
  Listen(LevelEvents::OnUpdateLayer, &PathController::UpdateLayer);
  Listen(LevelEvents::OnShoot, &PathController::OnShoot);
}

void PathController::OnDisable() { Tweens::Kill(this); }

void PathController::SetData(std::shared_ptr<const LevelConfig> levelConfig, int index, bool isBot) {
  session = RollixController::I;
  // These must end before the reset below, or they could still write values of the old level into
  // the new run. `pushBack` and `snapBack` are members of PathController itself, so the reset
  // doesn't reach them.
  crStun.Stop();
  crFury.Stop();
  crSetSpeedMultiplier.Stop();
  Tweens::Kill(this);
  push.End();
  pushBack.End();
  snapBack.End();
  // Assigns only the base part. Tuning, parts and `session` stay, while whatever belongs to
  // PathRun has to be set after this line.
  static_cast<PathRun&>(*this) = {};
  level = std::move(levelConfig);
  pathIndex = index;
  isBotPath = isBot;
  // Being a copy, it can take the default danger length below without a change to the shared
  // level. `at` throws if the index is outside the record's paths.
  PathConfig = level->pathInfos.at(size_t(index));

  SpawnBallBug();
  feed.Start(PathConfig, level->actsFollowHearts, ColorsLeftOutByDifficulty());
  SetupPath();
  SpawnBalls();
  AimOpeningPush();
  // The push has been aimed just before, from the length of the path. Without balls there is
  // nothing to roll in, so it doesn't begin.
  if (!ballList.empty()) push.BeginOpening();

  constexpr float USUAL_DANGER_PART = 0.8f;  // of the path, rounded to whole units
  // Only exactly 0 asks for the default: a path of length 43 gives 34.4, rounded to 34.
  if (PathConfig.dangerLength == 0) PathConfig.dangerLength = std::nearbyint(USUAL_DANGER_PART * totalLength);
  SetUpGate();
  const auto difficulty = DifficultyController::I;
  // In hundredths, like the record. A `ballSpeed` of 0 becomes 0.4 and one of -55 becomes 0.55,
  // before the difficulty adjusts it.
  constexpr int USUAL_SPEED = 40, USUAL_NEAR_SPEED = 30;
  // The difficulty may move the point past either end. On a path of length 43, a result of 50
  // becomes 43, so the warning begins only at the hole.
  trueDangerLength = std::clamp(difficulty->GetDangerLength(PathConfig.dangerLength), 0.0f, totalLength);
  pathSpeed = difficulty->GetBallSpeed(SpeedOf(level->ballSpeed, USUAL_SPEED));
  pathNearSpeed = difficulty->GetNearSpeed(SpeedOf(level->nearSpeed, USUAL_NEAR_SPEED));

  staticObjects->GenerateDots(this, trueDangerLength);
  // Has to follow SetUpGate, which may have replaced this path's end gate with a shared one.
  lineTrail->StartLineTrail(endGate);
  UpdateHeadImage();
  UpdateHead();
  // Stopped first, so that a second SetData doesn't leave two idle routines running.
  crDragonIdle.Stop();
  crDragonIdle = StartRoutine(CRChangeDragonIdleAnim());
}

BallStyle PathController::GetRandomColor(BallStyle ignoreStyle) const {
  return LevelColors::I->GetRandomColorBallStyle(ignoreStyle);
}

// Speeds are factors of `moveSpeed`, so the length per second is divided by it. With a path of 50,
// no `startCount`, `moveSpeed` 2 and `scaleSpeed` 1, the length is 15 and the least speed 7.5. A
// higher default speed wins. The lower bound of 0.1 keeps the division from reaching zero.
void PathController::AimOpeningPush() {
  constexpr float USUAL_PART_OF_PATH = 0.3f;
  constexpr float MOST_SECONDS = 1;  // so that play begins soon
  const float length = PathConfig.startCount > 0 ? PathConfig.startCount * session->ballSize : USUAL_PART_OF_PATH * totalLength;
  const float leastSpeed = length / MOST_SECONDS / std::max(moveSpeed * session->scaleSpeed, 0.1f);
  push.Aim(length, std::max(session->defaultPushSpeed, leastSpeed));
}

// The bug is created once and kept for later levels, which only put it back to its initial state,
// hidden. Its scale needs `session` to be set.
void PathController::SpawnBallBug() {
  if (!bugBall) bugBall = Instantiate(RollixGlobalConfig::I->rollixObject.bugBall.Get(), object)->Get<BugBall>();
  bugBall->object->SetLocalScale(session->ballSize);
  bugBall->lastDistance = 0;
  bugBall->SetFxNormal();
  bugBall->SetActive(false);
}

void PathController::SetupPath() {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const LineLooks looks = ChooseLineLooks(*level);
  for (const NodeGroup& group : PathConfig.nodeGroups) {
    // Curves come from a pool and may carry the looks of an earlier use, so material, sprite,
    // widths and sorting layer are all set again below.
    auto* curve = GamePoolManager::OtherPool()->Spawn(curvePrefab.Get(), object)->Get<RollixCurve>();
    curve->SetupPath(group.nodeInfos);
    curve->pathController = this;
    LineRenderer* line = curve->line;
    line->material = isBotPath ? config.botMaterial : config.normalMaterial;
    line->sprite = looks.texture ? looks.texture : curve->defaultTexture;
    line->startWidth = line->endWidth = looks.width;
    line->SetSortingLayerName("Default");
    // Added last, when its shape is known. The order of the node groups becomes the order of the
    // curves along the path.
    AddCurve(curve);
  }
}

// A gate at each end of the path, and a portal between two curves.
void PathController::SetUpGate() {
  // front() and back() below need at least one curve.
  if (curves.empty()) return;
  const RollixObject& templates = RollixGlobalConfig::I->rollixObject;
  Pool* pool = GamePoolManager::OtherPool();

  const float startAngle = StartAngle(curves.front()) + 180;
  startGate = pool->Spawn(templates.startGate.Get(), CalcPositionByDistance(0), startAngle)->Get<StartGateController>();
  // `startGate` goes on naming this path's own gate even if that is hidden, unlike `endGate`
  // below.
  if (StartGateController* shared = ShareGate(session->startGateList, startGate.Get())) shared->SetGate2();

  // Three curves get two portals, a single one gets none. Writing `i + 1 < size` avoids
  // subtracting from an unsigned size.
  for (size_t i = 0; i + 1 < curves.size(); i++) {
    const RollixCurve* before = curves[i];
    const RollixCurve* next = curves[i + 1];
    auto* portal = pool->Spawn(templates.hole.Get())->Get<PortalHole>();
    portal->SetSprite(int(i));
    portal->SetEnterTransform(before->bgMath.PositionAt(before->curveLength), EndAngle(before) - 90);
    portal->SetExitTransform(next->bgMath.PositionAt(0), StartAngle(next) - 90);
  }

  const float endAngle = EndAngle(curves.back());
  endGate = pool->Spawn(templates.endGate.Get(), CalcPositionByDistance(totalLength))->Get<EndGate>();
  endGate->SetAngle(endAngle);
  if (EndGate* shared = ShareGate(session->endGateList, endGate.Get())) {
    shared->SetHole2();
    shared->MeetAngle(endAngle);
    // From here on the path works with the gate that is visible, so the side set below and the
    // line trail apply to that one.
    endGate = shared;
  }
  session->endGate = endGate;
  const bool isOpponents = level->towerMoveType == GunType::Pvp && isBotPath;
  if (isOpponents) endGate->SetOpponent();
  else endGate->SetPlayer();
}
