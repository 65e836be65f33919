// EventArcheryArenaManager.cpp: the points and the row of wins in the archery arena.
#include "events/arena/EventArcheryArenaManager.h"

#include "config/rewards/ChestConfig.h"
#include "events/arena/ArcheryArenaPopups.h"
#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "services/analytics/TrackingEnums.h"

// Keeps the row of wins in two saved numbers, the present row and the ended one. A win at the
// first try goes through AddWin. A loss moves the present row into the ended one, which is later
// either added back or cleared. Awake ties the event's popups to the end of a level and to the
// home.
FIELDS_OF(EventArcheryArenaManager::SaveData, Named(listConfig, "ListConfig"), Named(listPlayers, "ListPlayers"),
          Named(score, "Score"), Named(winStreak, "WinStreak"), Named(isClaimed, "IsClaimed"),
          Named(shouldShowPopupOnEnd, "ShouldShowPopupOnEnd"), Named(totalWinCount, "TotalWinCount"), endedStreak)
FIELDS_OF(EventArcheryArenaManager, saveData)
const eDynamicEventType EventArcheryArenaManager::TYPE = eDynamicEventType::ArcheryArena;

EventArcheryArenaManager::EventArcheryArenaManager() {
  rewardTable = "ConfigRewardURL";
  KeyUrlDict = {{rewardTable, ""}, {botTable, ""}};
  bots.kind = eBotEventType::ArcheryArena;
  botCount = BOTS;
  prizeReason = eTEarnLocation::event_archeryarena;
  usualLevels = {0, 0, 0, 100};
}

void EventArcheryArenaManager::Awake() {
  ShowPopupController::SetShow(eLevelEnd::ArcheryArenaReward, &EventArcheryArenaRewardPopup::ShowAfterWin);
  ShowPopupController::SetShow(eLevelEnd::ArcheryArenaQuit, &EventArcheryArenaQuitPopup::AskBeforeLoss);
  Home::SetStep(eHomeStep::EventArcheryArena, {.run = &EventArcheryArenaInfoPopup::CRShowAtHome,
                                               .priority = &EventArcheryArenaInfoPopup::PriorityAtHome,
                                               .needsNetwork = true});
}

eChestType EventArcheryArenaManager::ChestOfTier(int tier) const { return ChestConfig::GetArcheryArenaRankChest(tier); }

// ---- The row of wins

void EventArcheryArenaManager::OnLevelWon(bool isFirstTry) {
  // A win after a failed try neither scores nor touches the row, and lastGain keeps its old value.
  if (isFirstTry) lastGain = AddWin();
}

void EventArcheryArenaManager::OnLevelLost() {
  // Without a row there is nothing to end, so an ended row that still waits stays as it is.
  if (WinStreak() == 0) return;
  // Must come before the reset below. If a row of 5 has ended and then one of 2, the 5 is kept.
  saveData.endedStreak = std::max(saveData.endedStreak, saveData.winStreak);
  saveData.winStreak = 0;
  SetDataChanged();
}

eLevelLoss EventArcheryArenaManager::LostByLeaving() const {
  const bool isStreakAtStake = IsAvailable() && WinStreak() > 0 && LevelEventCollect::CanCollect();
  return isStreakAtStake ? eLevelLoss::Streak : eLevelLoss::None;
}

// At the end of a level that still has shots, EventArcheryArenaQuitPopup shows the row of wins. So nothing else does.
LevelStake EventArcheryArenaManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 270;
  const LevelStatus& session = LevelStatus::Now();
  const bool isShownByPopup = session.IsEnd() && session.HasShots();
  // An empty stake stands for nothing to show.
  return isShownByPopup ? LevelStake() : LevelStake::Of("Emblems/Target", WinStreak(), PRIORITY);
}

void EventArcheryArenaManager::OnStreakPreservedSucceed() {
  // The exchange clears the ended row while adding it, so a second call adds 0. With 5 ended and 2
  // won since, the row becomes 7, the number that StreakIfSaved gives.
  saveData.winStreak += std::exchange(saveData.endedStreak, 0);
  SetDataChanged();
}
void EventArcheryArenaManager::OnStreakPreservedFailed() {
  saveData.endedStreak = 0;
  SetDataChanged();
}

// ---- The life of the event

void EventArcheryArenaManager::TakeOver(const SaveData& last) {
  // Of the last save only the total of wins is copied here, not its rows. lastGain lies outside
  // the save data, so it is reset separately.
  saveData.totalWinCount = last.totalWinCount;
  lastGain = 0;
}
