// ShotLanding.h: a shot has hit a ball of a chain, and usually becomes one of its balls.
#pragma once

class BallController;
class PathController;
struct Vec2;

namespace ShotLanding {
// `normal` points from the ball that the shot has touched to the shot. If the shot enters the chain, it moves to its place
// there from now on.
void OnBall(BallController& shot, BallController& touched, Vec2 normal);
// The shot has come to its place. It strikes the ball that it has hit, and bursts with others of its color if they are
// enough. Returns true if they were.
bool InPlace(PathController& path, BallController* shot);
}  // namespace ShotLanding
