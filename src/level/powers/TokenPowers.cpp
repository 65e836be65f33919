// TokenPowers.cpp: what each token does when it goes off.
#include "level/powers/TokenPowers.h"

#include "engine/data/Terms.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/BallEffects.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/powers/Bombs.h"
#include "level/powers/PowerupLighting.h"
#include "level/powers/ThunderTargets.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// The session runs the routines of this file: the token is back in its pool meanwhile.
namespace {
// For a few seconds all chains get another speed: a factor for their own, below 0 for backwards.
void SetSpeed(float multiplier) {
  constexpr float SECONDS = 3;
  for (const Ref<PathController>& path : Session()->curveControllers) {
    path->drive.speedMultiplier = multiplier;
    path->DelaySetSpeedMultiplier(1, SECONDS);
  }
}

void RunBackward() {
  SetSpeed(-1);
  for (const Ref<PathController>& path : Session()->curveControllers) path->StopIsPush();
}

void LoadArrows(bool isBot) {
  BaseGun* gun = isBot && Session()->OpponentGun ? Session()->OpponentGun : Session()->BaseGun;
  gun->ActiveArrowBall();
}

Routine DelayActiveBomb(Vec3 place, Ref<BallController> owner, Ref<PathController> path, bool isBot) {
  const int index = owner->IndexOnPath;  // The ball has left its chain a frame later.
  co_await NextFrame();
  GainBombBall::Active(place, owner, isBot);
  path->Settle(isBot, index);
  if (const Ref<Object>& fx = RollixGlobalConfig::I->rollixFx.bombExplosive) GamePoolManager::SpawnFx(fx, place);
}

// The balls around the token take the color that has destroyed its ball.
Routine ActivePropColor(Ref<BallController> owner, Ref<PathController> path, BallStyle color) {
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
Routine ActiveThunderProp(Vec3 place, bool isBot) {
  const SpecialAction acting = SpecialAction::Begin();
  co_await NextFrame();
  const std::vector<BallController*> run = ThunderTargets::ForToken();
  if (run.empty()) co_return;
  const std::vector<BallTarget> targets(run.begin(), run.end());
  const BallController* center = run[run.size() / 2];
  const BallStyle color = center->fixedBallInfo.clearStyle;
  RoutineHandle flight = PowerupLighting::Launch(RollixGlobalConfig::I->rollixObject.thunderBullet, place,
                                                 targets[targets.size() / 2], isBot);
  co_await flight;

  const CoreGameSound::FromAfar opponent(isBot);
  for (const BallTarget& target : targets) {
    BallController* ball = target.Ball();  // Null if something else has destroyed it meanwhile.
    if (ball) ball->DestroyBall({.by = color, .origin = ball, .isForced = isBot});
  }
  for (const Ref<PathController>& each : Session()->curveControllers) each->CloseUp(isBot);
  Session()->CheckResult(isBot);
}

void ShowName(const TokenPowers::Blast& blast) {
  Session()->scoreTextQueue.push_back({.Type = ScoreTextType::powerup,
                                       .Text = Terms::Get("Token_" + NameOf(blast.type)),
                                       .Position = Vec2(blast.place),
                                       .isBot = blast.isBot});
}
}  // namespace

void TokenPowers::ActivePower(const Blast& blast) {
  constexpr float SLOW = 0.5f, STANDING = 0;
  RollixController* session = Session();
  ShowName(blast);
  switch (blast.type) {
    case ExtraPropType::Slow: CoreGameSoundExt::PlaySound("propSlow"); return SetSpeed(SLOW);
    case ExtraPropType::Stop: return SetSpeed(STANDING);
    case ExtraPropType::Back: CoreGameSoundExt::PlaySound("propPushBack"); return RunBackward();
    case ExtraPropType::Strike: return LoadArrows(blast.isBot);
    case ExtraPropType::Bomb: session->StartRoutine(DelayActiveBomb(blast.place, blast.ball, blast.path, blast.isBot)); return;
    case ExtraPropType::Color: session->StartRoutine(ActivePropColor(blast.ball, blast.path, blast.destroyedBy)); return;
    case ExtraPropType::Thunder: session->StartRoutine(ActiveThunderProp(blast.place, blast.isBot)); return;
    case ExtraPropType::None: return;
  }
}
