#include "gameplay/interface/LevelEffects.h"

#include "engine/animation/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(LevelEffects, Optional(insertFx), Optional(winFx), Optional(raysFx), Optional(swallowFx), rushStart, rushGain)
FIELDS_OF(BallTint, alpha)

namespace {
constexpr float BETWEEN_SWALLOWS = 0.09f;  // seconds between two puffs of the hole

// Gives way and springs back.
void Bump(BallController* ball, float scale, float seconds) {
  Tweens::Kill(ball->content);
  ball->content->SetLocalScale(scale);
  Tweens::Scale(ball->content, 1, seconds).SetEase(eEase::OutBack, 3);
}
}  // namespace

void LevelEffects::OnEnable() {
  BallController::OnInserted.Add(this, &LevelEffects::OnInserted);
  RollixController::OnPreWin.Add(this, &LevelEffects::OnPreWin);
  RollixController::OnLose.Add(this, &LevelEffects::OnLose);
  RollixController::OnClearLevel.Add(this, &LevelEffects::OnClearLevel);
}

void LevelEffects::OnDisable() {
  BallController::OnInserted.Remove(this, &LevelEffects::OnInserted);
  RollixController::OnPreWin.Remove(this, &LevelEffects::OnPreWin);
  RollixController::OnLose.Remove(this, &LevelEffects::OnLose);
  RollixController::OnClearLevel.Remove(this, &LevelEffects::OnClearLevel);
}

// ---- A ball enters the chain

void LevelEffects::OnInserted(BallController* ball) {
  Bump(ball, 0.8f, 0.25f);
  for (int side : {-1, 1})
    if (BallController* beside = ball->PathController->BallAt(ball->IndexOnPath + side);
        beside && ball->PathController->IsNear(beside, ball))
      Bump(beside, 0.88f, 0.3f);
  if (insertFx) GamePoolManager::SpawnFx(insertFx.Get(), ball->object->Position());
}

// ---- Won

void LevelEffects::OnPreWin() {
  const RollixController* session = RollixController::I;
  if (winFx) GamePoolManager::SpawnFx(winFx.Get(), {});
  if (!session->BaseGun) return;
  session->BaseGun->PlayWinAnimation();
  if (raysFx) GamePoolManager::SpawnFx(raysFx.Get(), session->BaseGun->object->Position());
}

// ---- Lost: the rest of the chain runs into the hole

void LevelEffects::OnLose() {
  rushSpeed = rushStart;
  for (const Ref<PathController>& path : RollixController::I->curveControllers)
    if (path->isDragonNear) lost.push_back(path);
}

void LevelEffects::Update() {
  if (lost.empty()) return;
  float time = CoreGameTime::deltaTime();
  rushSpeed += rushGain * time;
  sinceSwallow += time;
  for (const Ref<PathController>& path : lost) Rush(path, rushSpeed * time);
}

void LevelEffects::Rush(PathController* path, float step) {
  if (path->ballList.empty()) return;
  bool swallows = path->ballList.front()->distance + step >= path->totalLength;
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= 0) break;
    // The path itself takes away those that have arrived.
    ball->distance = ball->targetDistance = std::min(ball->distance + step, path->totalLength);
    Vec3 place = path->CalcPositionByDistance(ball->distance);
    ball->object->SetLocalPosition({place.x, place.y, ball->object->LocalPosition().z});
  }
  if (!swallows) return;
  if (path->dragonHead) path->dragonHead->SetActive(false);
  if (sinceSwallow < BETWEEN_SWALLOWS) return;
  sinceSwallow = 0;
  CoreGameSoundExt::PlaySoundOne("OverTake2");
  if (swallowFx) GamePoolManager::SpawnFx(swallowFx.Get(), path->endGate->HolePosition());
}

// ---- BallTint

void BallTint::OnEnable() {
  const BaseBall* ball = object->GetInParents<BaseBall>();
  if (!ball || !ball->owner || !IsColor(ball->owner->fixedBallInfo.clearStyle)) return;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  auto color = size_t(ball->owner->fixedBallInfo.clearStyle);
  if (color >= configs.size()) return;
  for (ParticleSystem* particles : object->GetAll<ParticleSystem>()) particles->startColor = configs[color].color.WithAlpha(alpha);
}
