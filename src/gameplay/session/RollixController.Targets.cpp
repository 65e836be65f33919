#include "gameplay/session/RollixController.h"

void RollixController::InitTarget() {
  const std::vector<LevelTargetInfo>& targets = levelConfig->levelTargetInfos;
  collectedAmount = 0;
  targetType = targets.at(0).type;
  targetAmount = targets[0].value;
  targetCollectDict.Clear();
  targetSubTypes.clear();
  if (targetType == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) {
      if (!targetCollectDict.Contains(target.subType)) targetSubTypes.push_back(target.subType);
      targetCollectDict[target.subType].amount += target.value;
    }
  // Both sides of a match have the same to do.
  opponentTargetCollectDict.Clear();
  if (levelMode == LevelMode::Pvp) opponentTargetCollectDict = targetCollectDict;
}

bool RollixController::IsCollectDictHasTarget(BallStyle style) const {
  const TargetInfo* target = targetCollectDict.Find(style);
  return target && !target->Done();
}

std::vector<BallStyle> RollixController::GetTargetCollectStyles() const {
  std::vector<BallStyle> styles;
  const std::vector<LevelTargetInfo>& targets = levelConfig->levelTargetInfos;
  if (!targets.empty() && targets[0].type == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) styles.push_back(target.subType);
  return styles;
}

int RollixController::GetTextTargetCollectLeft() const {
  int left = 0;
  for (const auto& [style, target] : targetCollectDict) left += target.amount - target.current;
  return std::max(left, 0);
}
