// LevelEventCollect.h: what the level being played gathers for running events. Their managers take it when the newest level has
// been won; a level that is lost or left loses it.
//
//   LevelEventCollect::AddCollect(eDynamicEventType::Festival, 1);
#pragma once
#include "engine/core/Map.h"
#include "liveops/eDynamicEventType.h"

namespace LevelEventCollect {
inline bool IsMaxLevelPlayed = false;  // it was the next one to win when it was loaded
inline Map<eDynamicEventType, int> CollectInfo;

// Counts what every won level gives. Events that gather balls add theirs from their own files, while CanCollect().
void Init();
// Only the newest level gathers, and only in normal play.
bool CanCollect();
inline int GetCollectAmount(eDynamicEventType type) { return CollectInfo.Get(type); }
void AddCollect(eDynamicEventType type, int amount);
void SetCollect(eDynamicEventType type, int amount);
void MultiplyCollect(eDynamicEventType type, int multiply);
void ClearCollectInfo();
// Would the player lose anything by leaving now?
bool HasCollectInCurrentGameplay();
bool IsFestivalFullInCurrentGameplay();
}  // namespace LevelEventCollect
