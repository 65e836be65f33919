// BallController.Burst.cpp: a blow strikes a ball, which survives it or bursts.
#include "level/balls/BallController.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/BaseObstacle.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/GameVibration.h"
#include "level/powers/ExtraProp.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

void BallController::DestroyBall(const Blow& blow) {
  destroyBy = nullptr;  // If the ball survives, others may want it again.
  if (!object->ActiveSelf() || isEnding) return;
  const CoreGameSound::FromAfar opponent(blow.isBot);
  isDestroyByBot = blow.isBot;
  if (!blow.isForced && Withstand(blow)) return;
  isEnding = true;  // Its own power, too, can't strike it again.

  // Stones leave their chain to roll into the hole, but still belong to it.
  const bool isOfChain = (PathController && IndexOnPath >= 0) || IsStone();
  flight.End();
  if (!blow.isForced) CountBurst(blow, isOfChain);
  SetCollider(false);
  ball->DestroyColorBall();
  if (!blow.isForced) ActivatePower(blow);
  if (PathController) PathController->RemoveBall(this);
  if (isOfChain && !Session()->IsEnd()) LevelEvents::OnDestroyBall(fixedBallInfo.style);
  object->SetParent(nullptr);
  Session()->StartRoutine(CRDestroy(!blow.isQuiet, blow.delay));
}

// The ball's health or its cover takes the blow. Returns false if the ball has neither: then it bursts.
bool BallController::Withstand(const Blow& blow) {
  if (ball->health > 0) {
    ball->DestroyBall(blow.by, blow.isHit);
    return true;
  }
  if (!obstacle) return false;
  obstacle->DestroyObstacle();
  if (!blow.isQuiet) GameVibration::I->MatchVibration();
  return true;
}

// The player gets what the ball brings: its token, and a step toward the goal.
void BallController::CountBurst(const Blow& blow, bool isOfChain) {
  if (propObject) {
    CoreGameSoundExt::PlaySound("GetSpecialBall");
    propObject->ActiveProp(blow.by);
  }
  // A shot that bursts on something else doesn't count for the goal. In the closing show all balls do.
  const bool countsForGoal = isOfChain || Session()->IsEnd();
  if (countsForGoal) Session()->Collect(fixedBallInfo.style, fixedBallInfo.clearStyle, object->Position(), isDestroyByBot);
}

void BallController::ActivatePower(const Blow& blow) {
  FixedBallInfo cause;
  cause.style = blow.by;
  cause.clearStyle = IsColor(blow.by) ? blow.by : BallStyle::None;  // A hammer has no color.
  ball->ActiveSpecialBall(blow.origin ? blow.origin->fixedBallInfo : cause, blow.isHit);
}

Routine BallController::DelayDestroyBall(BallStyle by, float delay, bool isBot) {
  SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(delay);
  DestroyBall({.by = by, .isBot = isBot});
}

// The ball swells before it bursts. It stays until its flash is drawn, so the path is never bare between the two.
Routine BallController::CRDestroy(bool hasVibration, float delay) {
  constexpr float SWOLLEN = 1.2f;
  if (delay > 0) {
    Tweens::Scale(object, SWOLLEN, delay).SetEase(eEase::OutQuad);
    co_await Seconds(delay);
  }
  if (ShadowRenderer) ShadowRenderer->SetActive(false);
  ball->ShowDestroyFX();
  co_await NextFrame();
  DestroyHolder(hasVibration);
}

void BallController::NearBallMatch(bool isBack, BallController* agent, BallStyle shootBallType) {
  if (!agent->IsColorBall()) return;
  const BallStyle color = agent->fixedBallInfo.clearStyle;
  const bool answersToColor = fixedBallInfo.style == BallStyle::Crystall || fixedBallInfo.style == BallStyle::Diamonds;
  const eSide towardMatch = isBack ? eSide::Head : eSide::Rear;
  if (answersToColor && ColorToward(towardMatch) != color) return;
  DestroyBall({.by = shootBallType, .origin = agent, .isBot = agent->isDestroyByBot, .isQuiet = true});
}
