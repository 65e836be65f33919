// ExtraProp.cpp: a token appears, waits on its ball, and disappears.
#include "level/powers/ExtraProp.h"

#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/config/GlobalConfigSO.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/powers/TokenPowers.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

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
  ShowColor();
  renderer->SetSortingLayerName("Default");
  ball->UpdateRenderer();
  StartRoutine(CRDisableGroup());
  endTimeCo.Stop();
  endTimeCo = StartRoutine(CREndTimeGroup());
}

void ExtraProp::ShowColor() {
  const PropConfigItem* look = RollixGlobalConfig::I->propConfig.Find(type);
  if (!look || look->colors.empty()) return;
  const auto color = size_t(std::max(0, int(owner->fixedBallInfo.clearStyle)));
  renderer->sprite = look->colors[std::min(color, look->colors.size() - 1)];
}

void ExtraProp::ReturnToBall() {
  owner->propObject = this;
  owner->propType = type;
  SetOrientation();
  ShowColor();
  owner->UpdateRenderer();
}

// The token that lets the chains run backward shows an arrow along the path, so it turns with its ball. All others stay upright.
void ExtraProp::SetOrientation() {
  const bool isTurning = type == ExtraPropType::Back;
  const bool isMatch = Session()->levelMode == LevelMode::Pvp;
  object->SetParent(isTurning ? owner->ball->object : owner->rootHolder.Get(), eKeep::LocalPlace);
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
    if (pathController && pathController->IsDriven()) remainingSeconds -= CoreGameTime::deltaTime();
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
  ball->OnPropLeft();
}

void ExtraProp::GoToPool() { GamePoolManager::OtherPool()->Despawn(object); }

// ---- Its power goes off

// Four powers take a while. Their tokens disappear slowly, the others at once.
static bool HasHideClip(ExtraPropType type) {
  return type == ExtraPropType::Slow || type == ExtraPropType::Stop || type == ExtraPropType::Back || type == ExtraPropType::Strike;
}

void ExtraProp::ActiveProp(BallStyle shootBallType) {
  StopAllRoutines();
  const TokenPowers::Blast blast = {.type = type,
                                    .place = object->Position(),
                                    .ball = owner,
                                    .path = pathController,
                                    .destroyedBy = shootBallType,
                                    .isBot = owner->isDestroyByBot};
  LeaveBall();
  TokenPowers::ActivePower(blast);
  if (!HasHideClip(type)) return GoToPool();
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
