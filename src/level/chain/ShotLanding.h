// ShotLanding.h: a shot has hit a ball of a chain, and usually becomes one of its balls.
#pragma once

class BallController;
struct Vec2;

namespace ShotLanding {
// `normal` points from the ball that the shot has touched to the shot.
void OnBall(BallController& shot, BallController& touched, Vec2 normal);
}  // namespace ShotLanding
