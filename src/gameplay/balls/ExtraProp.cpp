#include "gameplay/balls/ExtraProp.h"

#include "engine/animation/Animator.h"
#include "engine/data/Terms.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/BallEffects.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/BaseObstacle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/PowerBalls.h"
#include "gameplay/balls/ThunderBall.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(ExtraProp, renderer, animator, Optional(fxGo), group)

namespace {
constexpr Vec3 ON_BALL = {0, 0, -0.002f};  // in front of its ball and cover, behind the next ball
constexpr float SPEED_TIME = 3;            // seconds that chains are slow, still or on their way back
}  // namespace

// ---- On its ball

void ExtraProp::Init(BallController* ball, const ExtraPropInfo& info) {
  owner = ball;
  pathController = ball->PathController;
  type = info.type;
  isDone = false;
  duration = GlobalConfigSO::I->GetInt(Global_Key::Prop_Duration);
  CoreGameSoundExt::PlaySoundOne("proAppear");
  SetOrientation();
  if (fxGo) fxGo->SetActive(false);
  group->SetEnabled(true);
  animator->Play(Prop_In, true);

  const PropConfigItem* look = RollixGlobalConfig::I->propConfig.Find(type);
  if (look && !look->colors.empty()) {
    size_t color = size_t(std::max(0, int(ball->fixedBallInfo.clearStyle)));
    renderer->sprite = look->colors[look->colors.size() == 1 ? 0 : std::min(color, look->colors.size() - 1)];
  }
  renderer->SetSortingLayerName("Default");
  ball->UpdateRenderer();
  StartRoutine(CRDisableGroup());
  endTimeCo.Stop();
  endTimeCo = StartRoutine(CREndTimeGroup());
}

// The way back turns with its ball, the others stay upright.
void ExtraProp::SetOrientation() {
  bool turns = type == ExtraPropType::Back;
  object->SetParent(turns ? owner->ball->object : owner->rootHolder.Get(), false);
  object->SetLocalPosition(ON_BALL);
  object->SetLocalAngle(turns && Session()->levelMode != LevelMode::Pvp ? 90 : 0);
}

void ExtraProp::Update() {
  if (isDone || !owner) return;
  Vec3 place = owner->object->Position();
  object->SetPosition({place.x, place.y, place.z + ON_BALL.z});
}

Routine ExtraProp::CRDisableGroup() {
  co_await Seconds(0.55f);
  if (fxGo) fxGo->SetActive(true);
  group->SetEnabled(false);
  isDone = true;
  object->SetLocalPosition(ON_BALL);
  if (owner) owner->UpdateRenderer();
  LevelEvents::OnPropCreated(type);
}

// Only rolling counts.
Routine ExtraProp::CREndTimeGroup() {
  constexpr float BLINK = 0.3f;
  for (float left = float(duration) - BLINK; left > 0;) {
    co_await NextFrame();
    if (Session()->isMoving()) left -= CoreGameTime::deltaTime();
  }
  animator->Play(Prop_blink, true);
  co_await Seconds(BLINK);
  if (!owner) co_return;
  LeaveBall();
  GoToPool();
}

void ExtraProp::LeaveBall() {
  BallController* ball = owner;
  owner = nullptr;
  object->SetParent(nullptr);
  ball->propObject = nullptr;
  ball->propType = ExtraPropType::None;
  ball->UpdateRenderer();
}

void ExtraProp::GoToPool() { GamePoolManager::OtherPool()->Despawn(object); }

// ---- It goes off

void ExtraProp::ActiveProp(BallController*, BallStyle shootBallType) {
  StopAllRoutines();
  bool hides = ActivePower(shootBallType, owner->isDestroyByBot);
  LeaveBall();
  if (!hides) return GoToPool();
  group->SetEnabled(true);
  animator->Play(Prop_hide, true);
  if (fxGo) fxGo->SetActive(false);
  StartRoutine(CRHide());
}

Routine ExtraProp::CRHide() {
  co_await Seconds(1.667f);
  GoToPool();
}

void ExtraProp::SetSpeed(float multiplier) {
  for (const Ref<::PathController>& path : Session()->curveControllers) {
    path->speedMultiplier = multiplier;
    path->DelaySetSpeedMultiplier(1, SPEED_TIME);
  }
}

