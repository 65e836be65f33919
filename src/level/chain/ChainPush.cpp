// ChainPush.cpp: the speed of a push along its way, and what a rush waits for.
#include "level/chain/ChainPush.h"

#include "level/balls/BallController.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// ---- ChainPush

void ChainPush::Aim(float newLength, float newSpeed) {
  length = newLength;
  speed = newSpeed;
}

void ChainPush::BeginRush() {
  constexpr float MOST_SLOW_SECONDS = 1;
  isRush = true;
  slowSecondsLeft = MOST_SLOW_SECONDS;
}

float ChainPush::SpeedAt(float headDistance, float usualSpeed) const {
  const float slowDownStart = length * fullSpeedPart;
  const float slowDownLength = length - slowDownStart;
  float current = speed;
  if (headDistance >= slowDownStart && slowDownLength > 0) {
    const float partLeft = Clamp01((length - headDistance) / slowDownLength);
    current = std::max(usualSpeed, std::min(EaseValue(partLeft, slowDownEase) * speed, speed));
  }
  return IsSlowedByShots() ? std::min(current, usualSpeed) : current;
}

bool ChainPush::IsSlowedByShots() const { return isRush && slowSecondsLeft > 0 && !BallController::InFlight().empty(); }

void ChainPush::CountSlowTime() {
  if (IsSlowedByShots()) slowSecondsLeft -= CoreGameTime::deltaTime();
}

// ---- RushCountdown

void RushCountdown::Start() {
  constexpr float SECONDS_TO_LOOK = 0.3f;
  *this = {};
  secondsToLook = SECONDS_TO_LOOK;
  shotsToLand = BallController::InFlight();
}

void RushCountdown::Update() {
  if (!IsRunning()) return;
  std::erase_if(shotsToLand, [](const Ref<BallController>& shot) { return !shot || !shot->isShootMoving(); });
  if (!shotsToLand.empty() || Session()->IsEnd()) return;
  const float frameSeconds = CoreGameTime::deltaTime();
  if (secondsToLook > frameSeconds) {
    secondsToLook -= frameSeconds;
    return;
  }
  const bool isHookOut = Session()->CurrentGun()->isShooting;  // Only a miner's gun says so: its hook is still on its way.
  if (isHookOut) return;
  if (!hasAddedLastShots) {
    // The player may have shot again meanwhile. What flies now may land, too, but no later shot delays the rush.
    hasAddedLastShots = true;
    shotsToLand = BallController::InFlight();
  }
  isOver = shotsToLand.empty();
}
