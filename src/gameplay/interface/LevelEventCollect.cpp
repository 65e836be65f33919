#include "gameplay/interface/LevelEventCollect.h"

#include <algorithm>

#include "events/duckrace/DuckRaceManager.h"
#include "events/missionpass/MissionPassManager.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/session/RollixController.h"

namespace LevelEventCollect {
static void OnPreWin() {
  if (CanCollect() && MissionPassManager::I->IsAvailableToCollect()) AddCollect(eDynamicEventType::MissionPass, 1);
}

void Init() {
  RollixController::OnLevelPreLoad.Add(&ClearCollectInfo);
  RollixController::OnPreWin.Add(&OnPreWin);
}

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
