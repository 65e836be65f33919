// GunSight.h: which balls a gun sees, which of them it can hit, and which will have burst before its next shot. GunColors
// chooses the gun's balls by this. In a match a gun sees only the chains of its own side.
#pragma once
#include <vector>

class BallController;
class BaseGun;

namespace GunSight {
// The gun is that of the computer in a match.
bool IsOpponent(const BaseGun* gun);
bool IsOnItsSide(const BaseGun* gun, const BallController* ball);

// The balls that have left the start, or are just rolling in.
std::vector<BallController*> GetBallsInSight(const BaseGun* gun);
// The balls that the gun can hit from any place that it can take, and those that are just rolling in. A ball may be there
// twice.
std::vector<BallController*> GetBallsInReach(const BaseGun* gun);

// The run that a shot in flight will join. Empty if it will join none of its color.
std::vector<BallController*> GetRunAhead(const BallController* shot);
// Takes out the balls that burst already, or as soon as the shots in flight have landed.
void LeaveOutWhatBursts(std::vector<BallController*>& balls);
}  // namespace GunSight
