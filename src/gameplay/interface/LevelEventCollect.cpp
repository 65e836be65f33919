#include "gameplay/interface/LevelEventCollect.h"

#include <algorithm>

#include "events/competitive/DuckRaceManager.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/session/RollixController.h"

namespace LevelEventCollect {
bool CanCollect() { return IsMaxLevelPlayed && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal; }

void AddCollect(eDynamicEventType type, int amount) { CollectInfo[type] += amount; }
void SetCollect(eDynamicEventType type, int amount) { CollectInfo[type] = amount; }
void MultiplyCollect(eDynamicEventType type, int multiply) { CollectInfo[type] *= multiply; }
void ClearCollectInfo() { CollectInfo.Clear(); }

bool HasCollectInCurrentGameplay() {
  if (!CanCollect()) return false;
  return std::ranges::any_of(CollectInfo, [](const auto& entry) { return entry.second > 0; }) ||
         RollixController::I->coinRewardAmount > 0 || DuckRaceManager::I->hasAddPlayerScore;
}

// The festival has no places to fill yet.
bool IsFestivalFullInCurrentGameplay() { return false; }
}  // namespace LevelEventCollect
