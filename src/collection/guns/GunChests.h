// GunChests.h: opens gun chests for the player. CollectionOpenGunChestPopup shows what was in them.
#pragma once
#include "player/collection/GunChestDraw.h"

namespace GunChests {
// How many fragments the player still needs of each gun. If that is none at all, chests are of no use.
GunFragments Lacking();
// How many fragments the next chest of this kind will hold for the player.
int CountIn(eGunChest kind);
// Draws the contents of a chest, and gives them to the player. Common guns come first in the answer. If the player has all guns,
// this does nothing, and the answer is empty. Pay in the same frame, and save.
GunFragments Open(eGunChest kind);
}  // namespace GunChests
