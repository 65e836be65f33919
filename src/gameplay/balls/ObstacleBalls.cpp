// ObstacleBalls.cpp: how balls that stand in the way look, crack, open and break.
#include "gameplay/balls/ObstacleBalls.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

// Prepares obstacle balls for each new holder and carries them from their first hit to their last.
// SetData sets health, pictures and clips, and clears the routines, tweens and poses that a pooled
// ball may still carry. DestroyBall moves a ball one stage on: barrels, clouds, lava and crystals
// write the new stage into the holder's record, while jars, ghosts, pigs and shells keep it in the
// object alone. Stones and coins also share static values, so one of them affects the next.
FIELDS_OF(BaseSkeBall, skeleton)
FIELDS_OF(CrystalBall, left, right, bottomLeft, bottomRight)
FIELDS_OF(BarrelBall)
FIELDS_OF(CloudBall)
FIELDS_OF(LavaBall, sprites1, sprites2)
FIELDS_OF(JarBall, jar1, jar2, render, Optional(destroyFx2))
FIELDS_OF(PigBall, Optional(ghostFly), animator)
FIELDS_OF(GhostBall, Optional(ghostFly), skeleton)
FIELDS_OF(ShellBall, Optional(effect1))
FIELDS_OF(OctopusBall, Optional(octopusInk), Optional(drop))
FIELDS_OF(HoneycombBall, Optional(hitFx), Optional(bee), renderer)
FIELDS_OF(StoneBall, collider2D)
FIELDS_OF(CoinBall, ballRender, speedRotate, timeStep, rotateScale, sprites)
FIELDS_OF(SandBall)
FIELDS_OF(BubbleBall)
FIELDS_OF(GrassBall)

// So long a ghost is scared and a shell is open: only then they can be destroyed.
static constexpr float SECONDS_OF_WEAKNESS = 6;

// ---- BaseSkeBall

void BaseSkeBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  StopAllRoutines();
  skeleton->SetToSetupPose();  // A pooled ball may have been in the middle of a clip.
}

// ---- CrystalBall

int& CrystalBall::ColorOf(eSide side) { return owner->fixedBallInfo.extraParams[size_t(side)]; }

// An empty record gets two random colors, and a short one is filled up with BROKEN: {3} becomes
// {3, -1}. ShowSide reads the colors back through owner->fixedBallInfo, so `data` has to be the
// holder's own record, with both entries there before the two calls.
void CrystalBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  health = 2;
  if (data.extraParams.empty()) {
    const int atHead = int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None));
    const int atRear = int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None));
    data.extraParams = {atHead, atRear};
  }
  if (data.extraParams.size() < 2) data.extraParams.resize(2, BROKEN);
  ShowSide(Head);
  ShowSide(Rear);
}

// Chooses both pictures, although the broken one stays hidden: BreakSide only switches it on, and
// by then the color that selects it is overwritten. A color outside the list, BROKEN included,
// gives no picture.
void CrystalBall::ShowSide(eSide side) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const int color = ColorOf(side);
  auto pictureOf = [color](const std::vector<Res<::Sprite>>& sprites) {
    return color >= 0 && size_t(color) < sprites.size() ? sprites[size_t(color)] : nullptr;
  };
  SpriteRenderer* whole = side == Head ? left : right;
  SpriteRenderer* broken = side == Head ? bottomLeft : bottomRight;
  whole->sprite = pictureOf(side == Head ? config.crytalLeft : config.crytalRight);
  broken->sprite = pictureOf(side == Head ? config.crytalBottomLeft : config.crytalBottomRight);
  broken->SetActive(false);
}

// `color` refers to the record itself, so the level's count has to go down before BROKEN is
// written. A side that is already broken returns at once and isn't counted down twice.
void CrystalBall::BreakSide(eSide side) {
  int& color = ColorOf(side);
  if (color < 0) return;
  CoreGameSoundExt::PlaySoundOne("CrystalBreak");
  LevelColors::I->CountBall(BallStyle(color), -1);
  color = BROKEN;
  SpriteRenderer* whole = side == Head ? left : right;
  SpriteRenderer* broken = side == Head ? bottomLeft : bottomRight;
  whole->sprite = nullptr;
  broken->SetActive(true);
}

// With sides {2, 5}, style 2 breaks the head side, and 5 or anything else the rear. A broken head
// never matches. Health becomes 0 whichever side was chosen.
void CrystalBall::RemoveColor2(int clearStyle) {
  const int colorAtHead = ColorOf(Head);
  const bool isMatchAtHead = colorAtHead >= 0 && colorAtHead == clearStyle;
  BreakSide(isMatchAtHead ? Head : Rear);
  health = 0;
}

