// BossFight.h: the bosses of a level together. A level has one boss, or two that stand on the stage at the same time.
#pragma once

class BallController;
class BaseBoss;
struct Vec3;

namespace BossFight {
void Join(BaseBoss& boss);  // The boss is one of the level that begins.

BaseBoss* StillFighting();  // any boss that has hearts; null if all have fallen
BaseBoss* LeftAlone();      // the last of several bosses; null if that moment hasn't come
bool IsLastFalling();       // The level is won, and its closing show waits for the end of the fall.
int HeartsLeft();
int TotalHearts();  // with those that the player has taken already

BaseBoss* ProtectedAt(Vec3 place);  // the protected boss that stands there, if any
// To be called in each frame for a flying shot. A bomb that has reached a protected boss waits there: then this moves the
// bomb, and returns true. All other shots fly on.
[[nodiscard]] bool MakeWait(BallController& shot);
}  // namespace BossFight
