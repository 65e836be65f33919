// ColoursEffect.cpp: the orb of a colours ball shoots at its targets, and destroys them.
#include "level/powers/ColoursEffect.h"

#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(ColoursBall, rotate)
FIELDS_OF(EffectColoursBall_Shoot, Optional(headFx))
FIELDS_OF(EffectColoursBall_Rotate, shoot, Optional(explosive), startScale, endScale, delayShoot, shootInterval, shootMoveTime,
          delayExplosive, comboActiveInterval, hitScale, hitScaleTime, hitScaleEase)

// A thunder or rocket ball that hits a colours ball turns others into its kind.
static bool IsConvertingPower(BallStyle style) { return style == BallStyle::Thunder || style == BallStyle::GainRocket; }

// ---- EffectColoursBall_Shoot

void EffectColoursBall_Shoot::SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted) {
  if (headFx) headFx->SetActive(false);
  targetBall = target;
  isFlying = true;
  object->SetPosition(startPos);
  Tweens::Move(object, target->object->Position(), moveDuration).OnComplete(Do(this, [this, OnCompleted] {
    if (headFx) headFx->SetActive(true);
    isFlying = false;
    OnCompleted();
  }));
}

void EffectColoursBall_Shoot::OnDisable() {
  Tweens::Kill(object);
  isFlying = false;
}

// ---- EffectColoursBall_Rotate: the course of the effect

void EffectColoursBall_Rotate::Setup(Vec3 position, BallStyle style, BallController* coloursBall, bool isHit) {
  owner = coloursBall;
  isBot = coloursBall->isDestroyByBot;
  specialAction = SpecialAction::Begin();
  chainStop = LevelStop(eStop::Colours);
  object->SetPosition(position);
  StartRoutine(CRActive(style, isHit));
}

void EffectColoursBall_Rotate::Update() {
  const auto lost = std::ranges::partition(shots, [](const Ref<EffectColoursBall_Shoot>& shot) { return !shot->HasLostTarget(); });
  for (const Ref<EffectColoursBall_Shoot>& shot : lost) GamePoolManager::FxPool()->Despawn(shot->object);
  shots.erase(lost.begin(), lost.end());
}

void EffectColoursBall_Rotate::OnDisable() {
  ReturnShots();
  specialAction = {};
  chainStop = {};
}

Routine EffectColoursBall_Rotate::CRActive(BallStyle hitBy, bool isHit) {
  co_await NextFrame();
  const bool isHitByPower = IsConvertingPower(hitBy);
  becomes = isHitByPower && isHit ? hitBy : BallStyle::None;
  const BallStyle color = isHitByPower ? BallStyle::None : ColoursTargets::ChooseColor(hitBy);

  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallStart");
  object->SetLocalScale(startScale);
  Tweens::Scale(object, endScale, delayShoot);
  co_await Seconds(delayShoot);

  if (isHitByPower) targets.TakeMostFrequent();
  else targets.TakeColor(color);
  const std::vector<BallTarget> chosen = targets.Now();
  for (const BallTarget& target : chosen) {
    if (!target.Ball()) continue;  // Another power has taken it since the first shot.
    ShootAt(target.Ball());
    co_await Seconds(shootInterval);
  }
  co_await Seconds(delayExplosive);

  Explode();
  DestroyTargets();
  ReleaseChains();
  GamePoolManager::FxPool()->Despawn(object);
}

void EffectColoursBall_Rotate::ShootAt(BallController* ball) {
  const bool changesItsColor = ball->fixedBallInfo.style == BallStyle::Discolour;
  if (changesItsColor) ball->ball->StopAllRoutines();  // From now on it keeps the color for which it was chosen.
  ball->destroyBy = owner;
  EffectColoursBall_Shoot* shot = GamePoolManager::FxPool()->Spawn(shoot, object->Position());
  shots.push_back(shot);
  shot->SetData(ball, object->Position(), shootMoveTime, Do(this, [this, target = BallTarget(ball)] { Hit(target.Ball()); }));
}

void EffectColoursBall_Rotate::Explode() {
  if (explosive) GamePoolManager::SpawnFx(explosive, object->Position());
  // If the player has skipped the closing show of the level, the result is on the screen already, and no explosion should be
  // heard.
  if (!Session()->IsShowSkipped()) CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallExplosion");
  ReturnShots();
}

void EffectColoursBall_Rotate::ReturnShots() {
  if (GamePoolManager::IsInstanceValid()) {  // Not when the game ends.
    for (const Ref<EffectColoursBall_Shoot>& shot : shots)
      if (shot) GamePoolManager::FxPool()->Despawn(shot->object);
  }
  shots.clear();
}

void EffectColoursBall_Rotate::DestroyTargets() {
  float delay = 0;
  for (const BallTarget& target : targets.Now()) {
    BallController* ball = target.Ball();
    if (!ball) continue;
    ball->destroyBy = nullptr;
    Tweens::Kill(ball->object);
    ball->object->SetLocalScale(1.0f);
    if (becomes == BallStyle::None) {
      ball->DestroyBall({.by = BallStyle::ColoursBall, .isBot = isBot});
    } else {
      ball->StartRoutine(ball->DelayDestroyBall(BallStyle::ColoursBall, delay, isBot));
      delay += comboActiveInterval;
    }
  }
}

void EffectColoursBall_Rotate::ReleaseChains() {
  specialAction = {};
  chainStop = {};
  // Gaps can't close while the chains stand still. Other balls may have burst meanwhile, so every path is looked at.
  for (const Ref<PathController>& path : Session()->curveControllers) path->CloseUp(isBot);
  Session()->CheckResult(isBot);
}

// ---- What a shot does to its ball

void EffectColoursBall_Rotate::Hit(BallController* ball) {
  if (!ball) return;
  if (becomes != BallStyle::None) ConvertTo(becomes, ball);
  else Pulse(ball);
}

void EffectColoursBall_Rotate::ConvertTo(BallStyle power, BallController* ball) {
  FixedBallInfo info = ball->fixedBallInfo;
  ball->Clear();
  ball->TryRemoveObstacle();
  // The old ball counts for the level's target, as if it had burst.
  Session()->Collect(info.style, info.clearStyle, ball->object->Position(), isBot);
  info.style = power;
  info.obstacle = ExtraObstacleType::None;
  ball->ChangeData(info);
}

void EffectColoursBall_Rotate::Pulse(BallController* ball) {
  Tweens::Scale(ball->object, hitScale, hitScaleTime).SetEase(hitScaleEase).SetLoops(-1, eLoopType::Yoyo);
}

// ---- ColoursBall

void ColoursBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Object* effect = GamePoolManager::FxPool()->Spawn(rotate, object->Position());
  effect->Get<EffectColoursBall_Rotate>()->Setup(object->Position(), origin.style, owner, isHit);
}
