// PathController.Danger.cpp: how near the chain is to its hole.
#include "gameplay/chain/PathController.h"

#include "engine/core/Text.h"
#include "gameplay/session/RollixController.h"

bool PathController::GetIsDanger() const {
  return !groups.empty() && RearGroup().ballHolders.front()->targetDistance > trueDangerLength;
}

float PathController::Danger() const {
  constexpr float NO_DANGER = -1;
  if (session->ignoreHole) return NO_DANGER;  // In this level the hole only swallows balls.

  // Balls may rest right before the hole. As soon as the driven group joins them, the level is lost.
  const BallController* foremost = BallAt(0);
  const float reach = std::max(headDistance, foremost ? foremost->distance : 0);
  const float distanceLeft = totalLength - reach;

  // A slow chain alarms nobody from far away.
  constexpr float LEAST_ALARMING_DISTANCE = 3, ALARMING_SECONDS = 12;
  const float alarmingDistance = std::max(LEAST_ALARMING_DISTANCE, ALARMING_SECONDS * pathNearSpeed);
  if (reach < trueDangerLength || distanceLeft > alarmingDistance) return NO_DANGER;
  return Clamp(1 - distanceLeft / alarmingDistance, 0.0f, 1.0f);
}

std::string PathController::GetInfoDangerLength() const {
  return Text::Format("Danger Length: {0} | To: {1}", totalLength - PathConfig.dangerLength, totalLength - trueDangerLength);
}
