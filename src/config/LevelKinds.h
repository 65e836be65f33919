// LevelKinds.h: how levels are won and lost, and which powers appear in them: what records and statistics, too, know of levels.
#pragma once
#include "engine/core/Fields.h"

ENUM(TargetType, ClearAll, Living, Boss, Collect, Reward, SaveBird)
ENUM(eLoseReason, None = -1, OutOfShoot, UpToTheHole, OutOfTime)
ENUM(ExtraPropType, None = -1, Slow, Stop, Back, Bomb, Strike, Color, Thunder)
