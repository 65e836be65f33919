/*
 * Lists the names of the enums in LevelKinds.h, in their order there.
 */
#include "startup/config/LevelKinds.h"

NAMES_OF(TargetType, ClearAll, Living, Boss, Collect, Reward, SaveBird)
NAMES_OF(eLoseReason, None, OutOfShoot, UpToTheHole, OutOfTime)
NAMES_OF(ExtraPropType, None, Slow, Stop, Back, Bomb, Strike, Color, Thunder)
