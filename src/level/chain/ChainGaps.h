// ChainGaps.h: what happens at the gaps of a chain.
//
//   push back   A gap whose two ends have the same color closes: the group in front of it is pulled back.
//   snap back   When two groups have met, one of them bounces back a little, and returns.
//
// This class decides which balls take part, and where they should end: their `targetDistance`. BackMoves.h says how fast
// they go, and the path rolls them there.
#pragma once
#include "level/chain/BackMoves.h"

class BallChain;
class ChainPush;
struct BallGroup;

class ChainGaps {
 public:
  // `path` is the component that owns the chain, `push` what drives its chain in a push.
  ChainGaps(const Component& path, BallChain& chain, const ChainPush& push) : path(path), chain(chain), push(push) {}

  PushBackMove pushBack;  // the group that is pulled back while a gap closes
  SnapBackMove snapBack;  // balls that bounce

  void ForgetLevel();
  void OnShoot() { hasPulledBackSinceShot = false; }
  // To be called in each frame: a gap that couldn't begin to close when it was looked at may do so now.
  void CheckAgainWhenDue(bool isBot);

  // ---- Gaps that close. `isBot`: the computer has opened the gap
  // Lets the gap in front of the ball at `holderIndex` begin to close if its ends have the same color. Returns true if it
  // does. While the level stands still, as under a popup, no gap begins to close. Then CheckAgainWhenDue looks at them all.
  bool CheckPushBack(int holderIndex, bool isBot);
  // The same for both sides of a ball that has changed its color; only one of the gaps closes.
  void CheckPushBackAround(int index, bool isBot);
  // The same for all gaps of the chain, from the head on, until one closes.
  void CheckPushBackOnPath(bool isBot);
  // The whole chain rolls back by this distance.
  void RollAllBack(float distance);
  // All balls stop going back. A gap that was closing does so later.
  void Interrupt();

  // ---- Groups that have met
  // The group bounces back, and returns.
  void SnapBackGroup(int groupIndex);
  // To be called in each frame for the last ball of a bouncing group: if it runs into the group behind it, that one bounces
  // back, too.
  void CheckSnapBackUpdateGroup(BallController* ball);

  // Where two groups will meet is worked out as the gap between them begins to close. A ball that enters one of them on the
  // way takes some of that room, so the group in front is moved on by as much. To be called in each frame.
  void KeepGroupsApart();

 private:
  bool ClosesByItself(int index) const;
  void PushBack(const BallGroup& front, const BallGroup& rear, bool isBot);
  void TakeAlongOnSnapBack(const BallController* lastBouncing);

  const Component& path;
  BallChain& chain;
  const ChainPush& push;
  bool hasPulledBackSinceShot = false;  // A gap has begun to close since the player's last shot.
  bool isGapCheckDue = false;           // A gap could have closed while the chain stood still.
};
