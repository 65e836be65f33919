// ChainPlace.h: what a chain notes on each of its balls: where the ball is, where it should be, and what it has still to do
// there. The path changes these notes while the chain moves. Everybody may read them, as in `ball->distance`.
#pragma once
#include <optional>

#include "level/chain/JoiningShot.h"

struct ChainPlace {
  int IndexOnPath = -1;      // in the chain's `ballList`; -1 if the ball is in no chain
  int groupId = 0;           // in the chain's `groups`
  float distance = 0;        // along the path
  float targetDistance = 0;  // where the ball should be
  float room = 0;  // how far the ball behind keeps away: less than a ball's size while one of them is joining
  bool IsWaiting() const { return distance <= 0 && targetDistance <= 0; }  // at the path's start

  // Set while a shot moves from where it has hit the chain into its place there.
  std::optional<JoiningShot> joining;
  bool isSnapping() const { return joining.has_value(); }

  // ---- Moves back: see BackMoves.h. A ball may take part in both at once
  bool IsPushBack = false, IsSnapBack = false;
  // For the last ball of a group that is pulled back: when it has met the group behind it, a match is looked for there, so
  // many seconds later.
  bool needCheckMatchWhenPushBack = false;
  float delayCheck = 0;
  void LookForMatchAfterMeeting(float delay) {
    needCheckMatchWhenPushBack = true;
    delayCheck = delay;
  }
  void ForgetMeeting() {
    needCheckMatchWhenPushBack = false;
    delayCheck = 0;
  }
  // To be called in each frame once the groups have met. Returns true when the match is to be looked for, which is once.
  bool TakeMatchWhenDue(float deltaTime) {
    if (delayCheck > 0) {
      delayCheck -= deltaTime;
      return false;
    }
    ForgetMeeting();
    return true;
  }

  // For the last ball of a group that bounces: it may run into the group behind it, and takes that along.
  bool needUpdateGroupWhenSnapBack = false;
  bool hadGapBehind = false;  // The gap may have closed by now. LateMatches then looks for a match there, and clears this.
};
