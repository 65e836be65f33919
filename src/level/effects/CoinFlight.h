// CoinFlight.h: the way of a coin from a burst ball to the counter on the screen. It swells, sways aside, and then shoots
// there.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace CoinFlight {
// `onLanded` is called when the coin arrives; at once, if there is no screen over the level that could show it.
void Begin(Vec3 from, Action<> onLanded);
}  // namespace CoinFlight
