// EventsInLevels.cpp: passes on the start and the end of levels, to those events for which they count.
#include "liveops/EventsInLevels.h"

#include "engine/core/DeviceInfo.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "menus/greeting/OfflineNotice.h"
#include "menus/popups/TextFlyPopup.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleState.h"
#include "startup/GameManager.h"

// Serves as the term of the text and as a mark: TellWhatMissedWin compares pointers, so OnLevelWon
// must assign this very constant.
static constexpr const char* NETWORK_MISSING = "WinNeedsInternet_Name";

void EventsInLevels::Listen() {
  LevelEvents::OnLevelPreLoad.Add(this, &EventsInLevels::OnLevelPreload);
  LevelEvents::OnPreWin.Add(this, &EventsInLevels::OnPreWin);
  GameManager::OnWin.Add(this, &EventsInLevels::OnLevelWon);
  LevelEvents::OnLose.Add(this, &EventsInLevels::OnLevelLost);
  // Leaving a level is handled as a loss. OnLevelLost sorts out exits from levels that were won.
  LevelEvents::OnExit.Add(this, &EventsInLevels::OnLevelLost);
}

void EventsInLevels::OnLevelPreload() {
  // A text from an earlier level that was never shown must not appear after this one.
  missedWin = nullptr;
  const bool isNormalPlay = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  // If the highest level played is 41, only LevelIndex 42 is the newest.
  const bool isNewestLevel = LevelStatus::Now().LevelIndex - 1 == GameData::I->MaxLevelPlayed();
  if (isNormalPlay) DynamicEventManager::ForEach([](BaseDynamicEvent& event) { event.OnLevelStart(); });
  // Emptied before the return, so that a replayed level doesn't keep the list of the level before.
  running.clear();
  if (!isNewestLevel) return;
  DynamicEventManager::ForEachAvailable([this](BaseDynamicEvent& event) {
    event.CountPlay();
    if (event.CountsEachWin()) running.push_back(event.EventType());
  });
}

void EventsInLevels::OnPreWin() {
  if (!LevelEventCollect::CanCollect()) return;
  DynamicEventManager::ForEachAvailable([](BaseDynamicEvent& event) { event.OnPreWin(); });
}

void EventsInLevels::TellWhatMissedWin() {
  if (!missedWin) return;
  TextFlyPopup::Show({.term = missedWin});
  if (missedWin == NETWORK_MISSING) OfflineNotice::Skip();
  // Forgetting the term is what makes the text appear only once.
  missedWin = nullptr;
}

void EventsInLevels::OnLevelWon() {
  if (!LevelEventCollect::CanCollect()) return;
  const bool isFirstTry = LevelUnlockData::I->GetWinFirstTry(LevelStatus::Now().LevelIndex - 1);
  bool isAnyEventOver = false, isNetworkMissing = false;
  // Goes through unavailable events too, since one that ended during the level must still be
  // noticed.
  DynamicEventManager::ForEach([&](BaseDynamicEvent& event) {
    // Returns from the lambda only, so the next event follows.
    if (LevelEventCollect::CountsWins(event)) return event.OnLevelWon(isFirstTry);
    // Unavailable now, but on the list made when the level began: the event ended in between.
    const bool hasEnded = !event.IsAvailable() && std::ranges::count(running, event.EventType()) > 0;
    // What was gathered would have counted if the event hadn't ended since.
    if (event.HasGathered() || hasEnded) isAnyEventOver = true;
    else if (event.IsAvailable() && event.CountsEachWin()) isNetworkMissing = true;
    LevelEventCollect::SetCollect(event.EventType(), 0);  // The result of the level shows only what has counted.
  });
  // One ended event is enough to hide the reason of the network, as there is room for one text.
  if (isAnyEventOver) missedWin = "EventEndedBeforeWin_Name";
  else if (isNetworkMissing) missedWin = DeviceInfo::Online() ? "LevelBeganOffline_Name" : NETWORK_MISSING;
}

void EventsInLevels::OnLevelLost() {
  // Without the check for a win, leaving a won level would count as a loss.
  if (!LevelEventCollect::CanCollect() || LevelStatus::Now().IsWin()) return;
  DynamicEventManager::ForEachAvailable([](BaseDynamicEvent& event) { event.OnLevelLost(); });
}
