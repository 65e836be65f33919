#include "gameplay/balls/BaseObstacle.h"

#include "gameplay/chain/BallController.h"

FIELDS_OF(BaseObstacle, canMatch, isBreakOnHit, isBreakOnSnap)

void BaseObstacle::DestroyObstacle() { owner->TryRemoveObstacle(); }