bool ExtraProp::ActivePower(BallStyle shootBallType, bool isDestroyByBot) {
  RollixController* session = Session();
  Vec3 place = object->Position();
  session->scoreTextQueue.push_back({.Type = ScoreTextType::powerup,
                                     .Text = Terms::Get("Token_" + NameOf(type)),
                                     .Position = Vec2(place),
                                     .isBot = isDestroyByBot});
  switch (type) {
    case ExtraPropType::Slow:
      CoreGameSoundExt::PlaySound("propSlow");
      SetSpeed(0.5f);
      return true;
    case ExtraPropType::Stop: SetSpeed(0); return true;
    case ExtraPropType::Back:
      CoreGameSoundExt::PlaySound("propPushBack");
      SetSpeed(-1);
      for (const Ref<::PathController>& path : session->curveControllers) path->StopIsPush();
      return true;
    case ExtraPropType::Strike: {
      BaseGun* gun = isDestroyByBot && session->OpponentGun ? session->OpponentGun : session->BaseGun;
      gun->ActiveArrowBall();
      return true;
    }
    case ExtraPropType::Bomb: session->StartRoutine(DelayActiveBomb(place, owner, pathController, isDestroyByBot)); return false;
    case ExtraPropType::Color: session->StartRoutine(ActivePropColor(owner, pathController, shootBallType)); return false;
    case ExtraPropType::Thunder: session->StartRoutine(ActiveThunderProp(place, pathController, isDestroyByBot)); return false;
    case ExtraPropType::None: break;
  }
  return false;
}

Routine ExtraProp::DelayActiveBomb(Vec3 place, Ref<BallController> owner, Ref<::PathController> path, bool isBot) {
  int index = owner->IndexOnPath;
  co_await NextFrame();
  GainBombBall::Active(place, owner, isBot, Session()->ballMask);
  path->Settle(isBot, index);
  if (const Ref<Object>& fx = RollixGlobalConfig::I->rollixFx.bombExplosive) GamePoolManager::SpawnFx(fx, place);
}

// Its neighbours take the colour that has destroyed its ball.
Routine ExtraProp::ActivePropColor(Ref<BallController> owner, Ref<::PathController> path, BallStyle color) {
  constexpr int REACH = 3;  // balls to each side
  RollixController* session = Session();
  bool isBot = owner->isDestroyByBot;
  std::vector<Ref<BallController>> balls;
  for (int i = owner->IndexOnPath - REACH; i <= owner->IndexOnPath + REACH; i++) {
    BallController* ball = path->BallAt(i);
    if (!ball || ball->distance <= 0.5f) continue;
    if (!IsColor(ball->fixedBallInfo.style) && ball->fixedBallInfo.style != BallStyle::Sprite) continue;
    if (std::abs(ball->distance - owner->distance) < REACH * session->ballSize + 0.1f) balls.push_back(ball);
  }
  co_await NextFrame();
  if (!IsColor(color)) color = LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  for (const Ref<BallController>& ball : balls) {
    if (!ball->ActiveInTree() || ball->IndexOnPath < 0) continue;
    ball->Dye(color, isBot);
    BallEffects::ShowColorChange(color, ball->object->Position());
  }
}

Routine ExtraProp::ActiveThunderProp(Vec3 place, Ref<::PathController> path, bool isBot) {
  SpecialAction acting = SpecialAction::Begin();
  RollixController* session = Session();
  co_await NextFrame();
  std::vector<BallTarget> target;
  for (const std::vector<BallController*>& run : session->GetConnectBallsList(0.1f, false, true))
    if (run.size() >= target.size()) target.assign(run.begin(), run.end());  // of equal ones the last
  if (target.empty()) co_return;
  BallTarget center = target[target.size() / 2];
  BallStyle color = center.Ball() ? center.Ball()->fixedBallInfo.clearStyle : BallStyle::None;
  RoutineHandle flight = PowerupLighting::Launch(RollixGlobalConfig::I->rollixObject.thunderBullet, place, center, isBot);
  co_await flight;
  CoreGameSound::FromAfar opponent(isBot);
  for (const BallTarget& each : target)
    if (BallController* ball = each.Ball()) ball->DestroyBall({.by = color, .origin = ball, .isForced = isBot});
  for (const Ref<::PathController>& each : session->curveControllers) each->CloseUp(isBot);
  session->CheckResult(isBot);
}
