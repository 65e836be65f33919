#include "startup/GameManager.h"

FIELDS_OF(GameManager, useDragonBallInPvp, tryGunIndex)
