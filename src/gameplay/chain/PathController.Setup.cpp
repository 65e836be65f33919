#include "gameplay/chain/PathController.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/TNTBombBall.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathDecorations.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/GameData.h"

FIELDS_OF(PathController, moveSpeed, Named(snapBack.startSpeed, "ConfigSnapBackSpeed"), Named(snapBack.backEase, "SnapBackEase"),
          Named(snapBack.backSeconds, "ConfigSnapBackTime"), Named(snapBack.delay, "DelaySnapBack"),
          Named(snapBack.returnSeconds, "SnapBackResetTime"), Named(snapBack.returnEase, "SnapBackResetEase"), rotateScale,
          baseSnapInSpeed, Named(pushBack.startSpeed, "pushBackEaseStart"), Named(pushBack.endSpeed, "pushBackEaseEnd"),
          Named(pushBack.accelerationSeconds, "pushBackEaseDuration"), Named(pushBack.movingGroupCurve, "PushBackEaseMovingGroup"),
          Named(pushBack.stoppingGroupCurve, "PushBackEaseStoppingGroup"), startLengthEaseDstPercent, startLengthEase,
          defaultHeadIndex, ballContainer, curvePrefab, staticObjects, lineTrail)

namespace {
constexpr float SHARED = 0.2f;      // gates closer than this are one
constexpr float LONGEST_PUSH = 1;   // seconds, so that play begins soon
constexpr int USUAL_SPEED = 40, USUAL_NEAR_SPEED = 30;  // hundredths, where the record says 0
constexpr int PVP_BALL_GROUP = 10;  // the balls of player-versus-bot levels

float SpeedOf(int hundredths, int usual) { return float(std::abs(hundredths ? hundredths : usual)) / 100; }

float EndAngle(const RollixCurve* curve) { return curve->bgMath.AngleAt(curve->curveLength); }
// The way into a curve, looked at from its first half unit.
float StartAngle(const RollixCurve* curve) { return AngleOf(curve->bgMath.PositionAt(0) - curve->bgMath.PositionAt(0.5f)); }

// Paths that share a start or an end also share its gate: the later one hides its own.
template <class T>
T* ShareGate(std::vector<Ref<T>>& gates, T* gate) {
  for (const Ref<T>& other : gates)
    if (other && (Vec2(other->object->Position()) - Vec2(gate->object->Position())).Length() <= SHARED) {
      gate->SetActive(false);
      return other;
    }
  gates.push_back(gate);
  return nullptr;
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

std::vector<BallStyle> PathController::GetRemovedColor() {
  return DifficultyController::IsInstanceValid() ? DifficultyController::I->GetRemovedColors() : std::vector<BallStyle>();
}

void PathController::SetData(std::shared_ptr<const LevelConfig> levelConfig, int index, bool isBot) {
  session = RollixController::I;
  crStun.Stop();
  crFury.Stop();
  crSetSpeedMultiplier.Stop();
  Tweens::Kill(this);
  pushBack.End();
  snapBack.End();
  static_cast<PathRun&>(*this) = {};
  level = std::move(levelConfig);
  pathIndex = index;
  isBotPath = isBot;
  PathConfig = level->pathInfos.at(size_t(index));
  pushSpeed = session->defaultPushSpeed;
  RemovedStyles = GetRemovedColor();

  SpawnBallBug();
  for (const BallInfo& info : PathConfig.ballInfos) {
    bool removed = std::find(RemovedStyles.begin(), RemovedStyles.end(), info.style) != RemovedStyles.end();
    bool known = std::find(colorStyles.begin(), colorStyles.end(), info.style) != colorStyles.end();
    if (IsColor(info.style) && !removed && !known) colorStyles.push_back(info.style);
  }
  InitPatterns();
  SetupPath();
  if (!PathConfig.centerFixedBallInfos.empty() && !level->actsFollowHearts)
    CoreGameRandom::CShuffle(PathConfig.centerFixedBallInfos);
  SpawnBalls(false);
  IsStartPush = !ballList.empty();

  SetStartLength(PathConfig.startCount > 0 ? PathConfig.startCount * session->ballSize : 0.3f * totalLength);
  pushSpeed = std::max(pushSpeed, startLength / LONGEST_PUSH / std::max(moveSpeed * session->scaleSpeed, 0.1f));
  if (PathConfig.dangerLength == 0) PathConfig.dangerLength = std::nearbyint(0.8f * totalLength);
  SetUpGate();
  auto difficulty = DifficultyController::I;
  trueDangerLength = std::clamp(difficulty->GetDangerLength(PathConfig.dangerLength), 0.0f, totalLength);
  nearHoleLength = totalLength - 2 * session->ballSize;
  pathSpeed = difficulty->GetBallSpeed(SpeedOf(level->ballSpeed, USUAL_SPEED));
  pathNearSpeed = difficulty->GetNearSpeed(SpeedOf(level->nearSpeed, USUAL_NEAR_SPEED));

  staticObjects->GenerateDots(this, trueDangerLength);
  lineTrail->StartLineTrail(endGate);
  UpdateHeadImage();
  UpdateHead();
  crDragonIdle.Stop();
  crDragonIdle = StartRoutine(CRChangeDragonIdleAnim());
}

void PathController::SetStartLength(float length) {
  startLength = length;
  startLengthEaseStartDst = startLength * startLengthEaseDstPercent;
  startLengthEaseRemainDst = startLength - startLengthEaseStartDst;
}

void PathController::SetupPath() {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  bool galaxy = session->hasShowBackgroundGalaxy && !config.customeLineGalaxy.empty();
  const std::string& lineName = galaxy ? config.customeLineGalaxy : level->customLine;
  float width = 0.46f;
  Res<Sprite> texture;
  if (!lineName.empty()) {
    float listed = config.dictCustomLines.Get(lineName);
    width = listed > 0 ? listed : 0.6f;
    texture = Resources::Load<Sprite>("MapLines/" + lineName);
  }
  if (level->customLineSize > 0) width = level->customLineSize;

  for (const NodeGroup& group : PathConfig.nodeGroups) {
    auto* curve = GamePoolManager::OtherPool()->Spawn(curvePrefab.Get(), object)->Get<RollixCurve>();
    curve->SetupPath(group.nodeInfos);
    curve->pathController = this;
    LineRenderer* line = curve->line;
    line->material = isBotPath ? config.botMaterial : config.normalMaterial;
    line->sprite = texture ? texture : curve->defaultTexture;
    line->startWidth = line->endWidth = width;
    line->SetSortingLayerName("Default");
    curves.push_back(curve);
    for (int section = 0; section < curve->bgMath.SectionCount(); section++) {
      int layer = curve->GetNodeInfo(section).layer;
      if (layers.empty() || layers.back().second != layer)
        layers.push_back({totalLength + curve->bgMath.DistanceOf(section), layer});
    }
    totalLength += curve->curveLength;
  }
}

void PathController::SetUpGate() {
  const RollixObject& templates = RollixGlobalConfig::I->rollixObject;
  Pool* pool = GamePoolManager::OtherPool();
  for (size_t i = 0; i < curves.size(); i++) {
    const RollixCurve* curve = curves[i];
    if (i == 0) {
      startGate =
          pool->Spawn(templates.startGate.Get(), CalcPositionByDistance(0), StartAngle(curve) + 180)->Get<StartGateController>();
      if (auto* shared = ShareGate(session->startGateList, startGate.Get())) shared->SetGate2();
    }
    if (i + 1 == curves.size()) {
      endGate = pool->Spawn(templates.endGate.Get(), CalcPositionByDistance(totalLength))->Get<EndGate>();
      endGate->SetAngle(EndAngle(curve));
      if (auto* shared = ShareGate(session->endGateList, endGate.Get())) {
        shared->SetHole2();
        shared->MeetAngle(EndAngle(curve));
        endGate = shared;
      }
      break;
    }
    portalDistance.push_back((portalDistance.empty() ? 0 : portalDistance.back()) + curve->curveLength);
    const RollixCurve* next = curves[i + 1];
    hole = pool->Spawn(templates.hole.Get())->Get<PortalHole>();
    hole->SetSprite(int(i));
    hole->SetEnterTransform(curve->bgMath.PositionAt(curve->curveLength), EndAngle(curve) - 90);
    hole->SetExitTransform(next->bgMath.PositionAt(0), StartAngle(next) - 90);
  }
  session->endGate = endGate;
  if (level->towerMoveType == GunType::Pvp && isBotPath) endGate->SetOpponent();
  else endGate->SetPlayer();
}

void PathController::UpdateHeadImage() {
  int group = GameData::I ? GameData::I->BallGroupIndex() : defaultHeadIndex;
  if (level->towerMoveType == GunType::Pvp) group = PVP_BALL_GROUP;
  if (dragonHead) DestroyNow(dragonHead->object);
  const BallGroupInfor* skin = BallConfig::I ? BallConfig::I->GetConfig(group) : nullptr;
  if (!skin && BallConfig::I) skin = BallConfig::I->GetConfig(0);
  useDragonHead = skin && skin->headData;
  if (!useDragonHead) return;
  dragonHead = Instantiate(skin->headData.Get(), object)->Get<DragonHead>();
  dragonHead->pathController = this;
  bugBall->SetTail(group);
}

void PathController::PlayHead(std::string_view state) {
  if (dragonHead) dragonHead->Play(state);
}

void PathController::CalmHead() { PlayHead(isDragonNear ? "Fail" : "Idle"); }

BallStyle PathController::GetRandomColor() const {
  if (colorStyles.empty()) return LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  return CoreGameRandom::CRandomItem(colorStyles);
}
BallStyle PathController::GetRandomColor(BallStyle ignoreStyle) const {
  return LevelColors::I->GetRandomColorBallStyle(ignoreStyle);
}

void PathController::ResetGapClear() {
  IsGapClear = false;
  ListGapClearBalls.clear();
  GapClearPos = {};
}

// ---- Layers, while a booster darkens the level

void PathController::UpdateLayer(bool isOver, bool isBot) {
  std::string_view layer = isOver ? "Over" : "Default";
  for (const Ref<BallController>& ball : ballList) ball->SetLayerName(layer);
  UpdateGateLayer(layer, isBot);
  UpdateLineLayer(layer);
  if (dragonHead) dragonHead->group->SetSortingLayerName(layer);
}

void PathController::UpdateGateLayer(std::string_view layer, bool isBot) {
  auto update = [&](const PathController* path) {
    for (Object* gate : {path->startGate ? path->startGate->object : nullptr, path->endGate ? path->endGate->object : nullptr})
      if (auto* layers = gate ? gate->Get<LayerObjectController>() : nullptr) layers->SetLayer(layer);
  };
  if (session->levelMode != LevelMode::Pvp) return update(this);
  for (const Ref<PathController>& path : session->curveControllers)
    if (path->isBotPath == isBot) update(path);
}

void PathController::UpdateLineLayer(std::string_view layer) {
  for (const Ref<RollixCurve>& curve : curves) curve->line->SetSortingLayerName(layer);
}

void PathController::OnActiveBooster(BoosterType booster, bool isBot) {
  if (isBot != isBotPath) return;
  if (booster == BoosterType::Hammer) UpdateLayer(true, isBot);
  if (booster != BoosterType::TNT || isConnectedCurve) return;
  TNTBombBall::CreateDrillLine(this);
  // The fuse burns from the hole on: that stands out, the start does not.
  UpdateGateLayer("Over", isBot);
  if (auto* layers = startGate ? startGate->Get<LayerObjectController>() : nullptr) layers->SetLayer("Default");
  if (dragonHead) dragonHead->group->SetSortingLayerName("Default");
}

void PathController::OnCancelBooster(BoosterType booster) {
  if (booster == BoosterType::TNT) TNTBombBall::RemovePlayersFirst(this);
  UpdateLayer(false, isBotPath);
}

void PathController::OnHideBlackLayer(bool isBot) {
  if (!isBot) UpdateLayer(false, isBotPath);
}

void PathController::OnShoot() {
  hasPulledBackSinceShot = false;
  isRevivedWithoutShot = false;
  ResetGapClear();
}

// ---- Stun and speed

void PathController::SetStun() {
  isStun = isStunIgnore = true;
  crStun.Stop();
  crStun = StartRoutine(CRStun());
}

// It is dazed, and pale, for as long as it lets shots pass. First the chain stands, too.
Routine PathController::CRStun() {
  constexpr float STANDS = 1, GOES_ON = 1.6f, WAKES = 0.4f;
  PlayHead("Stun");
  if (dragonHead) dragonHead->Fade(true);
  co_await LevelSeconds(STANDS);
  isStun = false;
  if (!session->IsEnd()) PlayHead("Dazed");
  co_await LevelSeconds(GOES_ON);
  if (dragonHead) dragonHead->Blink(WAKES);
  co_await LevelSeconds(WAKES);
  isStunIgnore = false;
  if (dragonHead) dragonHead->Fade(IsNearlyGone());
  CalmHead();
}

void PathController::DelaySetSpeedMultiplier(float value, float delay) {
  crSetSpeedMultiplier.Stop();
  crSetSpeedMultiplier = StartRoutine(CRSetSpeedMultiplier(value, delay));
}

// A token's time waits for a booster that holds the chain, or nobody would have anything from it. That of a shove runs on.
Routine PathController::CRSetSpeedMultiplier(float value, float delay) {
  do {
    co_await NextFrame();
    bool isHeld = LevelBoosters::IsClockBoosterActive() || session->IsLockBoosterActive();
    if (!session->IsStopped() && (!isHeld || speedMultiplier > 1)) delay -= CoreGameTime::deltaTime();
  } while (delay > 0);
  speedMultiplier = value;
}

void PathController::ResetSpeedMultiplier() {
  crSetSpeedMultiplier.Stop();
  speedMultiplier = 1;
}

// Now and then the head looks around.
Routine PathController::CRChangeDragonIdleAnim() {
  co_await Until([this] { return isScrolled; });
  while (true) {
    co_await Seconds(Random::Engine().Range(2, 4));
    co_await Until([this] { return !isStunIgnore && !isDragonNear; });
    if (dragonHead && dragonHead->animator && dragonHead->ActiveInTree()) dragonHead->animator->SetTrigger("Idle2");
  }
}
