// BlastFairy.cpp: how a fairy gets its color, takes off, and chooses where to fly.
#include "level/powers/BlastFairy.h"

#include "engine/animation/Clip.h"
#include "engine/animation/Skeleton.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/ColorBalls.h"
#include "level/chain/PathController.h"
#include "level/config/LevelLooks.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/BallEffects.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/SpriteAnimation.h"
#include "level/guns/BaseGun.h"
#include "level/powers/FlyTo.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(BlastFairy, Optional(skeleton), Optional(spriteRenderAnimation), Optional(bodySpriteRenderer), flySpeed,
          hasRotateWhenMove)

namespace {
// The looks of a figure, in the order of the colors in BallStyle.
constexpr const char* SKINS[] = {"orange", "yellow", "blue", "red", "green", "purple"};
constexpr float WINGS_AT_REST = 0.05f, WINGS_IN_FLIGHT = 0.5f;  // seconds for each picture

int LayersOfFlight() { return GameLayerConfig::I->configDict.Get(LayerType::Fly); }
}  // namespace

void BlastFairy::OnEnable() {
  if (skeleton) skeleton->Advance(CoreGameTime::time() - disableTime);  // as if its clip had gone on
  isLive = true;
  Listen(LevelEvents::OnPreWin, &BlastFairy::OnPreWin);
}

void BlastFairy::OnDisable() { disableTime = CoreGameTime::time(); }

// ---- In the chain

// Levels may leave the color open. Then the path chooses one. The record has a tag in place of it, as that of a RandomBall.
void BlastFairy::ChooseColor(PathController* path, FixedBallInfo& data) {
  if (data.style == BallStyle::FairyRandom) {
    data.style = BallStyle::Sprite;
    data.clearStyle = RandomBall::ColorForTag(*path, data.clearStyle);
  } else if (data.clearStyle == BallStyle::Sprite) {
    data.clearStyle = path->GetRandomColor();
  }
}

void BlastFairy::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  ChooseColor(path, data);
  BaseBall::SetData(holder, path, data);
  TakeColor(data.clearStyle);
  if (hasActive) AddSortingLayer(-LayersOfFlight());
  hasActive = isMoving = false;
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
}

void BlastFairy::TakeColor(BallStyle color) {
  ownerClearType = color;
  if (skeleton) {
    skeleton->SetToSetupPose();
    if (!bodySpriteRenderer && size_t(color) < std::size(SKINS)) skeleton->SetSkin(SKINS[size_t(color)]);
    skeleton->Play("Idle", true);
  }
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  if (bodySpriteRenderer) {
    const Res<::Sprite> body = config.GetPropellerBodySprite(int(color));
    if (body) bodySpriteRenderer->sprite = body;
  }
  if (!spriteRenderAnimation) return;
  spriteRenderAnimation->UpdateSprites(config.propellerNormalHeliSprites);
  spriteRenderAnimation->SetAnimationSpeed(WINGS_AT_REST);
}

// ---- In flight

void BlastFairy::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  if (!isLive) return;
  isLive = false;
  BaseBall::ActiveSpecialBall(origin, isHit);
  owner->mainObject = nullptr;  // The holder goes back to its pool without the fairy.
  object->SetParent(nullptr);
  owner->ReGetRenderers();
  if (spriteRenderAnimation) {
    spriteRenderAnimation->UpdateSprites(RollixGlobalConfig::I->propellerFlyHeliSprites);
    spriteRenderAnimation->SetAnimationSpeed(WINGS_IN_FLIGHT);
  }
  action = RollixController::I->StartRoutine(CRActive(owner->isDestroyByBot));
}

Routine BlastFairy::CRActive(bool isBot) {
  SpecialAction acting = SpecialAction::Begin();
  AddSortingLayer(LayersOfFlight());
  hasActive = isMoving = true;
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("Match_elves");
  TakeOff();
  co_await NextFrame();  // The match that has set it off bursts first.
  BallController* chosen = GetTarget();
  target = chosen;
  if (chosen) {
    chosen->destroyBy = owner;
    chosen->isTargeted = true;
    StartRoutine(CRMove(isBot));
    if (skeleton) skeleton->Play("spriteLoop", true);
    co_await Until([this] { return !isMoving; });
    acting = {};
    if (skeleton) skeleton->Play("spriteFinish", true);
    Strike(isBot);
  }
  Burst();
}

