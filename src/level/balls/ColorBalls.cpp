// ColorBalls.cpp: how balls get their color, and change it.
#include "level/balls/ColorBalls.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/text/TextRenderer.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/BallEffects.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"

// Gives balls their color and the pictures for it. SetData settles the color in the holder's
// record where the kind chooses its own, and then hands the matching frames to SetSprites. Random
// kinds ask the path for a color. DiscolourBall asks again and again, from a routine that OnEnable
// starts, and keeps the counts of LevelColors in step with each change.
FIELDS_OF(NormalBall)
FIELDS_OF(PvpNormalBall, spriteGroup1, spriteGroup2, scaleOffset, rotateOffset)
FIELDS_OF(RandomBall)
FIELDS_OF(DiscolourBall, text, textGroup)
FIELDS_OF(DiamondBall, Optional(customShadow))

static const std::vector<Res<Sprite>>* PicturesOf(BallStyle color) { return &RollixGlobalConfig::I->GetBallSprites(int(color)); }

// ---- NormalBall

void NormalBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  // The color must also have an entry in the table: with 6 entries, 5 passes and 6 is logged. In
  // that case neither the angle nor the pictures are set here.
  const bool hasPictures = IsColor(data.clearStyle) && int(data.clearStyle) < int(RollixGlobalConfig::I->spritesBalls.size());
  if (!hasPictures) {
    Log::Error("Not found " + Json::Write(data));
    return;
  }
  // An object from the pool may still be turned from its last use.
  object->SetLocalAngle(0);
  SetSprites(PicturesOf(data.clearStyle));
}

// ---- PvpNormalBall

void PvpNormalBall::UpdateRotate(float distance) {
  NormalBall::UpdateRotate(distance);
  // Without a path there is no direction to look up, so the halves stay as they are.
  if (!pathController) return;
  // At distance 10 with an offset of 0.12, the halves take the path's angles at 10.12 and 9.88, so
  // the ball bends in a curve.
  spriteGroup1->SetAngle(pathController->GetAngleByDistance(distance + scaleOffset) + rotateOffset);
  spriteGroup2->SetAngle(pathController->GetAngleByDistance(distance - scaleOffset) + rotateOffset);
}

// ---- RandomBall

// The path remembers the tag and the color of the random ball before this one.
BallStyle RandomBall::ColorForTag(PathController& path, BallStyle tag) {
  const bool isNewTag = tag != path.lastNormalBallRandomId;
  // Tags 3, 3, 5 in a row cause a draw for the first ball and one for the third; the second
  // repeats the first color. The other condition covers a path that holds no valid color yet.
  if (isNewTag || !IsColor(path.randomNormalBallId)) {
    path.randomNormalBallId = path.GetRandomColor(path.randomNormalBallId);
    path.lastNormalBallRandomId = tag;
  }
  return path.randomNormalBallId;
}

void RandomBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  // Has to come first: it replaces the tag in the record by a color, which the lines below rely
  // on. It needs a path, even for a tag seen before.
  data.style = data.clearStyle = ColorForTag(*path, data.clearStyle);
  BaseAnimBall::SetData(holder, path, data);
  SetSprites(PicturesOf(data.clearStyle));
}

// ---- DiscolourBall

void DiscolourBall::OnEnable() {
  BaseAnimBall::OnEnable();
  StartRoutine(CRChangeColor());
}

void DiscolourBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseAnimBall::SetData(holder, path, data);
  // Comes after the base call, because TakeColor writes through owner. ChangeClearStyle would also
  // count an old color down, which isn't wanted here.
  TakeColor(path->GetRandomColor(data.clearStyle));
}

void DiscolourBall::UpdateRotate(float distance) {
  BaseAnimBall::UpdateRotate(distance);
  // Has to follow the base call, which may turn the ball and the text with it.
  textGroup->SetAngle(0);
}

void DiscolourBall::RandomColor() { ChangeClearStyle(pathController->GetRandomColor(owner->fixedBallInfo.clearStyle)); }

void DiscolourBall::ChangeClearStyle(BallStyle style) {
  // Must happen before TakeColor overwrites the old color in the record.
  LevelColors::I->CountBall(owner->fixedBallInfo.clearStyle, -1);
  TakeColor(style);
}

void DiscolourBall::TakeColor(BallStyle color) {
  owner->fixedBallInfo.clearStyle = color;
  LevelColors::I->CountBall(color, 1);
  // The instance is checked before its setting is read. Without a GameManager the ball gets its
  // plain pictures.
  const bool isDragonMatch = Session()->levelConfig->towerMoveType == GunType::Pvp && GameManager::IsInstanceValid() &&
                             GameManager::I->useDragonBallInPvp;
  if (isDragonMatch) SetBallDragonInGun(color);
  else SetSprites(PicturesOf(color));
  // A new color can change whether the gaps beside the ball should close. A negative index means
  // that it has no place in a chain, so there are no neighbors to check.
  if (owner->IndexOnPath >= 0) pathController->CheckPushBackAround(owner->IndexOnPath, owner->isDestroyByBot);
}

void DiscolourBall::DestroyColorBall() {
  StopAllRoutines();  // The ball may be seen for a moment longer. If it took a new color then, that would be counted.
  BaseAnimBall::DestroyColorBall();
}

Routine DiscolourBall::CRChangeColor() {
  constexpr int SECONDS_OF_A_COLOR = 5;
  int remainingSeconds = SECONDS_OF_A_COLOR;
  float partOfSecond = 0;
  text->text = std::to_string(remainingSeconds);
  while (true) {
    // Waiting comes first, so pathController is not read until a frame after OnEnable, when
    // SetData has had time to set it.
    co_await NextFrame();
    if (!pathController->IsDriven()) continue;
    partOfSecond += CoreGameTime::deltaTime();
    if (partOfSecond < 1) continue;
    partOfSecond = 0;
    remainingSeconds--;
    // The player sees 5, 4, 3, 2, 1 and then 5 again with the new color; 0 is never shown.
    if (remainingSeconds == 0) {
      remainingSeconds = SECONDS_OF_A_COLOR;
      RandomColor();
      BallEffects::ShowColorChange(owner->fixedBallInfo.clearStyle, object->Position());
    }
    text->text = std::to_string(remainingSeconds);
  }
}

// ---- DiamondBall

void DiamondBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  // Only a record without a color gets a random one. This must precede the base call and the
  // choice of pictures, which use the color.
  if (!IsColor(data.clearStyle)) data.clearStyle = path->GetRandomColor();
  BaseAnimBall::SetData(holder, path, data);
  const auto& frames = RollixGlobalConfig::I->spritesDiamondBalls;
  if (size_t(data.clearStyle) < frames.size()) SetSprites(&frames[size_t(data.clearStyle)].sprites);
  if (customShadow && holder->ShadowRenderer) holder->ShadowRenderer->sprite = customShadow;
}

void DiamondBall::DestroyColorBall() {
  CoreGameSoundExt::PlaySound("Match_diamond");
  BaseAnimBall::DestroyColorBall();
}
