// Agreement.h: the version of the account's copy that device and server have both had last. It tells which of them has
// something new since (see CopyState.h). AccountCopy changes it, and OnlineManager's record saves it.
#pragma once
#include <string>

struct Agreement {
  std::string ProfileHash;       // names that version; "" after signing out, and until the first comparison after signing in
  std::string AgreedAccount;     // the account whose copy it was; stays after signing out
  std::string AgreedBelongings;  // the mark of what the player owned in it
  int AgreedStars = 0;           // the stars in it; some games of 2 January 2027 have noted -1 for none
  std::string WriterName;        // the name under which this device counts its uploads (see DeviceCounts)

  // ---- What both haven't agreed on yet
  std::string SentBackup;        // the mark of an upload whose answer hasn't arrived
  bool IsReplacingCopy = false;  // This device's progress goes on in place of the copy, and it isn't uploaded yet.

  bool IsWith(const std::string& account) const { return !ProfileHash.empty() && AgreedAccount == account; }

  // The hash that a request tells the server, which compares it with its copy. While this device's progress is about to
  // replace the copy, only the upload (`writesCopy`) tells a hash.
  std::string HashToTell(bool writesCopy) const { return IsReplacingCopy && !writesCopy ? "" : ProfileHash; }

  // Device and server agree on this version, and nothing is open any more. "": the player has signed out.
  void SetHash(const std::string& hash) {
    ProfileHash = hash;
    SentBackup.clear();
    IsReplacingCopy = false;
  }
  // The next account begins as if the player had never signed in on this device.
  void ForgetAccount() {
    AgreedAccount.clear();
    AgreedBelongings.clear();
    AgreedStars = 0;
    WriterName.clear();
  }
};