// It swells and shrinks once, and a figure turns meanwhile.
void BlastFairy::TakeOff() {
  constexpr float FULL_SCALE = 2, TURN = 40;
  float seconds = 0.5f;
  if (skeleton && skeleton->FindClip("spriteIn")) {
    seconds = skeleton->LengthOf("spriteIn");
    skeleton->Play("spriteIn", true);
    Tweens::Rotate(object, TURN, seconds).SetEase(eEase::OutQuad);
  }
  Tweens::Scale(object, FULL_SCALE, seconds / 2).SetLoops(2, eLoopType::Yoyo);
}

Routine BlastFairy::CRMove(bool isBot) {
  if (hasRotateWhenMove) object->SetAngle(AngleOf(Vec2(target.Place()) - Vec2(object->Position())));
  bool hasArrived = false;
  while (!hasArrived) {
    co_await NextFrame();
    hasArrived = FlyTo(object, target.Place(), flySpeed);
  }
  Tweens::Kill(object);
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  isMoving = false;
}

// Other powers may choose that ball again.
void BlastFairy::ReleaseTarget() {
  if (BallController* ball = target.Ball()) {
    ball->destroyBy = nullptr;
    ball->isTargeted = false;
  }
  target = {};
}

void BlastFairy::Strike(bool isBot) {
  BallController* ball = target.Ball();
  ReleaseTarget();
  if (!ball) return;  // Something else has destroyed it meanwhile.
  PathController* path = ball->PathController;
  const int index = ball->IndexOnPath;
  // The blow names no origin: the fairy's holder may carry another ball by now.
  ball->DestroyBall({.by = BallStyle::Sprite, .isBot = isBot});
  path->Settle(isBot, index);
  CameraShake::I->TriggerShake();
}

void BlastFairy::Burst() {
  if (destroyFx) {
    Object* fx = GamePoolManager::SpawnFx(destroyFx, object->Position());
    if (auto* colored = fx->Get<PropellerBallDestroyFx>()) colored->SetData(int(ownerClearType));
  }
  GamePoolManager::BallPool()->Despawn(object);
}

// The level is won, and its closing show begins. A fairy that still flies disappears.
void BlastFairy::OnPreWin() {
  if (!isMoving) return;
  isMoving = false;
  action.Stop();
  ReleaseTarget();
  GamePoolManager::BallPool()->Despawn(object);
}

// ---- The ball to which it flies

// The level's goal asks for such a ball.
static bool IsCollected(BallStyle style) {
  const RollixController* session = RollixController::I;
  if (session->targetType != TargetType::Collect) return false;
  const BallStyle counted = style == BallStyle::WhiteCloud ? BallStyle::Cloud : style;
  return session->IsCollectDictHasTarget(counted, false);
}

// A ball that has no neighbor of its color. The player would have to shoot two more there.
static BallController* FindLonelyBall() {
  constexpr float OUT_OF_START = 0.5f;
  for (const std::vector<BallController*>& run : RollixController::I->GetConnectBallsList(-100, true, true)) {
    if (run.size() != 1) continue;
    BallController* ball = run[0];
    if (!ball->destroyBy && ball->distance > OUT_OF_START && ball->IsColorBall() && ball->ActiveInTree()) return ball;
  }
  return nullptr;
}

BallController* BlastFairy::GetTarget() const {
  std::vector<BallController*> balls = RollixController::I->GetAllShowingBalls();
  std::erase_if(balls, [](const BallController* ball) { return ball->destroyBy || !ball->ball->fairyCanTarget; });
  auto findFirst = [&balls](auto isMeant) -> BallController* {
    for (BallController* ball : balls)
      if (isMeant(ball->fixedBallInfo.style)) return ball;
    return nullptr;
  };

  BallController* chosen = findFirst([](BallStyle style) { return style == BallStyle::Coin; });
  if (!chosen) chosen = findFirst(IsCollected);
  if (!chosen) chosen = FindLonelyBall();
  if (!chosen) chosen = findFirst([](BallStyle style) { return style == BallStyle::Grass; });
  if (!chosen) chosen = findFirst([](BallStyle style) { return style == BallStyle::Sand || style == BallStyle::Diamonds; });
  if (chosen || balls.empty()) return chosen;
  CoreGameRandom::CShuffle(balls);
  return balls[0];
}
