// ObstacleBalls.cpp: how balls that stand in the way look, crack, open and break.
#include "level/balls/ObstacleBalls.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Gives each kind of obstacle its look when it gets its data, and changes that look when it is
// hit. Each SetData sets up a pooled ball afresh through its base class, and most set health from
// the style or to a fixed value. A hit then lowers health or rewrites the style in the owner's
// record, and shows the new state at once. Ghosts, pigs and shells also start a routine that gives
// them their health back after SECONDS_OF_WEAKNESS.
FIELDS_OF(BaseSkeBall, skeleton)
FIELDS_OF(BarrelBall)
FIELDS_OF(CloudBall)
FIELDS_OF(LavaBall, sprites1, sprites2)
FIELDS_OF(JarBall, jar1, jar2, render, Optional(destroyFx2))
FIELDS_OF(PigBall, Optional(ghostFly), animator)
FIELDS_OF(GhostBall, Optional(ghostFly), skeleton)
FIELDS_OF(ShellBall, Optional(effect1))
FIELDS_OF(OctopusBall, Optional(octopusInk), Optional(drop))
FIELDS_OF(SandBall)
FIELDS_OF(BubbleBall)
FIELDS_OF(GrassBall)

// So long a ghost is scared and a shell is open: only then they can be destroyed.
static constexpr float SECONDS_OF_WEAKNESS = 6;

// ---- BaseSkeBall

void BaseSkeBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // A shell may come from the pool with its closing routine still waiting. That would later change
  // the health and the clip of the new ball.
  StopAllRoutines();
  skeleton->SetToSetupPose();  // A pooled ball may have been in the middle of a clip.
}

// ---- BarrelBall

void BarrelBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  health = data.style == BallStyle::Barrel2 ? 2 : 1;
  // The sprites are listed by health, from 1 up: health 2 takes entry 1, health 1 takes entry 0.
  SetSprites(&RollixGlobalConfig::I->barrelBalls.at(size_t(health) - 1).sprites);
}

void BarrelBall::DestroyBall(BallStyle shootBallType, bool) {
  CoreGameSoundExt::PlaySound("Match_Wooden");
  if (destroyFx) SpawnFx(destroyFx);
  // Barrel2 needs two calls: the first turns the record into Barrel with health 1, the second
  // finds Barrel and makes the color ball.
  const bool isSecondLeft = owner->fixedBallInfo.style == BallStyle::Barrel2;
  if (!isSecondLeft) return BecomeColorBall(shootBallType);
  owner->fixedBallInfo.style = BallStyle::Barrel;
  health = 1;
  SetSprites(&RollixGlobalConfig::I->barrelBalls.at(0).sprites);
}

void BarrelBall::BecomeColorBall(BallStyle shootBallType) {
  BallController* holder = owner;
  FixedBallInfo data = holder->fixedBallInfo;
  // None is not a color, so no color is left out. Both styles get the same color, because the ball
  // now looks like what it matches with.
  data.style = data.clearStyle = LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  LevelColors::I->CountBall(data.style, 1);
  // Read before ChangeData, like the owner, so that Collect below still gets the side that
  // destroyed the barrel.
  const bool isBot = holder->isDestroyByBot;
  // This gives the barrel back to its pool: use only local values below.
  holder->ChangeData(data);
  Session()->Collect(BallStyle::Barrel, shootBallType, holder->object->Position(), isBot);
}

// ---- CloudBall

void CloudBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  health = data.style == BallStyle::Cloud ? 1 : 0;
  ShowSkin();
}

void CloudBall::ShowSkin() {
  skeleton->SetToSetupPose();
  skeleton->SetSkin(health > 0 ? "black" : "white");
}

void CloudBall::DestroyBall(BallStyle, bool) {
  CoreGameSoundExt::PlaySoundOne("Match_cloud");
  // The record changes together with health. If SetData ran again with this record, it would give
  // health 0 and the white skin, not a black cloud.
  owner->fixedBallInfo.style = BallStyle::WhiteCloud;
  health = 0;
  ShowSkin();
  if (destroyFx) SpawnFx(destroyFx);
}

// ---- LavaBall

void LavaBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  // Lava2 starts with 1 and the crust, any other style with 0 and the bare sprites.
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
  // The style in the record stays the same here, so only health and the sprite show that the jar
  // is cracked.
  health--;
  render->sprite = jar1;
  if (destroyFx2) SpawnFx(destroyFx2);
}

// ---- TimidBall

void TimidBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // Ends a CRCalmDown left from the ball's last use, which would otherwise calm the new ball at a
  // wrong time.
  StopAllRoutines();
  health = 1;
  ShowMood(eMood::Calm);
}

void TimidBall::DestroyBall(BallStyle, bool) {
  // Once scared, the ball ignores further calls, so they neither start a second timer nor make the
  // first one longer.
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

void GhostBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  // This has to come before the base call, which shows the calm mood and so starts a clip that a
  // later reset would disturb.
  skeleton->SetToSetupPose();  // A pooled ghost may have been in the middle of a clip.
  TimidBall::SetData(holder, path, data);
}

void GhostBall::ShowMood(eMood mood) {
  // SetData shows the calm mood too, so only the scared one has a sound.
  if (mood == eMood::Scared) CoreGameSoundExt::PlaySoundOne("GhostHit");
  skeleton->Play(mood == eMood::Scared ? "idle_hit" : "idle_normal", true);
}

void PigBall::ShowMood(eMood mood) { animator->Play(mood == eMood::Scared ? "Idle 2" : "Idle 1", true); }

// ---- ShellBall

void ShellBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  // The base call has just reset the pose, so the clip can start only after it.
  skeleton->Play("idle", true);
  health = 1;
}

void ShellBall::DestroyBall(BallStyle, bool) {
  // During the closing clip health is already 1 while CRClose still waits. Without this stop, its
  // last step would put the closed clip over a shell that has just opened again.
  StopAllRoutines();
  if (health != 1) return;
  health = 0;
  StartRoutine(CROpen());
  // Both routines start at the same hit. CROpen shows the open clip after 0.7 seconds, and CRClose
  // begins to close the shell after 6 seconds of level time.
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
  // Set before the clip, so the shell counts as closed as soon as it begins to close.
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
  // Both effects are optional; without one the ball is destroyed all the same.
  if (ink) SpawnFx(ink);
  BaseSkeBall::ActiveSpecialBall(origin, isHit);
}

// ---- BubbleBall

void BubbleBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseSkeBall::SetData(holder, path, data);
  skeleton->Play("1", true);
}
