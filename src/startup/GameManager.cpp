#include "startup/GameManager.h"

FIELDS_OF(GameManager, hasShowNight, useDragonBallInPvp, tryGunIndex, resetLevelChestWhenGetRewardLevelChest,
          startAndEndLevelChestByServer, startAndEndStarChestByServer)
