// LevelCheats.h: what testers change in the level that is played. Recorded games tell of it, and replays do it again.
#pragma once

enum class RecordEventType : int;

namespace LevelCheats {
// False when it can't be done now.
bool Use(RecordEventType cheat, float value = 0);
}  // namespace LevelCheats
