// TownCelebration.h: what follows when the player has built all of a town: a popup with the reward, a last look at the town, and
// the way to the next one.
#pragma once
#include "engine/routines/Routine.h"

namespace TownCelebration {
// Can it begin now? The town must be finished, and the pictures of the next one must be here. The last town only gives its reward.
bool CanBegin();
// Downloads the pictures of the next town if they are all that is missing.
void Prepare();
// Begins when the player has seen the last step built. Until then the player can't leave the town.
Routine CRShowSoon();
void Show();
}  // namespace TownCelebration
