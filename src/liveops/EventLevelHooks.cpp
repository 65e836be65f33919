// EventLevelHooks.cpp: what an event gathers, and has at stake, if its manager says nothing.
#include "liveops/EventLevelHooks.h"

#include "level/balls/BallStyle.h"
#include "liveops/LevelStake.h"

BallStyle EventLevelHooks::GatheredBall() const { return BallStyle::None; }
LevelStake EventLevelHooks::GetLevelStake(bool) const { return {}; }
