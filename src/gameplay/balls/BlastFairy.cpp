/*
 * A ball that waits in the chain in some colour, then flies off and destroys another one. SetData
 * settles the colour and undoes what an earlier flight left behind. ActiveSpecialBall parts it
 * from its holder and starts CRActive, which picks a target, lets CRMove fly there, and goes on to
 * Strike and Burst when isMoving falls. `isLive` allows one flight for each time it is enabled,
 * and `hasActive` remembers that its sorting layer is still raised.
 */
#include "gameplay/balls/BlastFairy.h"

#include "engine/animation/Clip.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "gameplay/balls/BallEffects.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "gameplay/session/SpriteAnimation.h"

FIELDS_OF(BlastFairy, Optional(skeleton), Optional(spriteRenderAnimation), Optional(bodySpriteRenderer), flySpeed,
          hasRotateWhenMove)

namespace {
// Indexed by the number of the ball's colour, so the order must follow BallStyle.
constexpr const char* SKINS[] = {"orange", "yellow", "blue", "red", "green", "purple"};
constexpr float WINGS_AT_REST = 0.05f, WINGS_IN_FLIGHT = 0.5f;  // seconds for each picture

int FlyLayer() { return GameLayerConfig::I->configDict.Get(LayerType::Fly); }
}  // namespace

void BlastFairy::OnEnable() {
  // Makes up for the time it was disabled, as if the animation had run on.
  if (skeleton) skeleton->Advance(CoreGameTime::time() - disableTime);
  isLive = true;
  Listen(LevelEvents::OnPreWin, &BlastFairy::OnPreWin);
}
void BlastFairy::OnDisable() { disableTime = CoreGameTime::time(); }

// ---- In the chain

void BlastFairy::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  if (data.style == BallStyle::FairyRandom) {
    if (path->lastNormalBallRandomId != data.clearStyle) {
      path->randomNormalBallId = path->GetRandomColor(path->randomNormalBallId);
      path->lastNormalBallRandomId = LevelColors::I->GetRandomColorBallStyle(path->lastNormalBallRandomId);
    }
    // `data` is a reference, so the drawn colour stays in the record: a later call with it finds a
    // plain Sprite and doesn't draw as FairyRandom again.
    data.style = BallStyle::Sprite;
    data.clearStyle = path->randomNormalBallId;
  } else if (data.clearStyle == BallStyle::Sprite) {
    // Sprite in place of a colour means that none is set yet.
    data.clearStyle = path->GetRandomColor();
  }
  BaseBall::SetData(holder, path, data);
  TakeColor(data.clearStyle);
  // Takes back what CRActive added. The exchange makes sure that it is taken off just once for
  // each flight.
  if (std::exchange(hasActive, false)) AddSortingLayer(-FlyLayer());
  isMoving = false;
  // Tweens of the last flight have to end first, or they would go on changing the scale that is
  // reset here.
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
}

void BlastFairy::TakeColor(BallStyle color) {
  ownerClearType = color;
  if (skeleton) {
    skeleton->SetToSetupPose();
    // With a separate body sprite the colour comes from that instead. The cast turns a negative
    // number into a huge one, so a single comparison keeps out both ends.
    if (!bodySpriteRenderer && size_t(color) < std::size(SKINS)) skeleton->SetSkin(SKINS[size_t(color)]);
    skeleton->Play("Idle", true);
  }
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  if (bodySpriteRenderer)
    if (Res<::Sprite> body = config.GetPropellerBodySprite(int(color))) bodySpriteRenderer->sprite = body;
  if (!spriteRenderAnimation) return;
  spriteRenderAnimation->UpdateSprites(config.propellerNormalHeliSprites);
  spriteRenderAnimation->SetAnimationSpeed(WINGS_AT_REST);
}

void BlastFairy::DestroyColorBall() {
  // Only a ball that was set up with a path is taken off the colour count.
  if (pathController) LevelColors::I->CountBall(owner->fixedBallInfo.clearStyle, -1);
}

// ---- In flight

void BlastFairy::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  // A second call, say from another hit in the same moment, ends here.
  if (!std::exchange(isLive, false)) return;
  BaseBall::ActiveSpecialBall(origin, isHit);
  // Unlinked before the holder gathers its renderers again, so that the holder no longer has it as
  // its main object.
  owner->mainObject = nullptr;  // it goes its own way from here
  object->SetParent(nullptr);
  owner->ReGetRenderers();
  if (spriteRenderAnimation) {
    spriteRenderAnimation->UpdateSprites(RollixGlobalConfig::I->propellerFlyHeliSprites);
    spriteRenderAnimation->SetAnimationSpeed(WINGS_IN_FLIGHT);
  }
  // The routine runs on the session, and its handle lets OnPreWin stop it.
  action = RollixController::I->StartRoutine(CRActive(owner->isDestroyByBot));
}

