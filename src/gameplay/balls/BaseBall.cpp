#include "gameplay/balls/BaseBall.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Clock.h"
#include "engine/render/Batch.h"
#include "gameplay/balls/BallEffects.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BaseBall, isPower, colorBall, Optional(destroyFx), isDestroyOnHit, isRotate, isStayEulerZero, canMatch,
          isDestroyOnNearMatch, offsetAngle, layer, groupId, hasShadow, destroyShootBall, ignoreCheckPushBack, destroyOnPreWin,
          ignoreSnapBackGroup, thunderCanTarget, fairyCanTarget)
FIELDS_OF(BallRenderer, Optional(gloss))
FIELDS_OF(BaseAnimBall, ballRender, Optional(frames), refSpeedRotate, dragonFrameStep)
FIELDS_OF(BaseSkeBall, skeleton)

// ---- BaseBall

void BaseBall::SetData(BallController* holder, PathController* path, FixedBallInfo&) {
  owner = holder;
  pathController = path;
  health = 0;
}

void BaseBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  int score = ScoreEarnConfig::I->GetEnergyScore(owner->fixedBallInfo.style);
  if (score > 0)
    RollixController::I->AddScoreWithText(owner->isDestroyByBot, score, owner->object->Position(), ScoreTextType::number,
                                          ScoreTextType::number, 0);
}

void BaseBall::ShowDestroyFX() {
  if (destroyFx) SpawnFx(destroyFx);
}

void BaseBall::SpawnFx(const Ref<Object>& prefab) {
  Object* fx = GamePoolManager::SpawnFx(prefab.Get(), object->Position());
  if (auto* burst = fx->Get<BaseBallDestroyFx>()) burst->SetData(this);
}

void BaseBall::AddSortingLayer(int numberAdd) {
  for (Renderer* renderer : object->GetAllInChildren<Renderer>(true)) renderer->sortingOrder += numberAdd;
}

void BallRenderer::Draw() {
  SpriteRenderer::Draw();
  if (!gloss || color.a <= 0) return;
  Affine place = object->World();
  float size = Vec2(place.a, place.b).Length();
  Batch::Draw(*gloss, {size, 0, 0, size, place.x, place.y}, color, material.Get());
}

// ---- BaseAnimBall

void BaseAnimBall::SetSprites(const std::vector<Res<::Sprite>>* frames) {
  sprites = frames;
  speedRotate = SpriteCount() * refSpeedRotate / 60;
  UpdateFirstSprite();
}

void BaseAnimBall::UpdateFirstSprite() { ShowFrame(0); }

void BaseAnimBall::ShowFrame(int frame) {
  if (int count = SpriteCount()) ballRender->sprite = (*sprites)[size_t(Clamp(frame, 0, count - 1))];
}

void BaseAnimBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  isDragonBall = hasShownDragon = false;
  if (!frames.empty()) SetSprites(&frames);
  UpdateFirstSprite();
}

void BaseAnimBall::UpdateRotate(float distance) {
  constexpr float TURN = 0.48f;  // way of one run through the frames, at a rotateScale of 1
  int count = SpriteCount();
  if (distance < 0 || count == 0 || isDragonBall) return;
  if (!pathController) return ShowFrame(int(std::fmod(distance, float(count))));
  float turns = pathController->rotateScale * distance / TURN;
  ShowFrame(int((turns - std::floor(turns)) * float(count)));
}

// ---- Dragon's scales

void BaseAnimBall::SetDragonBall(BallStyle style) {
  const auto& frames = RollixGlobalConfig::I->dragonSpriteBalls;
  if (!IsColor(style) || size_t(style) >= frames.size()) return;
  SetSprites(&frames[size_t(style)].sprites);
  object->SetLocalAngle(90);
  isDragonBall = true;
  speedRotate = 10;
  if (ActiveInTree()) OnEnable();
}

// Each one starts a little behind the one before it, so that a wave runs through the chain.
void BaseAnimBall::OnEnable() {
  if (!isDragonBall || !pathController) return;
  float now = CoreGameTime::time(), start = pathController->AnimBallStartTime;
  pathController->AnimBallStartTime += float(dragonFrameStep);
  if (pathController->LastAnimBallTime != 0)
    pathController->AnimBallStartTime += (now - pathController->LastAnimBallTime) * float(speedRotate);
  pathController->LastAnimBallTime = now;
  dragon.Stop();
  dragon = StartRoutine(CRDragon(start));
}

// Only the frontmost group moves.
Routine BaseAnimBall::CRDragon(float time) {
  while (isDragonBall && isRotate && SpriteCount() > 0) {
    time += CoreGameTime::deltaTime() * float(speedRotate);
    bool moves = pathController && owner->groupId == int(pathController->groups.size()) - 1;
    if (moves || !hasShownDragon) ShowFrame(int(std::fmod(time, float(SpriteCount()))));
    hasShownDragon = true;
    co_await NextFrame();
  }
}

// ---- BaseSkeBall

void BaseSkeBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  StopAllRoutines();
  skeleton->SetToSetupPose();  // it may have been in the middle of something
}

// ---- What flies

bool FlyTo(Object* what, Vec2 to, float speed) {
  constexpr float THERE = 0.1f;
  Vec2 at = what->Position(), way = to - at;
  float step = speed * CoreGameTime::deltaTime(), left = way.Length();
  at = left <= step ? to : at + way / left * step;
  what->SetPosition({at.x, at.y, what->Position().z});
  return (to - at).Length() < THERE;
}
