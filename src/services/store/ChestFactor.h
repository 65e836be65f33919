// ChestFactor.h: after a won level, the player can watch a video that multiplies the coins of the chest. This knows the
// factor. A player who doesn't watch such videos is offered another factor after a wait of some hours, and yet another one
// after a second wait. Each watched video lets the waits begin anew. It is a part of EvaluateUserManager's record.
#pragma once
#include <string>

struct ChestFactor {
  // Times are texts in UTC; "" means that there is none.
  bool IsFirstMultiplyReward = false;   // The first wait is over.
  std::string NextFirstMultiplyTime;    // When the first wait ends.
  bool IsSecondMultiplyReward = false;  // The second wait is over, too.
  std::string NextSecondMultiplyTime;   // When the second wait ends.
  int NumWatchAdsMultiply = 0;          // Videos watched for more than the usual factor.
  bool IsApplyMultiplyForever = false;  // One factor holds from now on.

  // Begins the wait that is due, or ends one whose time is over. Call it before asking for the factor.
  void AdvanceWaits();
  int Factor() const;
  // The player has watched a video for this factor. After three videos for more than the usual factor, one factor holds for
  // good.
  void OnWatched(int factor);
};
