#include "offers/levelclear/OfferLevelClearManager.h"

#include "liveops/eDynamicEventType.h"
#include "offers/levelclear/OfferLevelClearPopup.h"
#include "online/transport/TimeOnline.h"
#include "startup/records/GameData.h"

FIELDS_OF(OfferLevelClearManager::SaveData, timeToShow, curLevel, packageName, checkClaimedPack, numShowDict)
FIELDS_OF(OfferLevelClearManager, saveData, stepShow)
const eDynamicEventType OfferLevelClearManager::TYPE = eDynamicEventType::OfferLevelClear;

void OfferLevelClearManager::Awake() { OfferLevelClearPopup::HandInSteps(); }

bool OfferLevelClearManager::CanShowPopup(int level) const { return level >= 1 && stepShow != 0 && level % stepShow == 0; }

int OfferLevelClearManager::GetCurrentLevelClear() const {
  return stepShow ? GameData::I->MaxLevelPlayed() / stepShow * stepShow : 0;
}

bool OfferLevelClearManager::WouldShowPopup(int level) const {
  return IsAvailable() && CanShowPopup(level) &&
         (saveData.curLevel < level || saveData.timeToShow >= TimeOnline::NowTimeZoneOffset());
}

bool OfferLevelClearManager::CheckShowPopup(int level) {
  if (!IsAvailable() || !CanShowPopup(level)) return false;
  if (saveData.curLevel < level) {
    saveData.curLevel = level;
    saveData.timeToShow = TimeOnline::NowTimeZoneOffset() + WINDOW;
    SetDataChanged();
    WatchTime();
    OnAvailableChanged(TYPE, true);  // the home looks at its button
  }
  return saveData.timeToShow >= TimeOnline::NowTimeZoneOffset();
}

void OfferLevelClearManager::WatchTime() {
  crWatchTime.Stop();
  if (saveData.timeToShow >= 0) crWatchTime = StartRoutine(CRWatchTime());
}

Routine OfferLevelClearManager::CRWatchTime() {
  while (TimeOnline::NowTimeZoneOffset() < saveData.timeToShow) {
    TimeOnline::PullBack(saveData.timeToShow, WINDOW, TimeOnline::NowTimeZoneOffset());
    co_await Seconds(1);
  }
  saveData.timeToShow = -1;
  SetDataChanged();
  OnAvailableChanged(TYPE, IsAvailable());
}

int64_t OfferLevelClearManager::GetRemainTime() const {
  int64_t left = saveData.timeToShow - TimeOnline::NowTimeZoneOffset();
  return left > 0 ? left : OnePackOffer::GetRemainTime();
}
