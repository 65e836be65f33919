// PiggyReminders.h: when the popup of the piggy bank opens by itself, and how often it has done so. PiggyBankConfig lists
// the reasons: the pig can be broken, it is full, and it is still full some wins later.
#pragma once
#include "config/PiggyBankConfig.h"

// A part of the pig's record, which lists these fields.
struct PiggyReminders {
  std::vector<int> listCounterShowPopup;  // By eShowPiggyBankPopupType, the reason.
  int saveLevel = 0;                      // The last level after which a full pig has reminded the player.
  int counterLevel = -1;                  // How often it has done so. -1: the pig isn't full yet.
  int counterEveryLevel = 0;
  int counterUserSession = 0;  // Runs of the game today in which the player has won with a full pig.
  int64_t lastTime = -1;       // The last such day.

  // What counts only until the game ends. All wins are those with a full pig.
  struct Run {
    int wins = 0;  // While no reminders by levels are left.
    bool hasWon = false;
    bool isNewSession = true;  // No win has counted for the reminders by levels yet.
  };
  struct Moment {
    int level;
    eShowPiggyBankPlace place;
    bool canBreak, isFull;  // The pig.
  };

  // The first reason that holds now. Null if there is none.
  const ShowPiggyBankConfig* Reason(const Moment& now, const Run& run) const;
  void NoteShown(const ShowPiggyBankConfig& reason, int level);
  void CountWin(Run& run);

 private:
  bool IsDone(eShowPiggyBankPopupType reason) const;
  bool HoldsNow(const ShowPiggyBankConfig& reason, const Moment& now, const Run& run) const;
};
