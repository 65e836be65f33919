// AutoSave.h: saves the game while it runs, and when the player leaves it.
#pragma once
#include "engine/routines/Routine.h"

class Component;

namespace AutoSave {
// Saves every ten seconds, for ever. If the game crashes, no more than that is lost. If saving isn't possible, a popup tells
// the player; `owner` shows it.
Routine CRAutoSave(Component* owner);
// The player has left the game, perhaps for good. A phone may end a game in the background at any moment, so this then returns
// only when the files are written. Behind another window the game goes on meanwhile.
void OnLeft();
}  // namespace AutoSave
