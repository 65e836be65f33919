#include "gameplay/interface/GameplayBackground.h"

FIELDS_OF(GameplayBackground, Optional(lstEventBG))