void CrystalBall::DestroyBall(BallStyle shootBallType, bool) {
  RemoveColor2(int(shootBallType));
  if (destroyFx) SpawnFx(destroyFx);
}

// The ball goes for good, so the level no longer counts the colors of its remaining sides.
void CrystalBall::DestroyColorBall() {
  BreakSide(Head);
  BreakSide(Rear);
}

// ---- BarrelBall

void BarrelBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  // Health also selects the pictures: Barrel2 has 2 and takes entry 1, a plain barrel has 1 and
  // takes entry 0.
  health = data.style == BallStyle::Barrel2 ? 2 : 1;
  SetSprites(&RollixGlobalConfig::I->barrelBalls.at(size_t(health) - 1).sprites);
}

// The style in the record decides, not health. Barrel2 is rewritten to Barrel, so a later SetData
// gives it health 1; a plain Barrel gives way to a color ball.
void BarrelBall::DestroyBall(BallStyle shootBallType, bool) {
  CoreGameSoundExt::PlaySound("Match_Wooden");
  if (destroyFx) SpawnFx(destroyFx);
  const bool isSecondLeft = owner->fixedBallInfo.style == BallStyle::Barrel2;
  if (!isSecondLeft) return BecomeColorBall(shootBallType);
  owner->fixedBallInfo.style = BallStyle::Barrel;
  health = 1;
  SetSprites(&RollixGlobalConfig::I->barrelBalls.at(0).sprites);
}

// Style and clearStyle get the same random color, and the level counts one more ball of it.
// Collect is told of a Barrel, not of the new color.
void BarrelBall::BecomeColorBall(BallStyle shootBallType) {
  BallController* holder = owner;
  FixedBallInfo data = holder->fixedBallInfo;
  data.style = data.clearStyle = LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  LevelColors::I->CountBall(data.style, 1);
  const bool isBot = holder->isDestroyByBot;
  // This gives the barrel back to its pool: use only local values below.
  holder->ChangeData(data);
  Session()->Collect(BallStyle::Barrel, shootBallType, holder->object->Position(), isBot);
}

// ---- CloudBall

void CloudBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  // At health 0 the next hit destroys the ball. SetData looks only at the style, which is why
  // DestroyBall changes the record too: a cloud once hit stays white.
  health = data.style == BallStyle::Cloud ? 1 : 0;
  ShowSkin();
}

void CloudBall::ShowSkin() {
  skeleton->SetToSetupPose();
  skeleton->SetSkin(health > 0 ? "black" : "white");
}

void CloudBall::DestroyBall(BallStyle, bool) {
  CoreGameSoundExt::PlaySoundOne("Match_cloud");
  owner->fixedBallInfo.style = BallStyle::WhiteCloud;
  health = 0;
  ShowSkin();
  if (destroyFx) SpawnFx(destroyFx);
}

// ---- LavaBall

void LavaBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  health = data.style == BallStyle::Lava2 ? 1 : 0;
  SetSprites(health > 0 ? &sprites2 : &sprites1);
}

void LavaBall::DestroyBall(BallStyle, bool) {
  owner->fixedBallInfo.style = BallStyle::Lava;
  health = 0;
  SetSprites(&sprites1);
  if (destroyFx) SpawnFx(destroyFx);
}

// ---- JarBall

void JarBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  health = 1;
  render->sprite = jar2;
}

// Health goes from 1 to 0, but the record stays as it was, so a new SetData shows a whole jar
// again.
void JarBall::DestroyBall(BallStyle, bool) {
  CoreGameSoundExt::PlaySoundOne("Match_ClayPot02");
  health--;
  render->sprite = jar1;
  if (destroyFx2) SpawnFx(destroyFx2);
}

// ---- TimidBall

void TimidBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  StopAllRoutines();
  health = 1;
  ShowMood(eMood::Calm);
}

// Only a calm ball reacts. So one CRCalmDown runs at a time, and a further call neither restarts
// nor prolongs the 6 seconds.
void TimidBall::DestroyBall(BallStyle, bool) {
  if (health != 1) return;
  health = 0;
  ShowMood(eMood::Scared);
  StartRoutine(CRCalmDown());
  ShowDestroyFX();
}

Routine TimidBall::CRCalmDown() {
  co_await LevelSeconds(SECONDS_OF_WEAKNESS);
  health = 1;
  ShowMood(eMood::Calm);
}

void TimidBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  if (ghostFly) SpawnFx(ghostFly);
}

// The pose is reset before the base call, because that call starts the calm clip through ShowMood,
// and a later reset would disturb it.
void GhostBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  skeleton->SetToSetupPose();  // A pooled ghost may have been in the middle of a clip.
  TimidBall::SetData(holder, path, data);
}

