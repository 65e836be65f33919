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

FIELDS_OF(CrystalBall, left, right, bottomLeft, bottomRight)
FIELDS_OF(BarrelBall)
FIELDS_OF(CloudBall)
FIELDS_OF(LavaBall, sprites1, sprites2)
FIELDS_OF(JarBall, jar1, jar2, render, Optional(destroyFx2))
FIELDS_OF(PigBall, Optional(ghostFly), animator)
FIELDS_OF(GhostBall, Optional(ghostFly))
FIELDS_OF(ShellBall, Optional(effect1))
FIELDS_OF(OctopusBall, Optional(octopusInk), Optional(drop))
FIELDS_OF(HoneycombBall, Optional(hitFx), Optional(bee), renderer)
FIELDS_OF(StoneBall, collider2D)
FIELDS_OF(CoinBall, ballRender, speedRotate, timeStep, rotateScale, sprites)
FIELDS_OF(SandBall)
FIELDS_OF(BubbleBall)
FIELDS_OF(GrassBall)

namespace {
constexpr float OPEN = 6;  // seconds that a ghost or a shell can be destroyed in
}  // namespace

// ---- CrystalBall

std::vector<int>& CrystalBall::Sides() { return owner->fixedBallInfo.extraParams; }

void CrystalBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  health = 2;
  if (data.extraParams.empty()) {
    int head = int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None));
    data.extraParams = {head, int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None)), 0, 0};
  }
  data.extraParams.resize(std::max(data.extraParams.size(), size_t(2)), -1);
  for (int side : {0, 1}) ShowSide(side);
}

void CrystalBall::ShowSide(int side) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  auto of = [color = Sides()[size_t(side)]](const std::vector<Res<::Sprite>>& sprites) {
    return color >= 0 && size_t(color) < sprites.size() ? sprites[size_t(color)] : nullptr;
  };
  (side == 0 ? left : right)->sprite = of(side == 0 ? config.crytalLeft : config.crytalRight);
  SpriteRenderer* broken = side == 0 ? bottomLeft : bottomRight;
  broken->sprite = of(side == 0 ? config.crytalBottomLeft : config.crytalBottomRight);
  broken->SetActive(false);
}

void CrystalBall::BreakSide(int side) {
  int& color = Sides()[size_t(side)];
  if (color < 0) return;
  CoreGameSoundExt::PlaySoundOne("CrystalBreak");
  LevelColors::I->CountBall(BallStyle(color), -1);
  color = -1;
  (side == 0 ? left : right)->sprite = nullptr;
  (side == 0 ? bottomLeft : bottomRight)->SetActive(true);
}

void CrystalBall::RemoveColor2(int clearStyle) {
  bool atHead = Sides()[0] >= 0 && Sides()[0] == clearStyle;
  BreakSide(atHead ? 0 : 1);
  health = 0;
}

void CrystalBall::DestroyBall(BallStyle shootBallType, bool) {
  RemoveColor2(int(shootBallType));
  if (destroyFx) SpawnFx(destroyFx);
}

// Whatever is left of it goes, also when it is lost by force or in the hole.
void CrystalBall::DestroyColorBall() {
  for (int side : {0, 1}) BreakSide(side);
}

// ---- BarrelBall

void BarrelBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  health = data.style == BallStyle::Barrel2 ? 2 : 1;
  SetSprites(&RollixGlobalConfig::I->barrelBalls.at(size_t(health) - 1).sprites);
}

void BarrelBall::DestroyBall(BallStyle shootBallType, bool) {
  CoreGameSoundExt::PlaySound("Match_Wooden");
  BallController* holder = owner;
  if (destroyFx) SpawnFx(destroyFx);
  if (holder->fixedBallInfo.style == BallStyle::Barrel2) {
    holder->fixedBallInfo.style = BallStyle::Barrel;
    health = 1;
    SetSprites(&RollixGlobalConfig::I->barrelBalls.at(0).sprites);
    return;
  }
  // From here on it is a plain ball of the holder, and this object lies in the pool.
  FixedBallInfo data = holder->fixedBallInfo;
  data.style = data.clearStyle = LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  LevelColors::I->CountBall(data.style, 1);
  bool isBot = holder->isDestroyByBot;
  holder->SetData(holder->PathController, data, true);
  Session()->Collect(BallStyle::Barrel, shootBallType, holder->object->Position(), isBot);
}