Routine BlastFairy::CRActive(bool isBot) {
  SpecialAction acting = SpecialAction::Begin();
  AddSortingLayer(FlyLayer());
  hasActive = isMoving = true;
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("Match_elves");
  // Time to grow to double size, and as much again to shrink back. A clip of 0.6 seconds gives
  // 0.3, so both halves together last as long as the clip.
  float half = 0.25f;
  if (skeleton && skeleton->FindClip("spriteIn")) {
    float length = skeleton->LengthOf("spriteIn");
    skeleton->Play("spriteIn", true);
    Tweens::Rotate(object, 40, length).SetEase(eEase::OutQuad);
    half = length / 2;
  }
  Tweens::Scale(object, 2, half).SetLoops(2, eLoopType::Yoyo);
  co_await NextFrame();
  BallController* chosen = GetTarget();
  target = chosen;
  if (chosen) {
    // GetTarget passes over balls with destroyBy set, so no second fairy picks this one while the
    // first is on its way.
    chosen->destroyBy = owner;
    chosen->isTargeted = true;
    StartRoutine(CRMove(isBot));
    if (skeleton) skeleton->Play("spriteLoop", true);
    // CRMove clears the flag on arrival.
    co_await Until([this] { return !isMoving; });
    acting = {};
    if (skeleton) skeleton->Play("spriteFinish", true);
    Strike(isBot);
  }
  // Without a target it bursts where it is.
  Burst();
}

Routine BlastFairy::CRMove(bool isBot) {
  if (hasRotateWhenMove) object->SetAngle(AngleOf(Vec2(target.Place()) - Vec2(object->Position())));
  for (bool there = false; !there;) {
    co_await NextFrame();
    // The place is asked for anew in each frame, as the target may move on meanwhile. The angle
    // was set once, at the start.
    there = FlyTo(object, target.Place(), flySpeed);
  }
  Tweens::Kill(object);
  CoreGameSound::FromAfar(isBot)->PlayMatch(0);
  isMoving = false;
}

void BlastFairy::Strike(bool isBot) {
  // Forgets the target whatever comes next.
  BallController* ball = std::exchange(target, {}).Ball();
  if (!ball) return;  // something else was faster
  ball->isTargeted = false;
  // Path and index are read before DestroyBall, because Settle needs the place where the ball was.
  PathController* path = ball->PathController;
  int index = ball->IndexOnPath;
  // Its own holder may be another ball by now.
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

void BlastFairy::OnPreWin() {
  if (!isMoving) return;
  isMoving = false;
  // A flight cut short by the win neither strikes nor bursts; the fairy just goes back to the
  // pool.
  action.Stop();
  GamePoolManager::BallPool()->Despawn(object);
}

// ---- What it flies to

BallController* BlastFairy::GetTarget() const {
  // The wishes in order: a coin, something the level collects, a lone coloured ball, grass, sand
  // or diamonds, and at last any ball by chance. Within a wish the first match in the list wins.
  const RollixController* session = RollixController::I;
  std::vector<BallController*> balls = session->GetAllShowingBalls();
  std::erase_if(balls, [](const BallController* ball) { return ball->destroyBy || !ball->ball->fairyCanTarget; });
  auto first = [&balls](auto test) -> BallController* {
    auto found = std::find_if(balls.begin(), balls.end(),
                              [&](const BallController* ball) { return test(ball->fixedBallInfo.style); });
    return found == balls.end() ? nullptr : *found;
  };

  if (BallController* coin = first([](BallStyle style) { return style == BallStyle::Coin; })) return coin;
  if (session->targetType == TargetType::Collect) {
    auto isWanted = [session](BallStyle style) {
      // White clouds count towards the target for clouds.
      return session->IsCollectDictHasTarget(style == BallStyle::WhiteCloud ? BallStyle::Cloud : style, false);
    };
    if (BallController* wanted = first(isWanted)) return wanted;
  }
  // One that stands alone would need two more of its colour.
  constexpr float OUT = 0.5f;
  // In a chain of red, red, blue, green, green the blue ball is the one taken. The runs come from
  // the session and not from the filtered list, hence the second look at destroyBy.
  for (const std::vector<BallController*>& run : session->GetConnectBallsList(-100, true, true)) {
    if (run.size() != 1) continue;
    BallController* alone = run[0];
    if (!alone->destroyBy && alone->distance > OUT && alone->IsColorBall() && alone->ActiveInTree()) return alone;
  }
  if (BallController* grass = first([](BallStyle style) { return style == BallStyle::Grass; })) return grass;
  if (BallController* other = first([](BallStyle style) { return style == BallStyle::Sand || style == BallStyle::Diamonds; }))
    return other;
  // Must come before the pick, which takes the first entry after the shuffle.
  if (balls.empty()) return nullptr;
  CoreGameRandom::CShuffle(balls);
  return balls[0];
}
