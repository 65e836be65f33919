// CopyState.h: how the progress on this device stands to the account's copy of it. The server keeps that copy, and all
// devices of the player write to it.
//
// A few words that are used everywhere about it:
//   agreed  Device and server have last had the same progress: one has taken over the other's, or an upload was confirmed.
//   hash    names one version of the copy. The server gives it.
//   mark    a short text that stands for all that the player owns in a progress (Belongings::Mark). If two marks are equal, the
//           player loses nothing by going on with either progress.
//
// The state is stored nowhere. It follows from what both agreed on last, and from the copy as it is now:
//
//   State    What it means                                What changes it
//   Guest    The player has signed in to no account.      Signing in: Unknown
//   Unknown  The server hasn't told its copy in this run. An answer: one of the states below
//   Agreed   Both have the same.                          The player wins something: Ahead. Another device writes: Behind
//   Ahead    Only this device has something new.          A confirmed upload: Agreed. Another device writes: Apart
//   Behind   Only the copy has something new.             The next start takes it over: Agreed. The player goes on here: Apart
//   Apart    Both have something new.                     The player chooses one progress: Agreed or Behind, or signs out: Guest
//
// AuthenManager::CompareLater asks the server until it has answered. DataConflict settles all that may replace this device's
// progress, when the player is at home.
#pragma once
#include <string>

enum class eCopyState { Guest, Unknown, Agreed, Ahead, Behind, Apart };

// Which progress goes on: the account's copy in the cloud, or this device's. None: the player hasn't chosen.
enum class eChoice { None, Cloud, Device };
// The game chooses by itself where the player loses nothing.
enum class eChosenBy { Player, Game };

// All that the state depends on, for a player who has signed in and whose copy is known.
struct CopySides {
  std::string agreedHash, agreedMark;  // of the copy on which both agreed last; no hash if the player has just signed in
  bool hasWonHere = false;             // since then. What came by itself doesn't count: see FirstTouch.h
  bool isAllIn = true;                 // The copy also holds the payments of this device, which come along with any progress.
  std::string copyHash, copyMark;      // of the copy as it is now
  bool isSame = false;                 // The player owns the same in both, and has begun nothing more in the copy.
  bool isServersOlder = false;         // This device has kept the copy, and the server has only an older one.
  bool isPutBack = false;              // The copy lacks an upload that was agreed on: the server has gone back to older data.
  bool hasGrown = true;                // The copy has an upload that this device doesn't know.

  eCopyState State() const;
};
