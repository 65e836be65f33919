// ExtraProp.cpp: a token appears, waits on its ball, and what each power does.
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

// The token is drawn in front of its ball and the ball's cover, but behind the next ball.
static constexpr Vec3 PLACE_ON_BALL = {0, 0, -0.002f};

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
    const auto color = size_t(std::max(0, int(ball->fixedBallInfo.clearStyle)));
    renderer->sprite = look->colors[std::min(color, look->colors.size() - 1)];
  }
  renderer->SetSortingLayerName("Default");
  ball->UpdateRenderer();
  StartRoutine(CRDisableGroup());
  endTimeCo.Stop();
  endTimeCo = StartRoutine(CREndTimeGroup());
}

// The token that pulls the chains back shows an arrow along the path, so it turns with its ball. All others stay upright.
void ExtraProp::SetOrientation() {
  const bool isTurning = type == ExtraPropType::Back;
  const bool isMatch = Session()->levelMode == LevelMode::Pvp;
  object->SetParent(isTurning ? owner->ball->object : owner->rootHolder.Get(), false);
  object->SetLocalPosition(PLACE_ON_BALL);
  object->SetLocalAngle(isTurning && !isMatch ? 90 : 0);
}

// While the token appears, its clip moves it. So it has to be put back on its ball.
void ExtraProp::Update() {
  if (isDone || !owner) return;
  const Vec3 place = owner->object->Position();
  object->SetPosition({place.x, place.y, place.z + PLACE_ON_BALL.z});
}

Routine ExtraProp::CRDisableGroup() {
  constexpr float SECONDS_TO_APPEAR = 0.55f;
  co_await Seconds(SECONDS_TO_APPEAR);
  if (fxGo) fxGo->SetActive(true);
  group->SetEnabled(false);
  isDone = true;
  object->SetLocalPosition(PLACE_ON_BALL);
  if (owner) owner->UpdateRenderer();
  LevelEvents::OnPropCreated(type);
}

