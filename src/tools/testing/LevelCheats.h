// LevelCheats.h: cheats with which testers change the level that is played. They are recorded, so that a replay of the game does
// the same.
#pragma once

enum class RecordEventType : int;

namespace LevelCheats {
// `value` is the number of shots, the speed of stones, or the kind of token (ExtraPropType). Returns false if the cheat isn't
// possible now.
bool Use(RecordEventType cheat, float value = 0);
}  // namespace LevelCheats
