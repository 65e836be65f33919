// BugRun.h: a closing show that no level uses yet. Each chain bursts from its tail on, while its bug runs past it to the
// hole, for points. The show that levels have is in ClosingShow.h.
#pragma once
#include "engine/routines/Routine.h"

class RollixController;

namespace BugRun {
// Begins the show on all paths. It goes on by itself.
Routine CRBegin(RollixController& session);
}  // namespace BugRun
