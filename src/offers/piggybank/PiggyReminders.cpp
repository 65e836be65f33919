// PiggyReminders.cpp: the reasons for which the popup of the piggy bank opens by itself.
#include "offers/piggybank/PiggyReminders.h"

#include "services/server/SharedDays.h"

using enum eShowPiggyBankPopupType;

// Has the popup opened for this reason as often as it may? A reason that isn't listed has nothing left.
bool PiggyReminders::IsDone(eShowPiggyBankPopupType reason) const {
  const auto& reasons = PiggyBankConfig::I->DataShow;
  const auto row = std::ranges::find(reasons, reason, &ShowPiggyBankConfig::showType);
  const size_t i = size_t(reason);
  const int shown = i < listCounterShowPopup.size() ? listCounterShowPopup[i] : 0;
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
      const bool isStep = step == 0 ? counterEveryLevel == 0 : counterEveryLevel > 0 && counterEveryLevel % step == 0;
      const bool isLeft = counterLevel >= 0 && counterLevel < reason.targetShow;
      return now.isFull && isStep && isLeft && saveLevel < now.level;
    }
    case Win_Two_Levels_In_Session: {  // Once, in the first run of the game on a day.
      const bool isFirstRunToday = counterUserSession <= 1;
      return now.isFull && isFirstRunToday && run.wins == reason.everyValueLevel;
    }
    default: return false;
  }
}

void PiggyReminders::NoteShown(const ShowPiggyBankConfig& reason, int level) {
  const size_t i = size_t(reason.showType);
  if (i >= listCounterShowPopup.size()) listCounterShowPopup.resize(i + 1);
  listCounterShowPopup[i]++;
  if (reason.showType != Three_Level) return;
  saveLevel = level;
  counterLevel++;
}

// The first win with a full pig only begins the count.
void PiggyReminders::CountWin(Run& run) {
  const bool isFirstInRun = !std::exchange(run.hasWon, true);
  bool isNewDay = false;
  if (isFirstInRun) isNewDay = SharedHelper::CheckPassedDays(lastTime, 1, true);  // Notes this day, too.

  if (!IsDone(Three_Level)) {
    run.isNewSession = false;
    if (counterLevel == -1) counterLevel = 0;
    else counterEveryLevel++;
  } else if (run.isNewSession) {
    if (isNewDay) counterUserSession = 0;
    if (isFirstInRun) counterUserSession++;
    run.wins++;
  }
}