void GhostBall::ShowMood(eMood mood) {
  if (mood == eMood::Scared) CoreGameSoundExt::PlaySoundOne("GhostHit");
  skeleton->Play(mood == eMood::Scared ? "idle_hit" : "idle_normal", true);
}

void PigBall::ShowMood(eMood mood) { animator->Play(mood == eMood::Scared ? "Idle 2" : "Idle 1", true); }

// ---- ShellBall

void ShellBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("idle", true);
  health = 1;
}

// Two routines start together. The shell opens at 0 seconds and rests open at 0.7; at 6 it has
// health 1 again and begins to close, and at 6.7 it rests closed. A hit in those last 0.7 seconds
// finds health 1 already, so the old CRClose has to be stopped, or its final idle clip would cut
// into the new opening.
void ShellBall::DestroyBall(BallStyle, bool) {
  StopAllRoutines();
  if (health != 1) return;
  health = 0;
  StartRoutine(CROpen());
  StartRoutine(CRClose());
}

static constexpr float SECONDS_OF_SHELL_CLIP = 0.7f;  // It takes so long to open, and to close.

Routine ShellBall::CROpen() {
  if (effect1) SpawnFx(effect1);
  skeleton->Play("animation");
  co_await Seconds(SECONDS_OF_SHELL_CLIP);
  skeleton->Play("idle2", true);
}

Routine ShellBall::CRClose() {
  co_await LevelSeconds(SECONDS_OF_WEAKNESS);
  health = 1;
  skeleton->Play("back");
  co_await Seconds(SECONDS_OF_SHELL_CLIP);
  skeleton->Play("idle", true);
}

// ---- OctopusBall

void OctopusBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("idle", true);
}

void OctopusBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  const Ref<Object>& ink = isHit ? octopusInk : drop;
  if (ink) SpawnFx(ink);
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
}

// ---- HoneycombBall

void HoneycombBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // An earlier Drop may have left the ball faded and its routine running. A fade still under way
  // would also despawn the reused ball at its end, so it is killed before the color is restored.
  StopAllRoutines();
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
}

// isHit alone doesn't send the bee, since bombs, rockets and boomerangs are ruled out by their
// style. For them, and whenever isHit is false, a falling copy is spawned instead.
void HoneycombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  const BallStyle cause = origin.style;
  const bool isCausedByPower = cause == BallStyle::GainBomb || cause == BallStyle::GainRocket || cause == BallStyle::Bomb ||
                               cause == BallStyle::Bommerang;
  if (isHit && !isCausedByPower) {
    CoreGameSoundExt::PlaySound("HoneycombHit");
    if (hitFx) SpawnFx(hitFx);
    SendBee();
    return;
  }
  CoreGameSoundExt::PlaySoundOne("Match_honeycomb");
  // This object goes back to its pool now, so another honeycomb falls in its place.
  Object* original = RollixGlobalConfig::I->rollixObject.boneycombBall;
  Object* falling = GamePoolManager::BallPool()->Spawn(original, object->Position(), object->Angle());
  falling->Get<HoneycombBall>()->Drop();
}

// The flight uses only local values, because this honeycomb goes back to its pool while the bee is
// under way.
void HoneycombBall::SendBee() {
  constexpr float SECONDS_OF_FLIGHT = 0.5f;
  Ref<BaseGun> gun = Session()->BaseGun;
  if (!bee || !gun) return;
  Object* flying = GamePoolManager::SpawnFx(bee, object->Position());
  const Vec3 start = flying->Position();
  const bool isGunOnLeft = gun->object->Position().x < start.x;
  flying->SetLocalScale({isGunOnLeft ? -1.0f : 1.0f, 1, 1});
  // The gun may move meanwhile, so the bee follows it. The tween belongs to the session's object, and so it ends with the
  // level.
  auto fly = [gun, start, bee = Ref<Object>(flying)](float part) {
    // Halfway through, the bee is midway between its fixed start and wherever the gun is now, so
    // it arrives even at a moving gun.
    if (gun && bee) bee->SetPosition(Lerp(start, gun->object->Position(), part));
  };
  Tweens::Value(Session(), 0.0f, 1.0f, SECONDS_OF_FLIGHT, fly)
      .SetEase(eEase::Linear)
      .SetTarget(Session()->object)
      .OnComplete(Do(Session(), [gun, bee = Ref<Object>(flying)] {
    if (gun && gun->ActiveInTree()) gun->Shock();
    GamePoolManager::FxPool()->Despawn(bee);
  }));
}

