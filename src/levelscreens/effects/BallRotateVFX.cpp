// BallRotateVFX.cpp: runs through the frames of a rolling ball.
#include "levelscreens/effects/BallRotateVFX.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"
#include "level/config/BallConfig.h"
#include "level/config/RollixGlobalConfig.h"

// Each frame shows one sprite of a list, picked by a running frame counter that wraps round at the
// list's length. NormalBallRotateVFX fills the list for its color, from the global config or from
// a given group, and leaves the rolling to its base.
FIELDS_OF(BallRotateVFX, Optional(imgBall), startFrame, rotateSpeed, sprites)
FIELDS_OF(NormalBallRotateVFX, color)

void BallRotateVFX::Awake() {
  if (!imgBall) imgBall = Get<Image>();
}

void BallRotateVFX::UpdateRotate(float frame) {
  if (imgBall && !sprites.empty()) imgBall->sprite = sprites[size_t(frame) % sprites.size()];
}

void BallRotateVFX::Update() {
  constexpr int FRAMES_OF_ROTATE_SPEED = 280;
  UpdateRotate(distance);
  // The step grows with the number of sprites, so a full turn takes 280 / rotateSpeed seconds
  // whatever that number is: at 50 it takes 5.6 seconds, for 280 sprites as for 70.
  distance += Clock::DeltaTime() * float(rotateSpeed * int(sprites.size())) / FRAMES_OF_ROTATE_SPEED;
}

void NormalBallRotateVFX::Awake() {
  BallRotateVFX::Awake();
  UpdateSprite();
}

bool NormalBallRotateVFX::IsNormalColor() const {
  if (!IsColor(color)) Log::Info("Please Only Select Normal Ball Colors.");
  return IsColor(color);
}

void NormalBallRotateVFX::UpdateSprite() {
  if (IsNormalColor()) sprites = RollixGlobalConfig::I->GetBallSprites(int(color));
}

void NormalBallRotateVFX::UpdateSpriteByBallGroupInfor(const BallGroupInfor* group) {
  if (IsNormalColor() && group) sprites = group->ballSprites.at(size_t(color)).sprites;
}
