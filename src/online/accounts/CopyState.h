// CopyState.h: how this device stands to the copy of his progress that the server keeps with the player's account. It is stored
// nowhere. It follows each time from the copy that both agreed on last, by its hash and a mark of what he owned in it, and from
// the server's copy:
//
//   State    Leads on by
//   Guest    signing in: Unknown
//   Unknown  no answer in this run yet. The server's copy: one of the others
//   Agreed   he wins something: Ahead. Another device writes: Behind
//   Ahead    an upload that is answered: Agreed. Another device writes: Apart
//   Behind   "All there!" and the next start: Agreed. He plays on: Apart
//   Apart    "Which one?": Agreed, Behind or Guest
//
// What the server alone can settle, AuthenManager asks it for until it answers (CompareLater). What may replace his progress,
// DataConflict settles, when he is at home.
#pragma once
#include <string>

enum class eCopyState { Guest, Unknown, Agreed, Ahead, Behind, Apart };

// Of who has signed in, and whose copy is known.
struct CopySides {
  std::string agreedHash, agreedMark;  // of the copy that both agreed on last. No hash: he has just signed in
  std::string mark;                    // of what he owns here; see FirstTouch.h for what doesn't count
  bool isAllIn = true;                 // the server has his payments, too, which come along with any progress
  std::string copyHash, copyMark;      // of the server's
  bool isSame = false;                 // he owns the same in both
  // The server has gone back to older data, which lacks something that was agreed on; but may have something new.
  bool isPutBack = false, hasGrown = true;

  eCopyState State() const;
};
