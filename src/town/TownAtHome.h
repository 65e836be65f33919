// TownAtHome.h: what the town shows by itself when the player comes home: a hand that points at its button, and a finished town
// that wasn't celebrated yet. These are steps of the home's greeting: see HomeStep.h.
#pragma once

namespace TownAtHome {
void HandInSteps();
}
