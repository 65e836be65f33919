// LevelKinds.h: how a level is won and lost, and which tokens appear in it. These stand
// here, since records and statistics need them, too.
#pragma once
#include "engine/types/Fields.h"

ENUM(TargetType, ClearAll, Living, Boss, Collect, Reward, SaveBird)
ENUM(eLoseReason, None = -1, OutOfShoot, UpToTheHole, OutOfTime)
ENUM(ExtraPropType, None = -1, Slow, Stop, Back, Bomb, Strike, Color, Thunder)
