// LevelBosses.h: a level's bosses and its goal go together, in the editor and on the map.
#pragma once

struct LevelConfig;

namespace LevelBosses {
// Puts one more boss where the map has room. To beat the bosses becomes the first target; the earlier targets follow it.
void Add(LevelConfig& level);
// Call it after a boss was removed. Without any boss the earlier targets count again.
void OnRemoved(LevelConfig& level);
// Call it after a boss or a target was changed. Each boss gets the hearts and the skill of its kind, and the target shows the
// first one.
void Match(LevelConfig& level);
}  // namespace LevelBosses
