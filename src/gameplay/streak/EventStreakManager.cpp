/*
 * Counts wins in a row for the kind of streak that the configuration names, and turns them into
 * crowns or extra shots. GivePowersTo runs before a level, OnLevelStart notes whether it counts,
 * and a win or a loss then changes the count. Crown wins live in StreakManager and the other kinds
 * in saveData; GetLevelSteak and SetLevelSreak hide the difference. A loss is first noted in
 * isResetCrown, and EndLostStreak carries it out when there is a network.
 */
#include "gameplay/streak/EventStreakManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "gameplay/powers/RandomPowwerManager.h"
#include "gameplay/streak/AdditionalMovesStreakPopup.h"
#include "gameplay/streak/StreakInfoPopup.h"
#include "gameplay/streak/StreakManager.h"
#include "liveops/EventSlip.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"

FIELDS_OF(EventStreakManager::SaveData, streakType, levelConfig, maxLevelConfig, levelElevator, maxLevelElevator, isResetCrown,
          crowns)
FIELDS_OF(EventStreakManager, saveData)
METHODS_OF(EventStreakManager, CheckEventAvailable)  // for developers
const eDynamicEventType EventStreakManager::TYPE = eDynamicEventType::Streak;

void EventStreakManager::Awake() {
  Home::SetStep(eHomeStep::EventStreak, {.run = &CRShowAtHome, .priority = &PriorityAtHome, .needsNetwork = true});
  // This ends a streak that was lost offline when the network comes back, without waiting for
  // another level.
  InternetChecker::OnInternetStatusChanged.Add(this, &EventStreakManager::EndLostStreak);
}

// ---- Wins in a row

int EventStreakManager::GetLevelSteak(eStreakType kind, bool isGetMax) const {
  switch (kind) {
    case eStreakType::Crown: return isGetMax ? StreakManager::I->MaxStreakCount() : StreakManager::I->StreakCount();
    case eStreakType::Move: return isGetMax ? saveData.maxLevelConfig : saveData.levelConfig;
    case eStreakType::Elevator: return isGetMax ? saveData.maxLevelElevator : saveData.levelElevator;
    case eStreakType::None: break;
  }
  return 0;
}

int EventStreakManager::GetCounterStage(eStreakType kind) const {
  int most = kind == eStreakType::Crown  ? StreakManager::MAX_STREAK_TYPE
             : kind == eStreakType::Move ? maxLevelAddMove
                                         : maxLevelElevator;
  // Seven wins give 3 crowns or 5 extra shots. The count itself goes on beyond the cap.
  return Clamp(GetLevelSteak(kind, false), 0, most);
}

void EventStreakManager::SetLevelSreak(eStreakType kind, int value) {
  if (kind == eStreakType::Crown) StreakManager::I->SetStreakCount(value);
  // The inner assignment stores the new count, and max then compares it with the record. A reset
  // to 0 after a best of 4 leaves the record at 4.
  if (kind == eStreakType::Move) saveData.maxLevelConfig = std::max(saveData.maxLevelConfig, saveData.levelConfig = value);
  if (kind == eStreakType::Elevator)
    saveData.maxLevelElevator = std::max(saveData.maxLevelElevator, saveData.levelElevator = value);
  SetDataChanged();
}

// ---- Levels

void EventStreakManager::GivePowersTo(int levelIndex) {
  // An older level that is played again gets no powers.
  if (levelIndex != GameData::I->MaxLevelPlayed() || !DeviceInfo::Online() || !isCrownUnlocked()) return;
  EndLostStreak();  // the network may be back, and nobody has told yet
  const StreakManager& crowns = *StreakManager::I;
  // The list counts from 0, so 2 crowns ask for index 1.
  for (BoosterType type : crowns.GetListBoosters(crowns.StreakCount() - 1)) RandomPowwerManager::I->AddStreakPowerAmount(type, 1);
}

// Without a network a level brings nothing of it, so it doesn't count against it either. Who switches that off later loses as ever.
void EventStreakManager::OnLevelStart() {
  // Both answers are kept for the whole level, because CountsNow reads them at its end. A network
  // that goes away in between doesn't change whether the level counts.
  isStreakCrownUI = isCrownUnlocked() && DeviceInfo::Online();
  isStreakAddMoveUI = isMoveUnlocked() && DeviceInfo::Online();
}