// Called on a copy straight from the pool, without SetData, so it ends an old fade and restores
// the color itself. The new fade starts at 0.5 seconds, and at 0.8 the copy goes back.
void HoneycombBall::Drop() {
  constexpr int ABOVE_THE_CHAIN = 100;
  constexpr float SECONDS_UNTIL_FADING = 0.5f, SECONDS_OF_FADING = 0.3f;
  for (Renderer* each : object->GetAllInChildren<Renderer>(true)) each->sortingOrder = ABOVE_THE_CHAIN;
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
  StartRoutine(CRDrop());
  Tweens::Fade(renderer, 0, SECONDS_OF_FADING).SetDelay(SECONDS_UNTIL_FADING).OnComplete(Do(this, [this] {
    GamePoolManager::BallPool()->Despawn(object);
  }));
}

// The upward speed of 2 is used up after about 0.2 seconds, then the copy falls. A sideways speed
// of 0.5 turns it 90 degrees a second. The loop has no exit and must be stopped from outside.
Routine HoneycombBall::CRDrop() {
  constexpr float GRAVITY = -9.81f, START_SPEED_UP = 2;
  constexpr float DEGREES_PER_UNIT = 180;  // It turns the faster the more it flies to a side.
  Vec3 speed = {Random::Engine().Range(-1.0f, 1.0f), START_SPEED_UP, 0};
  while (true) {
    co_await NextFrame();
    const float seconds = CoreGameTime::deltaTime();
    speed.y += GRAVITY * seconds;
    object->SetPosition(object->Position() + speed * seconds);
    object->SetAngle(object->Angle() - speed.x * DEGREES_PER_UNIT * seconds);
  }
}

// ---- StoneBall

void StoneBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  collider2D->SetEnabled(false);
  Tweens::Kill(object);
  object->SetLocalScale(1.0f);
}

void StoneBall::ChangeToRunState() {
  collider2D->SetEnabled(true);
  PlaySound();
}

// isSounding counts each stone once, however often this is called. With two stones the count goes
// 1, 2, 1, 0: the loop starts at the first step and stops at the last.
void StoneBall::PlaySound() {
  if (isSounding) return;
  isSounding = true;
  soundingStones++;
  if (soundingStones == 1) CoreGameSoundExt::PlaySoundLoopOne("RockBallRolling");
}

// OnDisable calls this for stones that never rolled, too; the flag keeps them from lowering the
// shared count. The sound object may be gone already when a stone is disabled.
void StoneBall::StopSound() {
  if (!isSounding) return;
  isSounding = false;
  soundingStones--;
  if (soundingStones == 0 && CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("RockBallRolling");
}

void StoneBall::PlayEnterHoleSound() { CoreGameSoundExt::PlaySoundOne("OverTake2"); }
void StoneBall::OnDisable() { StopSound(); }

// When several stones go at once, only the first one shows its effect.
void StoneBall::ShowDestroyFX() {
  constexpr float SECONDS_BETWEEN = 0.25f;
  const float now = CoreGameTime::time();
  if (now - lastFxTime < SECONDS_BETWEEN) return;
  // Moves only when an effect is shown: of stones that go at 0, 0.2 and 0.3 seconds, the first and
  // the third show it.
  lastFxTime = now;
  BaseAnimBall::ShowDestroyFX();
}

void StoneBall::OnTriggerEnter(Collider* other) {
  if (auto* head = other->GetInParents<DragonHead>()) head->Play("DragonHead_Stone");
}

// ---- CoinBall

void CoinBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  isRotate = true;
}

// Each coin takes the start frame that the one before has left, and moves it on. With a timeStep
// of 1, the first two coins, enabled at the same moment, begin at frames 0 and 1. A lastCoinTime
// of 0 marks the first coin, which has no predecessor to measure from.
void CoinBall::OnEnable() {
  const float now = CoreGameTime::time();
  const bool isFirstCoin = lastCoinTime == 0;
  time = startTime;
  startTime += timeStep;
  if (!isFirstCoin) startTime += now - lastCoinTime;
  lastCoinTime = now;
}

void CoinBall::Update() {
  if (!isRotate) return;
  time += CoreGameTime::deltaTime() * float(speedRotate);
  SetFrame(int(pathController ? rotateScale * time : time));
}

// Wraps the frame into the list: with 8 pictures, 14 shows index 6 and -1 shows index 7. An empty
// list returns early, as a remainder by 0 is undefined.
void CoinBall::SetFrame(int frame) {
  const int count = int(sprites.size());
  if (count == 0) return;
  const int index = ((frame % count) + count) % count;  // also for negative frames
  ballRender->sprite = sprites[size_t(index)];
}

// ---- BubbleBall

void BubbleBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("1", true);
}