// ---- CloudBall

void CloudBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  health = data.style == BallStyle::Cloud ? 1 : 0;
  Dress();
}

void CloudBall::Dress() {
  skeleton->SetToSetupPose();
  skeleton->SetSkin(health > 0 ? "black" : "white");
}

void CloudBall::DestroyBall(BallStyle, bool) {
  CoreGameSoundExt::PlaySoundOne("Match_cloud");
  owner->fixedBallInfo.style = BallStyle::WhiteCloud;
  health = 0;
  Dress();
  if (destroyFx) SpawnFx(destroyFx);
}

void CloudBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("Match_cloud");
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

void JarBall::DestroyBall(BallStyle, bool) {
  CoreGameSoundExt::PlaySoundOne("Match_ClayPot02");
  health--;
  render->sprite = jar1;
  if (destroyFx2) SpawnFx(destroyFx2);
}

void JarBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("Match_ClayPot02");
}

// ---- PigBall

void PigBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  StopAllRoutines();
  animator->Play("Idle 1", true);
  health = 1;
}

void PigBall::DestroyBall(BallStyle, bool) {
  if (health != 1) return;
  health = 0;
  animator->Play("Idle 2", true);
  StartRoutine(CRCalmDown());
  ShowDestroyFX();
}

Routine PigBall::CRCalmDown() {
  co_await LevelSeconds(OPEN);
  health = 1;
  animator->Play("Idle 1", true);
}

void PigBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  if (ghostFly) SpawnFx(ghostFly);
}

// ---- GhostBall

void GhostBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("idle_normal", true);
  health = 1;
}

void GhostBall::DestroyBall(BallStyle, bool) {
  if (health != 1) return;
  CoreGameSoundExt::PlaySoundOne("GhostHit");
  health = 0;
  skeleton->Play("idle_hit", true);
  StartRoutine(CRCalmDown());
  ShowDestroyFX();
}

Routine GhostBall::CRCalmDown() {
  co_await LevelSeconds(OPEN);
  health = 1;
  skeleton->Play("idle_normal", true);
}

void GhostBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("GhostKill");
  if (ghostFly) SpawnFx(ghostFly);
}

// ---- ShellBall

void ShellBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("idle", true);
  health = 1;
}

void ShellBall::DestroyBall(BallStyle, bool) {
  StopAllRoutines();
  if (health != 1) return;
  health = 0;
  StartRoutine(CROpen());
  StartRoutine(CRClose());
}

Routine ShellBall::CROpen() {
  if (effect1) SpawnFx(effect1);
  skeleton->Play("animation");
  co_await Seconds(0.7f);
  skeleton->Play("idle2", true);
}

Routine ShellBall::CRClose() {
  co_await LevelSeconds(OPEN);
  health = 1;
  skeleton->Play("back");
  co_await Seconds(0.7f);
  skeleton->Play("idle", true);
}

// ---- OctopusBall

void OctopusBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("idle", true);
}

void OctopusBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  if (const Ref<Object>& fx = isHit ? octopusInk : drop) SpawnFx(fx);
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
}

// ---- HoneycombBall

void HoneycombBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  StopAllRoutines();
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
}

void HoneycombBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  BallStyle by = origin.style;
  bool power = by == BallStyle::GainBomb || by == BallStyle::GainRocket || by == BallStyle::Bomb || by == BallStyle::Bommerang;
  if (isHit && !power) {
    CoreGameSoundExt::PlaySound("HoneycombHit");
    if (hitFx) SpawnFx(hitFx);
    SendBee();
    return;
  }
  CoreGameSoundExt::PlaySoundOne("Match_honeycomb");
  Object* original = RollixGlobalConfig::I->rollixObject.boneycombBall;
  Object* fallen = GamePoolManager::BallPool()->Spawn(original, object->Position(), object->Angle());
  fallen->Get<HoneycombBall>()->Drop();
}

