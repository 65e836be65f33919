// PowerLesson.h: explains a power that is new to the player, at its ball in the chain. StreakStartLevel gives the lesson
// when all powers of the level have arrived.
#pragma once
#include "engine/core/Ref.h"
#include "engine/routines/Routine.h"

class BallController;
class Object;

namespace PowerLesson {
// A ball with the power that the player has unlocked with this level. Null after the first try, and if there is no such
// ball.
BallController* FindNewPower();
// A shot from where the gun stands now would hit this ball.
bool IsInReach(const BallController* ball);
// Shows the lesson about this ball until the player's next touch. `panel` is what the player sees of it.
Routine Show(Ref<Object> panel, Ref<BallController> ball);
// Something lies before the new power, so the player couldn't do what the lesson says. It waits until the way is free.
Routine ShowWhenInReach(Ref<Object> panel);
}  // namespace PowerLesson
