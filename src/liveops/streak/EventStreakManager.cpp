// EventStreakManager.cpp: counts new levels that are won in a row.
#include "liveops/streak/EventStreakManager.h"

#include "engine/core/DeviceInfo.h"
#include "level/powers/RandomPowwerManager.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/streak/AdditionalMovesStreakPopup.h"
#include "liveops/streak/StreakInfoPopup.h"
#include "liveops/streak/StreakManager.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(EventStreakManager::SaveData, streakType, Named(shots.now, "levelConfig"), Named(shots.longest, "maxLevelConfig"),
          Named(elevator.now, "levelElevator"), Named(elevator.longest, "maxLevelElevator"), isResetCrown, crowns)
FIELDS_OF(EventStreakManager, saveData)

namespace {
// Games from before 31 December 2026 saved in this field whether the player has yet to see the popup.
struct OlderStreakSave {
  FIELDS(OlderStreakSave)
  bool canShowPopup = true;
};
}  // namespace
FIELDS_OF(OlderStreakSave, canShowPopup)

METHODS_OF(EventStreakManager, CheckEventAvailable)  // for testers
const eDynamicEventType EventStreakManager::TYPE = eDynamicEventType::Streak;

void EventStreakManager::Awake() {
  Home::SetStep(eHomeStep::EventStreak, {.run = &CRShowAtHome, .priority = &PriorityAtHome, .needsNetwork = true});
  InternetChecker::OnInternetStatusChanged.Add(this, &EventStreakManager::EndLostStreak);
}

// ---- Wins in a row

WinStreak EventStreakManager::GetLevelSteak(eStreakType kind) const {
  switch (kind) {
    case eStreakType::Crown: return {StreakManager::I->StreakCount(), StreakManager::I->MaxStreakCount()};
    case eStreakType::Move: return saveData.shots;
    case eStreakType::Elevator: return saveData.elevator;
    default: return {};
  }
}

// More wins in a row bring no more than this.
int EventStreakManager::HighestStage(eStreakType kind) {
  switch (kind) {
    case eStreakType::Crown: return StreakManager::MAX_STREAK_TYPE;
    case eStreakType::Move: return maxLevelAddMove;
    default: return maxLevelElevator;
  }
}

int EventStreakManager::GetCounterStage(eStreakType kind) const { return Clamp(GetLevelSteak(kind).now, 0, HighestStage(kind)); }

void EventStreakManager::SetLevelSreak(eStreakType kind, int value) {
  switch (kind) {
    case eStreakType::Crown: StreakManager::I->SetStreakCount(value); break;
    case eStreakType::Move: saveData.shots.Set(value); break;
    case eStreakType::Elevator: saveData.elevator.Set(value); break;
    default: break;
  }
  SetDataChanged();
}

// ---- Levels

void EventStreakManager::GivePowersTo(int levelIndex) {
  if (levelIndex != GameData::I->MaxLevelPlayed() || !DeviceInfo::Online() || !isCrownUnlocked()) return;
  EndLostStreak();
  const StreakManager& crowns = *StreakManager::I;
  for (BoosterType type : crowns.GetListBoosters(crowns.StreakCount() - 1)) RandomPowwerManager::I->AddStreakPowerAmount(type, 1);
}

// What holds at the start of a level holds until its end, whatever the network does meanwhile.
void EventStreakManager::OnLevelStart() {
  EndLostStreak();
  const bool doesCount = (isCrownUnlocked() || isMoveUnlocked()) && DeviceInfo::Online();
  countedKind = doesCount ? streakType() : eStreakType::None;
}

// If the calendar has gone on to another kind of streak during the level, the win is the first one of that kind.
void EventStreakManager::OnLevelWon(bool) {
  EndLostStreak();
  SetLevelSreak(streakType(), GetLevelSteak(streakType()).now + 1);
  Track();
}

void EventStreakManager::OnLevelLost() {
  if (!CountsNow()) return;
  Track();
  OnLossFound();
}

// The loss is saved first. So a player who switches the network off loses the streak all the same, a little later.
void EventStreakManager::OnLossFound() {
  saveData.isResetCrown = true;
  SetDataChanged();
  EndLostStreak();
}

void EventStreakManager::EndLostStreak() {
  if (!saveData.isResetCrown || !DeviceInfo::Online()) return;
  saveData.isResetCrown = false;
  SetLevelSreak(streakType(), 0);
}

eLevelLoss EventStreakManager::LostByLeaving() const {
  const bool doesLevelCount = IsAvailable() && CountsNow() && LevelEventCollect::CanCollect();
  const bool hasStreak = GetCounterStage(streakType()) > 0;
  return doesLevelCount && hasStreak ? eLevelLoss::Streak : eLevelLoss::None;
}

// Extra shots are shown with their number. One crown stands for the whole streak, so it has none.
LevelStake EventStreakManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 290;
  const bool isCrown = streakType() == eStreakType::Crown;
  LevelStake stake = LevelStake::Of(isCrown ? "Icons/Crown" : "Icons/Shots", GetCounterStage(streakType()), PRIORITY);
  stake.amount = isCrown ? "" : "+" + stake.amount;
  return stake;
}

void EventStreakManager::Track() const {
  const WinStreak streak = GetLevelSteak(streakType());
  const char* kind = streakType() == eStreakType::Crown ? "power" : "move";
  GameTracking::TrackStreak(kind, GetCounterStage(streakType()), streak.now, streak.longest);
}

// ---- The life of the event

// StreakManager keeps the number of crowns, but only one for all windows of the event. So each window notes its own as it
// ends, and brings it back if the window returns.
void EventStreakManager::PayOwed(const std::string&) { saveData.crowns = StreakManager::I->StreakCount(); }
void EventStreakManager::TakeOver(const SaveData&) { StreakManager::I->SetStreakCount(saveData.crowns); }

bool EventStreakManager::HandleConfig() {
  const EnumInfo::Member* kind = NamesOf(eStreakType()).Find(KeyDict.Get(KEY_TYPE));
  if (!kind || eStreakType(kind->value) == eStreakType::None) {
    NoSuchName(KEY_TYPE, KeyDict.Get(KEY_TYPE), NamesOf(eStreakType())).Tell();
    return false;
  }
  EndLostStreak();  // before the kind changes, since the lost streak is of the former one
  saveData.streakType = eStreakType(kind->value);
  return true;
}

void EventStreakManager::CheckSyncData() {
  if (!HasReached(SentLevel())) StreakManager::I->SetStreakCount(0);
  DynamicEvent::CheckSyncData();
}

void EventStreakManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  if (!Json::ReadNew<OlderStreakSave>(data).canShowPopup) saveData.hasShownNotify = true;
}

// ---- At home

// An invitation that the player has seen makes room for others.
int EventStreakManager::GetPopupPriority() const {
  const int usual = DynamicEvent::GetPopupPriority();
  return CanShowInfoPopup() ? usual : usual - 1;
}

int EventStreakManager::PriorityAtHome() { return I->CanShowInfoPopup(); }

Routine EventStreakManager::CRShowAtHome() {
  const Action<> onClosed;
  const Action<> onGotIt = [] { Home::PlayNextLevel(); };
  const char* popup = I->isMoveUnlocked() ? AdditionalMovesStreakPopup::identifier : StreakInfoPopup::identifier;
  return Home::CRWaitToShowPopup(popup, {onClosed, onGotIt});
}
