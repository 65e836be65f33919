// LevelEventCollect.h: what the level just played has brought for events.
#pragma once

namespace LevelEventCollect {
inline bool IsMaxLevelPlayed = false;  // it was the next one to win when it was loaded
inline bool HasCollectInCurrentGameplay() { return false; }
inline bool IsFestivalFullInCurrentGameplay() { return false; }
}  // namespace LevelEventCollect
