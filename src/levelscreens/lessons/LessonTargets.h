// LessonTargets.h: finds the balls at which a lesson about a booster points. Where several are good, it is the second best of
// them.
#pragma once
#include <vector>

#include "engine/core/Math.h"

class BallController;
class BaseGun;

namespace LessonTargets {
using Balls = std::vector<BallController*>;

// Balls that the player can burst with one shot. They may need the gun's other ball: then this loads it. Empty if there are
// none.
Balls ChooseMatch(BaseGun* gun);
// A run of balls that is worth a blow with the hammer. Empty if no ball has come out yet.
Balls ChooseForHammer();
// The place on their path in the middle of these balls.
Vec3 CenterOf(const Balls& balls);
}  // namespace LessonTargets
