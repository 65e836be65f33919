// TownPictures.h: the pictures of a town, which the game downloads when the player gets near it. The first town has them from the
// start.
#pragma once
#include "engine/core/Event.h"

struct DecorationConfigItem;

namespace TownPictures {
bool AreHere(const DecorationConfigItem& town);
// Downloads what is missing. `onLoaded` is called when all pictures are here, also at once. For the first town nothing is called.
void Fetch(const DecorationConfigItem& town, Action<> onLoaded = {}, Action<> onFailed = {});
}  // namespace TownPictures
