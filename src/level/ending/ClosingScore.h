// ClosingScore.h: how many points the closing show of a won level brings. They are known before the show begins, so that the
// player gets them in any case.
#pragma once
#include <vector>

class RollixController;
enum class BoosterType : int;

namespace ClosingScore {
constexpr int POINTS_OF_SECOND = 70;  // for each second that is left on a boss's clock

// For what the player has not needed: time, misses, or gold.
int PointsOfSkill(const RollixController& session);
// The points that the show brings at least. It brings up to 150 more, since chance decides which powers the balls become.
int PointsOfShow(const RollixController& session);

// How many of so many balls become powers, and which powers these can be.
int GetConvertAmount(int balls);
std::vector<BoosterType> Powers(const RollixController& session);

// A player who ends the show by a tap gets these coins in place of what hasn't burst by then.
constexpr int COINS_FOR_SKIPPING = 2, LEAST_COINS_FOR_HEADS = 6, MOST_COINS_FOR_HEADS = 20;
bool IsAnyHeadLeft(const RollixController& session);
// What the player gets at least by a tap before the show begins.
int LeastCoinsForSkipping(const RollixController& session);
}  // namespace ClosingScore
