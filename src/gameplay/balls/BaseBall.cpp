// BaseBall.cpp: what all balls share, and how they roll.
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

// Holds what the kinds of balls share: their tie to holder and path, points, effects, and the
// choice of the frame to draw. SetData comes first, since it sets the owner and path that the
// other methods use. An ordinary rolling ball gets its frame from its distance through
// UpdateRotate. A dragon's scale gets it from game time in a routine, and takes its starting frame
// from a count that the scales of a path share.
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

// The player gets points for some kinds.
void BaseBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  const int score = ScoreEarnConfig::I->GetEnergyScore(owner->fixedBallInfo.style);
  if (score <= 0) return;
  RollixController::I->AddScoreWithText(owner->isDestroyByBot, score, owner->object->Position(), ScoreTextType::number,
                                        ScoreTextType::number, 0);
}

void BaseBall::LeaveChain() {
  PathController* path = owner->PathController;
  if (!path) return;
  // Read before the removal, because CloseUp needs the place where the ball was.
  const int index = owner->IndexOnPath;
  path->RemoveBall(owner);
  path->CloseUp(owner->isDestroyByBot, index);
}

void BaseBall::SetFrontFrame() {
  constexpr float FRONT_FRAME = 113;
  UpdateRotate(FRONT_FRAME);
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
  const Affine place = object->World();
  // The length of the first axis is the scale without the turn: at a scale of 0.5 and a quarter
  // turn, (0, 0.5) still gives 0.5. This takes the scale to be the same in both directions.
  const float size = Vec2(place.a, place.b).Length();
  const Affine upright = {size, 0, 0, size, place.x, place.y};
  Batch::Draw(*gloss, upright, color, material.Get());
}

// ---- BaseAnimBall

void BaseAnimBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // A pooled ball may have been a scale before, so SetDragonBall has to come after SetData.
  isDragonBall = hasShownDragon = false;
  if (!frames.empty()) SetSprites(&frames);
  UpdateFirstSprite();
}

void BaseAnimBall::SetSprites(const std::vector<Res<::Sprite>>* frames) {
  sprites = frames;
  // Whole numbers, multiplied before the division: 24 frames at 150 give 60 frames a second.
  speedRotate = SpriteCount() * refSpeedRotate / 60;
  UpdateFirstSprite();
}

void BaseAnimBall::UpdateFirstSprite() { ShowFrame(0); }

void BaseAnimBall::ShowFrame(int frame) {
  const int count = SpriteCount();
  if (count > 0) ballRender->sprite = (*sprites)[size_t(Clamp(frame, 0, count - 1))];
}

void BaseAnimBall::UpdateRotate(float distance) {
  constexpr float WAY_OF_A_TURN = 0.48f;  // at a rotateScale of 1
  const int count = SpriteCount();
  if (distance < 0 || count == 0 || isDragonBall) return;
  if (!pathController) return ShowFrame(int(std::fmod(distance, float(count))));
  const float turns = pathController->rotateScale * distance / WAY_OF_A_TURN;
  const float partOfTurn = turns - std::floor(turns);
  ShowFrame(int(partOfTurn * float(count)));
}

// ---- A dragon's scale

void BaseAnimBall::SetDragonBall(BallStyle style) {
  constexpr int FRAMES_A_SECOND = 10;
  const auto& scales = RollixGlobalConfig::I->dragonSpriteBalls;
  if (!IsColor(style) || size_t(style) >= scales.size()) return;
  SetSprites(&scales[size_t(style)].sprites);
  object->SetLocalAngle(90);
  isDragonBall = true;
  // Must follow SetSprites, which sets a speed of its own from the number of frames.
  speedRotate = FRAMES_A_SECOND;
  // An inactive ball starts its routine when it is enabled. An active one gets no such call any
  // more, so it is made here.
  if (ActiveInTree()) OnEnable();
}

void BaseAnimBall::OnEnable() {
  if (!isDragonBall || !pathController) return;
  // Otherwise a second call would leave two routines changing the same sprite.
  dragon.Stop();
  dragon = StartRoutine(CRDragon(TakeStartOfWave()));
}

// The frame with which this scale begins. The path notes that of the next one.
float BaseAnimBall::TakeStartOfWave() {
  const float now = CoreGameTime::time();
  const float start = pathController->AnimBallStartTime;
  pathController->AnimBallStartTime += float(dragonFrameStep);
  // Zero means that no scale has started on this path yet. Without this check the first one would
  // add the whole game time: after 30 seconds, 300 frames at 10 a second.
  const bool isFirst = pathController->LastAnimBallTime == 0;
  if (!isFirst) pathController->AnimBallStartTime += (now - pathController->LastAnimBallTime) * float(speedRotate);
  pathController->LastAnimBallTime = now;
  return start;
}

// Only the frontmost group moves. The others keep their first frame.
Routine BaseAnimBall::CRDragon(float time) {
  while (isDragonBall && isRotate && SpriteCount() > 0) {
    // The time also runs on for scales that stand still, so they are in step when their group
    // becomes the frontmost.
    time += CoreGameTime::deltaTime() * float(speedRotate);
    const bool isInFrontmostGroup = pathController && owner->groupId == int(pathController->groups.size()) - 1;
    if (isInFrontmostGroup || !hasShownDragon) ShowFrame(int(std::fmod(time, float(SpriteCount()))));
    hasShownDragon = true;
    co_await NextFrame();
  }
}

// ---- BaseSkeBall

void BaseSkeBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  // Routines of the ball's last use would otherwise go on moving the figure.
  StopAllRoutines();
  skeleton->SetToSetupPose();  // A pooled ball may have been in the middle of a clip.
}

// ---- What flies

bool FlyTo(Object* what, Vec2 to, float speed) {
  constexpr float ARRIVED = 0.1f;
  const Vec2 start = what->Position();
  const Vec2 way = to - start;
  const float step = speed * CoreGameTime::deltaTime();
  const float length = way.Length();
  // The last step is cut short so that it doesn't overshoot. This also keeps a length of zero from
  // being divided by.
  const Vec2 end = length <= step ? to : start + way / length * step;
  what->SetPosition({end.x, end.y, what->Position().z});
  // True already within 0.1, so the object may still stand a little beside the goal.
  return (to - end).Length() < ARRIVED;
}
