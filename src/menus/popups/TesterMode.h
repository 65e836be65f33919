// TesterMode.h: the mode that opens the testers' panels. It only works for developers, and for accounts that the server knows as
// testers.
#pragma once
#include "engine/routines/Routine.h"

namespace TesterMode {
bool IsOn();
Task<> Switch();
}  // namespace TesterMode
