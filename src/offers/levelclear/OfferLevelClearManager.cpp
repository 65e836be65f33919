// OfferLevelClearManager.cpp: finds the levels to celebrate, and watches the time of the sale.
#include "offers/levelclear/OfferLevelClearManager.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "offers/levelclear/OfferLevelClearPopup.h"
#include "player/GameData.h"
#include "player/times/Lasting.h"

FIELDS_OF(OfferLevelClearManager::SaveData, timeToShow, curLevel, packageName, checkClaimedPack, numShowDict)
FIELDS_OF(OfferLevelClearManager, saveData, stepShow)
const eDynamicEventType OfferLevelClearManager::TYPE = eDynamicEventType::OfferLevelClear;

void OfferLevelClearManager::Awake() { OfferLevelClearPopup::HandInSteps(); }

// With a step of 10, levels 10 and 20 count, but 15 doesn't. The step is tested before the modulo,
// which must not divide by 0.
bool OfferLevelClearManager::CanShowPopup(int level) const { return level >= 1 && stepShow != 0 && level % stepShow == 0; }

int OfferLevelClearManager::GetCurrentLevelClear() const {
  // The integer division rounds down: level 37 with a step of 10 gives 30.
  return stepShow ? GameData::I->MaxLevelPlayed() / stepShow * stepShow : 0;
}

// Foretells the answer of CheckShowPopup without starting the sale, so the conditions of both must
// stay alike.
bool OfferLevelClearManager::WouldShowPopup(int level) const {
  return IsAvailable() && CanShowPopup(level) && (saveData.curLevel < level || TimeLeft() > 0);
}

bool OfferLevelClearManager::CheckShowPopup(int level) {
  if (!IsAvailable() || !CanShowPopup(level)) return false;
  // Only a higher level opens a new window. Asking again for the same level just tells whether
  // time is left.
  if (saveData.curLevel < level) {
    saveData.curLevel = level;
    // Must be set before WatchTime, which starts nothing unless TimeLeft is above 0.
    saveData.timeToShow = TimeOnline::Stopwatch() + WINDOW;
    SetDataChanged();
    WatchTime();
    OnAvailableChanged(TYPE, true);  // The home must look at the button again.
  }
  return TimeLeft() > 0;
}

int64_t OfferLevelClearManager::TimeLeft() const {
  int64_t now = TimeOnline::Stopwatch();
  return Lasting::End(saveData.timeToShow, WINDOW, now) - now;
}

void OfferLevelClearManager::WatchTime() {
  // Ends the earlier watch, so a new window doesn't leave two of them running.
  crWatchTime.Stop();
  if (TimeLeft() > 0) crWatchTime = StartRoutine(CRWatchTime());
}

Routine OfferLevelClearManager::CRWatchTime() {
  while (TimeLeft() > 0) co_await Seconds(1);
  OnAvailableChanged(TYPE, IsAvailable());
}

int64_t OfferLevelClearManager::GetRemainTime() const {
  int64_t left = TimeLeft();
  // Without a running window, the base's time is shown.
  return left > 0 ? left : OnePackOffer::GetRemainTime();
}
