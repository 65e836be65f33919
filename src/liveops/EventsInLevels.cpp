// EventsInLevels.cpp: passes on the start and the end of levels, to those events for which they count.
#include "liveops/EventsInLevels.h"

#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/popups/TextFlyPopup.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleState.h"
#include "startup/GameManager.h"

void EventsInLevels::Listen() {
  LevelEvents::OnLevelPreLoad.Add(this, &EventsInLevels::OnLevelPreload);
  LevelEvents::OnPreWin.Add(this, &EventsInLevels::OnPreWin);
  GameManager::OnWin.Add(this, &EventsInLevels::OnLevelWon);
  LevelEvents::OnLose.Add(this, &EventsInLevels::OnLevelLost);
  LevelEvents::OnExit.Add(this, &EventsInLevels::OnLevelLost);
}

void EventsInLevels::OnLevelPreload() {
  missedWin = nullptr;
  const bool isNormalPlay = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  const bool isNewestLevel = LevelStatus::Now().LevelIndex - 1 == GameData::I->MaxLevelPlayed();
  if (isNormalPlay) DynamicEventManager::ForEach([](BaseDynamicEvent& event) { event.OnLevelStart(); });
  if (isNewestLevel) DynamicEventManager::ForEachAvailable([](BaseDynamicEvent& event) { event.CountPlay(); });
}

void EventsInLevels::OnPreWin() {
  if (!LevelEventCollect::CanCollect()) return;
  DynamicEventManager::ForEachAvailable([](BaseDynamicEvent& event) { event.OnPreWin(); });
}

// To these events each win brings something. Others count what the level has gathered for them, also without a network.
static bool CountsEachWin(const BaseDynamicEvent& event) {
  using enum eDynamicEventType;
  constexpr eDynamicEventType KINDS[] = {MissionPass, UserLeague, WeeklyContest, WinStreak};
  return std::ranges::count(KINDS, event.EventType()) > 0;
}

void EventsInLevels::TellWhatMissedWin() {
  if (missedWin) TextFlyPopup::Show({.term = missedWin});
  missedWin = nullptr;
}

void EventsInLevels::OnLevelWon() {
  if (!LevelEventCollect::CanCollect()) return;
  const bool isFirstTry = LevelUnlockData::I->GetWinFirstTry(LevelStatus::Now().LevelIndex - 1);
  bool isAnyEventOver = false, isNetworkMissing = false;
  DynamicEventManager::ForEach([&](BaseDynamicEvent& event) {
    if (LevelEventCollect::CountsWins(event)) return event.OnLevelWon(isFirstTry);
    if (event.HasGathered()) isAnyEventOver = true;  // It has ended since: otherwise what was gathered would have counted.
    else if (event.IsAvailable() && CountsEachWin(event)) isNetworkMissing = true;
    LevelEventCollect::SetCollect(event.EventType(), 0);  // The result of the level shows only what has counted.
  });
  if (isAnyEventOver) missedWin = "EventEndedBeforeWin_Name";
  else if (isNetworkMissing) missedWin = "WinNeedsInternet_Name";
}

void EventsInLevels::OnLevelLost() {
  if (!LevelEventCollect::CanCollect() || LevelStatus::Now().IsWin()) return;
  DynamicEventManager::ForEachAvailable([](BaseDynamicEvent& event) { event.OnLevelLost(); });
}
