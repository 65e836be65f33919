#include "events/arena/EventArcheryArenaManager.h"

#include "config/ChestConfig.h"
#include "events/arena/ArcheryArenaPopups.h"
#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(EventArcheryArenaManager::SaveData, Named(listConfig, "ListConfig"), Named(listPlayers, "ListPlayers"),
          Named(score, "Score"), Named(winStreak, "WinStreak"), Named(isClaimed, "IsClaimed"),
          Named(shouldShowPopupOnEnd, "ShouldShowPopupOnEnd"), Named(totalWinCount, "TotalWinCount"))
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
  if (!isFirstTry) return;
  ShouldShowPreserveStreak = false;
  lastGain = AddWin();
}

// Who tries again and loses once more can still rescue the row that the first loss has ended.
void EventArcheryArenaManager::OnLevelLost() {
  if (WinStreak() == 0) return;
  CachedStreak = std::exchange(saveData.winStreak, 0);
  ShouldShowPreserveStreak = true;
  SetDataChanged();
}

eLevelLoss EventArcheryArenaManager::LostByLeaving() const {
  return IsAvailable() && WinStreak() > 0 && LevelEventCollect::CanCollect() ? eLevelLoss::Streak : eLevelLoss::None;
}

// At the end of a level that still has shots EventArcheryArenaQuitPopup tells.
LevelStake EventArcheryArenaManager::GetLevelStake(bool) const {
  const LevelStatus& session = LevelStatus::Now();
  bool asks = session.IsEnd() && session.HasShots();
  return asks ? LevelStake() : LevelStake::Of("Emblems/Target", WinStreak(), 270);
}

void EventArcheryArenaManager::OnStreakPreservedSucceed() {
  if (!std::exchange(ShouldShowPreserveStreak, false)) return;
  saveData.winStreak = CachedStreak;
  SetDataChanged();
}
void EventArcheryArenaManager::OnStreakPreservedFailed() {
  CachedStreak = 0;
  ShouldShowPreserveStreak = false;
}

// ---- The life of the event

void EventArcheryArenaManager::TakeOver(const SaveData& last) {
  saveData.totalWinCount = last.totalWinCount;
  lastGain = 0;
  OnStreakPreservedFailed();
}
