// SpeedDecision.cpp: the rules by which chains get faster and slower.
#include "level/difficulty/SpeedDecision.h"

void SpeedDecision::UpdateBallSpeed(int level) {
  if (level <= config.unlockLevel) return;
  const bool isNewLevel = level != decided.AdjustedLevelIndex;
  if (isNewLevel) {
    UpdatePaySpeed();
    UpdateWinSpeed();
  }
  if (decided.Streak < 0) UpdateLoseSpeed();
}

// For players who pay, the chains get faster from level to level until they have the speed of their segment. They never get
// slower.
void SpeedDecision::UpdatePaySpeed() {
  if (!IsPayer(paySegment)) return;
  const auto goal = std::ranges::find(config.payModifierList, paySegment, &SpeedPaymentModifier::userType);
  if (goal == config.payModifierList.end() || goal->speedModifier <= decided.BallSpdPayMod) return;
  decided.BallSpdPayMod = std::min(decided.BallSpdPayMod + config.winPayModInc, goal->speedModifier);
}

void SpeedDecision::UpdateWinSpeed() {
  const int wins = decided.Streak;
  const int winsForStep = config.winStreakActiveReq;
  if (wins < 0) return;
  const bool isStep = winsForStep > 0 && wins >= winsForStep && wins % winsForStep == 0;
  if (!isStep) return decided.TakeBackHelp();
  // The player may begin several levels before the next win. Only the first one of them makes the chains faster.
  if (decided.IsStepTaken) return;
  decided.IsStepTaken = true;
  if (decided.BallSpdWinBase <= config.maxWinPercent) decided.AddedWinMod += config.winIncrPercent;
}

void SpeedDecision::UpdateLoseSpeed() {
  constexpr float SLOWEST_NEAR_SPEED = 0.1f;
  LoseModifier modifier;
  for (const LoseModifier& each : config.loseModifierList)
    if (each.loseStreak <= -decided.Streak) modifier = each;  // The last one that fits counts.
  // Whatever a designer writes, no level gets faster after a loss.
  decided.NearSpeedLoseMod = std::clamp(modifier.nearSpeed, SLOWEST_NEAR_SPEED, 1.f);
  decided.AddedLoseMod += std::min(modifier.ballSpeedIncrement, 0.f);
}
