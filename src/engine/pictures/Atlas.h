// Atlas.h: finds the game's pictures, which the art compiler has put together on large textures (AtlasFormat.h).
//
//   Res<Sprite> panel = Atlas::Find("UI/Panel");      // as Resources::Load<Sprite>("UI/Panel") does
#pragma once
#include "engine/pictures/Sprite.h"

namespace Atlas {
// Reads another atlas than that of the game. Sprites that are in use change with it.
bool Open(const std::string& folder);
// None if there is no such picture. Each sprite is made once.
Res<Sprite> Find(std::string_view name);
// All names that begin so, in order.
std::vector<std::string> Names(std::string_view start = {});
}  // namespace Atlas
