// ShotRays.h: what a shot from some place of the level would hit.
//
//   const CastHit hit = ShotRays::FirstHit(gun->Position(), direction, 100);
//
// Angles are degrees from straight up, clockwise.
#pragma once
#include <utility>
#include <vector>

#include "engine/physics/Physics.h"

class BallController;
enum class BallStyle : int;

namespace ShotRays {
// False for what shots pass: hidden balls, and a head that is dazed or ducks.
bool CanBeHit(const Object* thing);
// What a shot meets first within `reach` units.
CastHit FirstHit(Vec2 from, Vec2 direction, float reach);
// The balls that a gun at this place can hit.
std::vector<BallController*> GetBallsInReach(Vec3 place);

// ---- Targets for a player who aims by computing: angles, each with the balls that a shot there is worth
using BallsByAngle = std::vector<std::pair<int, std::vector<BallController*>>>;
BallsByAngle FindRuns(BallStyle color, Vec3 place);  // touching balls of this color
BallsByAngle FindGrassAndSand(Vec3 place);
BallsByAngle FindCoinsAndPowers(Vec3 place);  // A wide one is there several times, once for each angle.
// The largest runs come first. In a match, those of the computer's paths come before others of the same size.
void SortByWorth(BallsByAngle& targets);
}  // namespace ShotRays