void HoneycombBall::SendBee() {
  Ref<BaseGun> gun = Session()->BaseGun;
  if (!bee || !gun) return;
  Object* flying = GamePoolManager::SpawnFx(bee, object->Position());
  Vec3 from = flying->Position();
  flying->SetLocalScale({gun->object->Position().x < from.x ? -1.0f : 1.0f, 1, 1});
  // To where the gun is by then. Ends with the level, like all that belongs to the session.
  auto fly = [gun, from, bee = Ref<Object>(flying)](float part) {
    if (gun && bee) bee->SetPosition(Lerp(from, gun->object->Position(), part));
  };
  Tweens::Value(Session(), 0.0f, 1.0f, 0.5f, fly)
      .SetEase(eEase::Linear)
      .SetTarget(Session()->object)
      .OnComplete(Do(Session(), [gun, bee = Ref<Object>(flying)] {
    if (gun && gun->ActiveInTree()) gun->Shock();
    GamePoolManager::FxPool()->Despawn(bee);
  }));
}

void HoneycombBall::Drop() {
  for (Renderer* each : object->GetAllInChildren<Renderer>(true)) each->sortingOrder = 100;
  Tweens::Kill(renderer.Get());
  renderer->color = Color();
  StartRoutine(CRDrop());
  Tweens::Fade(renderer, 0, 0.3f).SetDelay(0.5f).OnComplete(Do(this, [this] { GamePoolManager::BallPool()->Despawn(object); }));
}

// Nothing else in a level falls, so it does that by itself.
Routine HoneycombBall::CRDrop() {
  constexpr float GRAVITY = -9.81f;
  Vec3 speed = {Random::Engine().Range(-1.0f, 1.0f), 2, 0};
  while (true) {
    co_await NextFrame();
    float time = CoreGameTime::deltaTime();
    speed.y += GRAVITY * time;
    object->SetPosition(object->Position() + speed * time);
    object->SetAngle(object->Angle() - speed.x * 180 * time);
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

void StoneBall::PlaySound() {
  if (std::exchange(sounds, true)) return;
  if (rolling++ == 0) CoreGameSoundExt::PlaySoundLoopOne("RockBallRolling");
}

void StoneBall::StopSound() {
  if (!std::exchange(sounds, false)) return;
  if (--rolling == 0 && CoreGameSound::IsInstanceValid()) CoreGameSoundExt::Stop("RockBallRolling");
}

void StoneBall::PlayEnterHoleSound() { CoreGameSoundExt::PlaySoundOne("OverTake2"); }
void StoneBall::OnDisable() { StopSound(); }

// A row of them that goes at once shows one burst.
void StoneBall::ShowDestroyFX() {
  constexpr float BETWEEN = 0.25f;
  float now = CoreGameTime::time();
  if (now - lastFxTime < BETWEEN) return;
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

void CoinBall::OnEnable() {
  float now = CoreGameTime::time();
  time = startTime;
  startTime += timeStep;
  if (lastCoinTime != 0) startTime += now - lastCoinTime;
  lastCoinTime = now;
}

void CoinBall::Update() {
  if (!isRotate) return;
  time += CoreGameTime::deltaTime() * float(speedRotate);
  SetFrame(int(pathController ? rotateScale * time : time));
}

void CoinBall::SetFrame(int frame) {
  int count = int(sprites.size());
  if (count > 0) ballRender->sprite = sprites[size_t(((frame % count) + count) % count)];
}

void CoinBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("PickCoin");
}

// ---- Those that only go

void SandBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseAnimBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("Match_sandball");
}

void BubbleBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("1", true);
}
void BubbleBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("Match_bubble");
}

void GrassBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  CoreGameSoundExt::PlaySoundOne("Match_Grass");
}