void EventStreakManager::OnLevelWon(bool) {
  if (!CountsNow()) return;
  // A noted loss must be carried out before the win is added. With 4 wins and a loss still noted,
  // this gives 0 and then 1; the other way round the count would go to 5, and the reset would take
  // this win too.
  EndLostStreak();  // as above
  SetLevelSreak(streakType(), GetLevelSteak(streakType(), false) + 1);
  Track();
}

void EventStreakManager::OnLevelLost() {
  if (!CountsNow()) return;
  // Tracking comes first, because OnLossFound may set the count to 0 and the length of the lost
  // streak would be gone.
  Track();
  OnLossFound();
}

// Who switches the network off does not keep his streak.
void EventStreakManager::OnLossFound() {
  // The note is made before the network is asked, so an offline loss stays in the save data until
  // EndLostStreak can act on it.
  saveData.isResetCrown = true;
  SetDataChanged();
  EndLostStreak();
}

void EventStreakManager::EndLostStreak() {
  // Offline, the || stops before the exchange, and the note stays. Online, the exchange clears it,
  // so one loss resets the count once.
  if (!DeviceInfo::Online() || !std::exchange(saveData.isResetCrown, false)) return;
  SetLevelSreak(streakType(), 0);
}

eLevelLoss EventStreakManager::LostByLeaving() const {
  bool counts = IsAvailable() && CountsNow() && LevelEventCollect::CanCollect();
  // Leaving costs a streak only if there is a stage above 0 to lose.
  return counts && GetCounterStage(streakType()) > 0 ? eLevelLoss::Streak : eLevelLoss::None;
}

// The crown stands for the whole row: what it brings at most is no number of them.
LevelStake EventStreakManager::GetLevelStake(bool) const {
  bool isCrown = streakType() == eStreakType::Crown;  // which may have changed since the level began
  LevelStake stake = LevelStake::Of(isCrown ? "Icons/Crown" : "Icons/Shots", GetCounterStage(streakType()), 290);
  stake.amount = isCrown ? "" : "+" + stake.amount;
  return stake;
}

void EventStreakManager::Track() const {
  GameTracking::TrackStreak(streakType() == eStreakType::Crown ? "power" : "move", GetCounterStage(streakType()),
                            GetLevelSteak(streakType(), false), GetLevelSteak(streakType(), true));
}

// ---- The life of the event

// The crowns have a record of their own, which only knows this window's.
void EventStreakManager::PayOwed(const std::string&) { saveData.crowns = StreakManager::I->StreakCount(); }
void EventStreakManager::TakeOver(const SaveData&) { StreakManager::I->SetStreakCount(saveData.crowns); }

bool EventStreakManager::HandleConfig() {
  const EnumInfo::Member* kind = NamesOf(eStreakType()).Find(KeyDict.Get(KEY_TYPE));
  // An unknown name and None are both reported and refused, and the kind that was set before
  // stays.
  if (!kind || eStreakType(kind->value) == eStreakType::None) {
    NoSuchName(KEY_TYPE, KeyDict.Get(KEY_TYPE), NamesOf(eStreakType())).Tell();
    return false;
  }
  saveData.streakType = eStreakType(kind->value);
  return true;
}

void EventStreakManager::CheckSyncData() {
  if (!HasReached(SentLevel())) StreakManager::I->SetStreakCount(0);
  DynamicEvent::CheckSyncData();
}

// Older games noted apart that he has seen it.
void EventStreakManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  // This follows the base class's loading, and |= can only add the mark, so one that was just
  // loaded is not cleared.
  saveData.hasShownNotify |= Text::Contains(data, "\"canShowPopup\":false");
}

// ---- At home

int EventStreakManager::PriorityAtHome() { return I->CanShowInfoPopup(); }

// StreakInfoPopup takes the first action for closing and the second for "Got it": closing leads
// nowhere, while "Got it" starts the next level.
Routine EventStreakManager::CRShowAtHome() {
  Action<> play = [] { Home::PlayNextLevel(); };
  return Home::CRWaitToShowPopup(I->isMoveUnlocked() ? AdditionalMovesStreakPopup::identifier : StreakInfoPopup::identifier,
                                 {Action<>(), play});
}
