// LevelBosses.h: a level's bosses and its goal go together, in the editor and on the map.
#pragma once

struct LevelConfig;

namespace LevelBosses {
// In a free place. He becomes the goal; what it was before waits behind him.
void Add(LevelConfig& level);
// After one was removed: without any, the goal is again what it was before them.
void OnRemoved(LevelConfig& level);
// After a boss or a goal was chosen: each has the hearts and the skill of his kind, and the goal shows the one who is fought.
void Match(LevelConfig& level);
}  // namespace LevelBosses
