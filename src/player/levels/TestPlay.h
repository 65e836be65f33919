// TestPlay.h: a designer tries the level that is open in the level editor. The level comes from the designer's own files
// (level/config/EditedLevel.h). A win or loss changes nothing in the player's records.
#pragma once

namespace TestPlay {
bool On();  // Until Set(false). Each start of the game ends the test play, too.
void Set(bool on);
void Return();  // to the level editor
}  // namespace TestPlay
