// ShotInPlace.h: a shot that has joined a chain has come to its place there.
#pragma once

class BallController;
class PathController;

namespace ShotInPlace {
// The shot strikes the ball that it has hit, and bursts with others of its color if they are enough. Returns true if they
// were.
bool Join(PathController& path, BallController* shot);
}  // namespace ShotInPlace