// The player hasn't destroyed the ball in time: the token blinks, and disappears without its power.
Routine ExtraProp::CREndTimeGroup() {
  constexpr float SECONDS_OF_BLINKING = 0.3f;
  float remainingSeconds = float(duration) - SECONDS_OF_BLINKING;
  while (remainingSeconds > 0) {
    co_await NextFrame();
    if (Session()->isMoving()) remainingSeconds -= CoreGameTime::deltaTime();
  }
  animator->Play(Prop_blink, true);
  co_await Seconds(SECONDS_OF_BLINKING);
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

// ---- Its power goes off

void ExtraProp::ActiveProp(BallController*, BallStyle shootBallType) {
  StopAllRoutines();
  const eAfterwards afterwards = ActivePower(shootBallType, owner->isDestroyByBot);
  LeaveBall();
  if (afterwards == eAfterwards::Disappears) return GoToPool();
  group->SetEnabled(true);
  animator->Play(Prop_hide, true);
  if (fxGo) fxGo->SetActive(false);
  StartRoutine(CRHide());
}

Routine ExtraProp::CRHide() {
  constexpr float SECONDS_OF_CLIP = 1.667f;
  co_await Seconds(SECONDS_OF_CLIP);
  GoToPool();
}

// For a few seconds all chains get another speed: a factor for their own, below 0 for backwards.
void ExtraProp::SetSpeed(float multiplier) {
  constexpr float SECONDS = 3;
  for (const Ref<::PathController>& path : Session()->curveControllers) {
    path->speedMultiplier = multiplier;
    path->DelaySetSpeedMultiplier(1, SECONDS);
  }
}

ExtraProp::eAfterwards ExtraProp::ActivePower(BallStyle shootBallType, bool isDestroyByBot) {
  RollixController* session = Session();
  const Vec3 place = object->Position();
  session->scoreTextQueue.push_back({.Type = ScoreTextType::powerup,
                                     .Text = Terms::Get("Token_" + NameOf(type)),
                                     .Position = Vec2(place),
                                     .isBot = isDestroyByBot});
  switch (type) {
    case ExtraPropType::Slow:
      CoreGameSoundExt::PlaySound("propSlow");
      SetSpeed(0.5f);
      return eAfterwards::PlaysHideClip;
    case ExtraPropType::Stop: SetSpeed(0); return eAfterwards::PlaysHideClip;
    case ExtraPropType::Back:
      CoreGameSoundExt::PlaySound("propPushBack");
      SetSpeed(-1);
      for (const Ref<::PathController>& path : session->curveControllers) path->StopIsPush();
      return eAfterwards::PlaysHideClip;
    case ExtraPropType::Strike: {
      BaseGun* gun = isDestroyByBot && session->OpponentGun ? session->OpponentGun : session->BaseGun;
      gun->ActiveArrowBall();
      return eAfterwards::PlaysHideClip;
    }
    case ExtraPropType::Bomb: session->StartRoutine(DelayActiveBomb(place, owner, pathController, isDestroyByBot)); break;
    case ExtraPropType::Color: session->StartRoutine(ActivePropColor(owner, pathController, shootBallType)); break;
    case ExtraPropType::Thunder: session->StartRoutine(ActiveThunderProp(place, pathController, isDestroyByBot)); break;
    case ExtraPropType::None: break;
  }
  return eAfterwards::Disappears;
}

Routine ExtraProp::DelayActiveBomb(Vec3 place, Ref<BallController> owner, Ref<::PathController> path, bool isBot) {
  const int index = owner->IndexOnPath;
  co_await NextFrame();
  GainBombBall::Active(place, owner, isBot, Session()->ballMask);
  path->Settle(isBot, index);
  if (const Ref<Object>& fx = RollixGlobalConfig::I->rollixFx.bombExplosive) GamePoolManager::SpawnFx(fx, place);
}

// The balls around the token take the color that has destroyed its ball.
Routine ExtraProp::ActivePropColor(Ref<BallController> owner, Ref<::PathController> path, BallStyle color) {
  constexpr int REACH = 3;  // balls to each side
  constexpr float OUT_OF_START = 0.5f, TOLERANCE = 0.1f;
  const bool isBot = owner->isDestroyByBot;
  std::vector<Ref<BallController>> balls;
  for (int i = owner->IndexOnPath - REACH; i <= owner->IndexOnPath + REACH; i++) {
    BallController* ball = path->BallAt(i);
    if (!ball || ball->distance <= OUT_OF_START) continue;
    const BallStyle style = ball->fixedBallInfo.style;
    const bool canTakeColor = IsColor(style) || style == BallStyle::Sprite;
    // Otherwise there is a gap between the two.
    const bool isNear = std::abs(ball->distance - owner->distance) < REACH * Session()->ballSize + TOLERANCE;
    if (canTakeColor && isNear) balls.push_back(ball);
  }
  co_await NextFrame();
  if (!IsColor(color)) color = LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  for (const Ref<BallController>& ball : balls) {
    if (!ball->ActiveInTree() || ball->IndexOnPath < 0) continue;
    ball->Dye(color, isBot);
    BallEffects::ShowColorChange(color, ball->object->Position());
  }
}

// A bolt flies to the longest run of balls of one color. When it arrives, they burst.
Routine ExtraProp::ActiveThunderProp(Vec3 place, Ref<::PathController> path, bool isBot) {
  const SpecialAction acting = SpecialAction::Begin();
  RollixController* session = Session();
  co_await NextFrame();
  std::vector<BallTarget> longestRun;
  for (const std::vector<BallController*>& run : session->GetConnectBallsList(0.1f, false, true))
    if (run.size() >= longestRun.size()) longestRun.assign(run.begin(), run.end());
  if (longestRun.empty()) co_return;
  const BallTarget center = longestRun[longestRun.size() / 2];
  const BallStyle color = center.Ball() ? center.Ball()->fixedBallInfo.clearStyle : BallStyle::None;
  RoutineHandle flight = PowerupLighting::Launch(RollixGlobalConfig::I->rollixObject.thunderBullet, place, center, isBot);
  co_await flight;

  const CoreGameSound::FromAfar opponent(isBot);
  for (const BallTarget& target : longestRun) {
    BallController* ball = target.Ball();  // Null if something else has destroyed it meanwhile.
    if (ball) ball->DestroyBall({.by = color, .origin = ball, .isForced = isBot});
  }
  for (const Ref<::PathController>& each : session->curveControllers) each->CloseUp(isBot);
  session->CheckResult(isBot);
}
