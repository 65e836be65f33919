// TestPlay.h: a designer tries the level that is open in the level editor. The level comes from the designer's own files
// (level/config/EditedLevel.h). A win or loss changes nothing in the player's records.
#pragma once

namespace TestPlay {
bool On();  // It stays on after a new start, until it is set again.
void Set(bool on);
void Return();  // to the level editor
}  // namespace TestPlay
