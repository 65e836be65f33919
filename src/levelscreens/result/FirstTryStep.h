// FirstTryStep.h: what the home does for a level that the player has just won at the first try: the level gets a stamp
// (FirstTryPopup.h).
#pragma once

namespace FirstTryStep {
void HandIn();  // tells the home about this step
}
