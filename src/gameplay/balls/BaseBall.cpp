#include "gameplay/balls/BaseBall.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/render/Batch.h"
#include "engine/render/ParticleSystem.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BaseBall, isPower, colorBall, Optional(destroyFx), isDestroyOnHit, isRotate, isStayEulerZero, canMatch, isDestroyOnNearMatch,
          offsetAngle, layer, groupId, hasShadow, destroyShootBall, ignoreCheckPushBack, destroyOnPreWin, ignoreSnapBackGroup,
          thunderCanTarget, fairyCanTarget)
FIELDS_OF(BallRenderer, Optional(gloss))
FIELDS_OF(BaseAnimBall, ballRender)
FIELDS_OF(NormalBall)
FIELDS_OF(RandomBall)
FIELDS_OF(StoneBall)
FIELDS_OF(BaseBallDestroyFx)
FIELDS_OF(NormalBallDestroyFx, particleSystemsColor, breakSystemRenerers)

// ---- BaseBall

void BaseBall::SetData(BallController* holder, PathController* path, FixedBallInfo&) {
  owner = holder;
  pathController = path;
  health = 0;
}

void BaseBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  int score = ScoreEarnConfig::I->GetEnergyScore(owner->fixedBallInfo.style);
  if (score > 0)
    RollixController::I->AddScoreWithText(owner->isDestroyByBot, score, owner->object->Position(), ScoreTextType::number, ScoreTextType::number, 0);
}

void BaseBall::ShowDestroyFX() {
  if (destroyFx) SpawnFx(destroyFx);
}

void BaseBall::SpawnFx(const Ref<Object>& prefab) {
  Object* fx = GamePoolManager::SpawnFx(prefab.Get(), owner->object->Position());
  if (auto* burst = fx->Get<BaseBallDestroyFx>()) burst->SetData(this);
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
  if (SpriteCount()) ballRender->sprite = (*sprites)[0];
}

void BaseAnimBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  if (SpriteCount()) ballRender->sprite = (*sprites)[0];
}

void BaseAnimBall::UpdateRotate(float distance) {
  constexpr float TURN = 0.48f;  // way of one run through the frames, at a rotateScale of 1
  int count = SpriteCount();
  if (distance < 0 || count == 0) return;
  float frame;
  if (pathController) {
    float turns = pathController->rotateScale * distance / TURN;
    frame = (turns - std::floor(turns)) * float(count);
  } else {
    frame = std::fmod(distance, float(count));
  }
  ballRender->sprite = (*sprites)[std::min(size_t(frame), size_t(count) - 1)];
}

// ---- Colours

void NormalBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  if (!IsColor(data.clearStyle) || int(data.clearStyle) >= int(RollixGlobalConfig::I->spritesBalls.size())) {
    Log::Error("Not found " + Json::Write(data));
    BaseAnimBall::SetData(holder, path, data);
    return;
  }
  object->SetLocalAngle(0);
  SetSprites(&RollixGlobalConfig::I->GetBallSprites(int(data.clearStyle)));
  BaseAnimBall::SetData(holder, path, data);
}

void NormalBall::DestroyColorBall() {
  if (pathController) RollixController::I->CountBall(owner->fixedBallInfo.style, -1);
}

void RandomBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BallStyle color = path->randomNormalBallId;
  if (data.clearStyle != path->lastNormalBallRandomId || !IsColor(color)) {
    color = path->GetRandomColor(color);
    path->randomNormalBallId = color;
    path->lastNormalBallRandomId = data.clearStyle;
  }
  data.style = data.clearStyle = color;
  SetSprites(&RollixGlobalConfig::I->GetBallSprites(int(color)));
  BaseAnimBall::SetData(holder, path, data);
}

void RandomBall::DestroyColorBall() {
  if (pathController) RollixController::I->CountBall(owner->fixedBallInfo.style, -1);
}

// ---- Stone

void StoneBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  static const std::vector<Res<::Sprite>>* frames = nullptr;
  if (!frames && RollixGlobalConfig::I->barrelBalls.size() > 2) frames = &RollixGlobalConfig::I->barrelBalls[2].sprites;
  SetSprites(frames);
  BaseAnimBall::SetData(holder, path, data);
}

void StoneBall::ChangeToRunState() { CoreGameSoundExt::PlaySoundLoopOne("RockBallRolling"); }

// ---- Bursts

void NormalBallDestroyFx::SetData(BaseBall* ball) {
  object->SetAngle(float(Random::Engine().Range(0, 160)));
  BallStyle color = ball->owner->fixedBallInfo.clearStyle;
  const auto& configs = RollixGlobalConfig::I->ballBreakConfigs;
  if (!IsColor(color) || int(color) >= int(configs.size())) return;
  for (const Ref<ParticleSystem>& pieces : breakSystemRenerers)
    pieces->material = RollixGlobalConfig::I->GetBallBreakEffectMaterial(color);
  for (const Ref<ParticleSystem>& particles : particleSystemsColor) {
    particles->startColor = configs[size_t(color)].color;
    particles->Play(false);
  }
}
