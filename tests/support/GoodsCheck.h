// GoodsCheck.h: checks gift codes, and what the server gives to players by itself.
#pragma once
#include "support/ContentFault.h"

namespace home {
class World;
}

void CheckGoods(home::World& world, const std::string& content, std::vector<ContentFault>& faults);
