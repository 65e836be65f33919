// HomeFlights.h: what the player has won in the last level flies over the home to where it belongs: coins, stars and hammers to
// their counters, event items into the events' buttons. These are steps of the greeting, of the kind eHomeKind::Flight. The
// player owns everything already, or gets it when the flight begins or is skipped.
#pragma once
#include "engine/core/Ref.h"
#include "engine/routines/Routine.h"

class Object;

namespace HomeFlights {
void HandInSteps();
// Ends coins, stars, hammers and items on their way to the counters: the counters show at once what the player has.
void Land();

// Where other rewards fly to: boosters into the button that plays on, double balls into the festival's bar. Null if it can't be
// seen.
Object* BoosterTarget();
Object* FestivalTarget();
// The festival's bar may have slid out of the screen, with the other buttons at the sides.
Routine CRBringFestivalBack();
}  // namespace HomeFlights
