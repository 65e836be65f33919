// BaseBall.cpp: what all balls share.
#include "level/balls/BaseBall.h"

#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/BallEffects.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Supplies the behavior that the kinds of balls share: binding to a holder and a path, sound and
// points on destruction, counting colors, leaving the chain and spawning effects. SetData has to
// run first, since the later steps reach the record, the position and the chain through owner.
// Subclasses override single steps and call these versions for the common part.
FIELDS_OF(BaseBall, isPower, colorBall, Optional(destroyFx), destroySound, isDestroyOnHit, isRotate, isStayEulerZero, canMatch,
          isDestroyOnNearMatch, offsetAngle, layer, groupId, hasShadow, destroyShootBall, ignoreCheckPushBack, destroyOnPreWin,
          ignoreSnapBackGroup, thunderCanTarget, fairyCanTarget)

void BaseBall::SetData(BallController* holder, PathController* path, FixedBallInfo&) {
  owner = holder;
  pathController = path;
  health = 0;
}

// The player gets points for some kinds.
void BaseBall::ActiveSpecialBall(const FixedBallInfo&, bool) {
  if (!destroySound.empty()) CoreGameSoundExt::PlaySoundOne(destroySound);
  const int score = ScoreEarnConfig::I->GetEnergyScore(owner->fixedBallInfo.style);
  // A style without points ends here, but its sound has already played.
  if (score <= 0) return;
  RollixController::I->AddScoreWithText(owner->isDestroyByBot, score, owner->object->Position(), ScoreTextType::number,
                                        ScoreTextType::number, 0);
}

void BaseBall::DestroyColorBall() {
  if (colorBall && pathController) LevelColors::I->CountBall(owner->fixedBallInfo.clearStyle, -1);
}

void BaseBall::LeaveChain() {
  PathController* path = owner->PathController;
  if (!path) return;
  // Read before RemoveBall, because CloseUp needs the place where the ball was.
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
  // Only effects that have this component take something from the ball; others play as they are.
  if (auto* burst = fx->Get<BaseBallDestroyFx>()) burst->SetData(this);
}

void BaseBall::AddSortingLayer(int numberAdd) {
  // Adds to the order instead of setting it, so the parts keep their order among themselves, and a
  // second call lifts them again.
  for (Renderer* renderer : object->GetAllInChildren<Renderer>(true)) renderer->sortingOrder += numberAdd;
}
