// ConfigCheck.h: checks the game's settings in assets/Configs.
#pragma once
#include "support/ContentFault.h"

namespace home {
class World;
}

void CheckConfigs(home::World& world, std::vector<ContentFault>& faults);
