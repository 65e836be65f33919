// AimArrowController.cpp: the line in front of the cannon follows what lies in the way of a shot.
#include "level/guns/AimArrowController.h"

#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(AimArrowController, arrowRender, Optional(dots), runSpeed, useLerp, lerpSpeedIn, lerpSpeedOut, defaultSize, checkDistance,
          updateLengthThreshold, isSpriteColor)

void AimArrowController::ShowSprite() {
  arrowRender->SetActive(true);
  if (dots) dots->SetActive(true);
}

void AimArrowController::HideSprite() {
  arrowRender->SetActive(false);
  if (dots) dots->SetActive(false);
}

void AimArrowController::UpdateColor(int color) {
  constexpr float OPACITY_OF_DOTS = 0.9f;
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  auto entryFor = [color](const auto& list) { return list[size_t(Clamp(color, 0, int(list.size()) - 1))]; };
  if (isSpriteColor && !config.aimColors.empty()) {
    arrowRender->color = entryFor(config.aimColors);
    if (dots) dots->color = arrowRender->color.WithAlpha(OPACITY_OF_DOTS);
  } else if (!config.aimColorSprites.empty()) {
    arrowRender->sprite = entryFor(config.aimColorSprites);
  }
}

void AimArrowController::Update() {
  const RollixController* session = Session();
  const Vec2 direction = Direction(object->Angle() + 90);
  const CastHit hit = ShotRays::FirstHit(Vec2(object->Position()), direction, checkDistance);
  ChooseScale(hit ? hit.distance + session->ballHalfSize : checkDistance);
  ApproachScale();
  if (dots) return PlaceDots(shownScale * defaultSize);
  const Vec3 scale = object->LocalScale();
  object->SetLocalScale({scale.x, shownScale, scale.z});
}

void AimArrowController::ChooseScale(float length) {
  const float wanted = std::max(0.0f, length / defaultSize);
  // Balls that have just matched swell before they burst, and shots pass them already. The line of a gun at rest waits until
  // they have gone, and only then goes on behind them.
  constexpr float SECONDS_OF_SWELLING = 0.12f;
  const bool isWayFree = (wanted - targetScale) * defaultSize > Session()->ballHalfSize;
  if (isWayFree) secondsUntilGrowth = SECONDS_OF_SWELLING;
  if (std::abs(wanted - targetScale) >= updateLengthThreshold) targetScale = wanted;

  const bool hasTurned = object->Angle() != shownAngle;
  shownAngle = object->Angle();
  secondsUntilGrowth = hasTurned ? 0 : secondsUntilGrowth - CoreGameTime::deltaTime();
}

void AimArrowController::ApproachScale() {
  const bool isGrowing = shownScale < targetScale;
  if (isGrowing && secondsUntilGrowth > 0) return;
  const float step = CoreGameTime::deltaTime() * (isGrowing ? lerpSpeedOut : lerpSpeedIn);
  if (useLerp) shownScale = Lerp(shownScale, targetScale, Clamp01(step));
  else shownScale += Clamp(targetScale - shownScale, -step, step);
}

// The line consists of whole dots, which run along it. The arrow stands at its end.
void AimArrowController::PlaceDots(float length) {
  constexpr float ROOM_FOR_ARROW = 0.3f;
  const float dotLength = dots->sprite ? dots->sprite->Bounds().height : 1;
  firstDot = std::fmod(firstDot + runSpeed * CoreGameTime::deltaTime(), dotLength);
  const float count = std::max(0.0f, std::floor((length - ROOM_FOR_ARROW - firstDot) / dotLength));
  dots->size = {dots->size.x, dotLength * count};
  dots->object->SetLocalPosition({0, firstDot + dots->size.y / 2, 0});
  arrowRender->object->SetLocalPosition({0, length, 0});
}
