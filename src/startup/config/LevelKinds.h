// LevelKinds.h: how levels are won and lost, and which powers appear in them: what records and statistics, too, know of levels.
#pragma once
#include "engine/core/Fields.h"

enum class TargetType : int { ClearAll, Living, Boss, Collect, Reward, SaveBird };
NAMES(TargetType)
enum class eLoseReason : int { None = -1, OutOfShoot, UpToTheHole, OutOfTime };
NAMES(eLoseReason)
enum class ExtraPropType : int { None = -1, Slow, Stop, Back, Bomb, Strike, Color, Thunder };
NAMES(ExtraPropType)
