// CopyState.cpp: works out the state from what both sides have.
#include "online/accounts/CopyState.h"

eCopyState CopySides::State() const {
  using enum eCopyState;
  const bool hasJustSignedIn = agreedHash.empty();
  if (copyHash == agreedHash) return hasWonHere || !isAllIn ? Ahead : Agreed;

  const bool isOnlyOlder = isPutBack && !hasGrown;
  if (isOnlyOlder && !hasJustSignedIn) return Ahead;
  if (isSame) return isServersOlder ? Ahead : Agreed;
  if (!hasWonHere && !isPutBack) return Behind;

  // Another device has written, but the player owns in its copy just what was agreed on. After a new sign-in nobody knows
  // whose progress this device had before, so that proves nothing.
  const bool hasCopyNothingNew = !hasJustSignedIn && copyMark == agreedMark;
  return hasCopyNothingNew ? Ahead : Apart;
}
