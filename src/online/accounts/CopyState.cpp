#include "online/accounts/CopyState.h"

eCopyState CopySides::State() const {
  using enum eCopyState;
  const bool hasWon = mark != agreedMark, isKnown = !agreedHash.empty();
  if (copyHash == agreedHash) return hasWon || !isAllIn ? Ahead : Agreed;
  if (isKnown && isPutBack && !hasGrown) return Ahead;
  if (isSame) return Agreed;
  if (!hasWon && !isPutBack) return Behind;
  // Who has just signed in can't know who has played here before.
  return isKnown && copyMark == agreedMark ? Ahead : Apart;
}
