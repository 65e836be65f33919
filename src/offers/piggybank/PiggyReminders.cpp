// PiggyReminders.cpp: the reasons for which the popup of the piggy bank opens by itself.
#include "offers/piggybank/PiggyReminders.h"

#include "online/transport/SharedDays.h"

using enum eShowPiggyBankPopupType;

// Has the popup opened for this reason as often as it may? A reason that isn't listed has nothing left.
bool PiggyReminders::IsDone(eShowPiggyBankPopupType reason) const {
  const auto& reasons = PiggyBankConfig::I->DataShow;
  const auto row = std::ranges::find(reasons, reason, &ShowPiggyBankConfig::showType);
  const size_t i = size_t(reason);
  const int shown = i < timesShown.size() ? timesShown[i] : 0;
  return row == reasons.end() || shown >= row->targetShow;
}

const ShowPiggyBankConfig* PiggyReminders::Reason(const Moment& now, const Run& run) const {
  for (const ShowPiggyBankConfig& reason : PiggyBankConfig::I->DataShow)
    if (reason.placeType == now.place && !IsDone(reason.showType) && HoldsNow(reason, now, run)) return &reason;
  return nullptr;
}

bool PiggyReminders::HoldsNow(const ShowPiggyBankConfig& reason, const Moment& now, const Run& run) const {
  switch (reason.showType) {
    case Half: return now.canBreak;
    case Full: return now.isFull && IsDone(Half);
    case Three_Level: {  // After every so many wins.
      const int step = reason.everyValueLevel;
      const bool isStep = step == 0 ? winsWhenFull == 0 : winsWhenFull > 0 && winsWhenFull % step == 0;
      const bool isLeft = remindersByLevel >= 0 && remindersByLevel < reason.targetShow;
      return now.isFull && isStep && isLeft && lastLevel < now.level;
    }
    case Win_Two_Levels_In_Session: {  // Once, in the first run of the game on a day.
      const bool isFirstRunToday = runsToday <= 1;
      return now.isFull && isFirstRunToday && run.wins == reason.everyValueLevel;
    }
    default: return false;
  }
}

void PiggyReminders::NoteShown(const ShowPiggyBankConfig& reason, int level) {
  const size_t i = size_t(reason.showType);
  if (i >= timesShown.size()) timesShown.resize(i + 1);
  timesShown[i]++;
  if (reason.showType != Three_Level) return;
  lastLevel = level;
  remindersByLevel++;
}

// The first win with a full pig only begins the count.
void PiggyReminders::CountWin(Run& run) {
  const bool isFirstInRun = !std::exchange(run.hasWon, true);
  bool isNewDay = false;
  if (isFirstInRun) isNewDay = SharedHelper::CheckPassedDays(lastDay, 1, true);  // Notes this day, too.

  if (!IsDone(Three_Level)) {
    run.hasCountedLevels = true;
    if (remindersByLevel == -1) remindersByLevel = 0;
    else winsWhenFull++;
  } else if (!run.hasCountedLevels) {
    if (isNewDay) runsToday = 0;
    if (isFirstInRun) runsToday++;
    run.wins++;
  }
}
