// LevelDoor.h: leads from the home into a level.
#pragma once
#include "engine/core/Event.h"

namespace LevelDoor {
// Opens the card of a level, counted from 0, or says why it can't be played. `onCardLeft` is called if the player closes the card
// without playing, or if there is no such level yet.
void OpenCard(int levelIndex, Action<> onCardLeft = {});
// Is there a popup that explains why a level is still locked?
bool CanTellLocked();
// Begins the level with this number (from 1) at once, without its card.
void Begin(int levelNumber);
}  // namespace LevelDoor
