#include "events/arena/EventArcheryArenaManager.h"

#include "events/arena/ArcheryArenaPopups.h"
#include "events/arena/EventArcheryArenaInfoPopup.h"
#include "gameplay/interface/LevelEventCollect.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "liveops/EventRemoteConfigManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/StreakNodeUIController.h"
#include "online/api/OnlineManager.h"
#include "startup/records/GameData.h"
#include "startup/records/GameDataProfile.h"

FIELDS_OF(ConfigEventArcheryArenaRecord, rank, rewardType, amount, addType)
FIELDS_OF(EventArcheryArenaManager::SaveData, ListConfig, ListPlayers, Score, WinStreak, IsClaimed, ShouldShowPopupOnEnd, CanShowPopup,
          TotalWinCount)
FIELDS_OF(EventArcheryArenaManager, saveData)

void EventArcheryArenaManager::Awake() {
  ShowPopupController::SetShow(eLevelEnd::ArcheryArenaReward, &EventArcheryArenaRewardPopup::ShowAfterWin);
  ShowPopupController::SetShow(eLevelEnd::ArcheryArenaQuit, &EventArcheryArenaQuitPopup::AskBeforeLoss);
  AreaMenuMain::SetStep(eHomeStep::EventArcheryArena,
                        {.run = &EventArcheryArenaInfoPopup::CRShowAtHome, .priority = &EventArcheryArenaInfoPopup::PriorityAtHome});
}

// ---- The board

static auto Own(auto& players) { return std::ranges::find(players, 0, &BotPlayerData::LevelBot); }

int EventArcheryArenaManager::PlayerRank() const {
  auto own = Own(saveData.ListPlayers);
  return own == saveData.ListPlayers.end() ? 0 : int(own - saveData.ListPlayers.begin()) + 1;
}
int EventArcheryArenaManager::ShownScore() const {
  auto own = Own(saveData.ListPlayers);
  return own == saveData.ListPlayers.end() ? 0 : own->Score;
}

void EventArcheryArenaManager::CreateNewPlayerList() {
  const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
  std::vector<float> levels = row ? row->levelBot : std::vector<float>{0, 0, 0, 100};
  saveData.ListPlayers = bots.Make(BOTS, levels, saveData.Now());
  saveData.ListPlayers.emplace_back().Score = saveData.Score;  // he begins behind them all
  OnUpdatePlayerInfo();
}

void EventArcheryArenaManager::OnUpdatePlayerInfo() {
  auto own = Own(saveData.ListPlayers);
  if (own == saveData.ListPlayers.end()) return;
  own->Name = GameDataProfile::I->UserName();
  own->AvatarId = GameDataProfile::I->AvatarId();
  SetDataChanged();
}

// Of equal ones who got there last is first, so a win is seen to count.
void EventArcheryArenaManager::ReorderListPlayerByScore() {
  std::ranges::stable_sort(saveData.ListPlayers, std::greater(),
                           [](const BotPlayerData& player) { return std::pair(player.Score, player.LastTimeUpdate); });
  SetDataChanged();
}

void EventArcheryArenaManager::UpdateBotScore() {
  if (saveData.IsClaimed || !bots.PlayOn(saveData.ListPlayers, saveData)) return;
  ReorderListPlayerByScore();
  OnBoardChanged();
}

void EventArcheryArenaManager::UpdateCurrentPlayerScore() {
  auto own = Own(saveData.ListPlayers);
  if (own == saveData.ListPlayers.end() || own->Score == saveData.Score) return;
  own->Score = saveData.Score;
  own->LastTimeUpdate = saveData.Now();
  ReorderListPlayerByScore();
}

Routine EventArcheryArenaManager::CRGrowBots() {
  do {
    UpdateBotScore();
    co_await RealSeconds(60);
  } while (IsAvailable());
}

// ---- The row of wins

void EventArcheryArenaManager::OnLevelWon(bool isFirstTry) {
  if (!isFirstTry) return;
  ShouldShowPreserveStreak = false;
  lastGain = StreakPoints(++saveData.WinStreak);
  saveData.Score += lastGain;
  SetDataChanged();
  OnBoardChanged();
}

void EventArcheryArenaManager::OnLevelLost() {
  CachedStreak = std::exchange(saveData.WinStreak, 0);
  ShouldShowPreserveStreak = CachedStreak > 0;
  SetDataChanged();
}

// At the end of a level that still has shots EventArcheryArenaQuitPopup asks.
eLevelLoss EventArcheryArenaManager::LostByLeaving() const {
  const RollixController& session = *RollixController::I;
  bool asks = session.IsEnd() && (!session.isLimitShoot || session.RemainShoot > 0);
  return IsAvailable() && WinStreak() > 0 && LevelEventCollect::CanCollect() && !asks ? eLevelLoss::Streak : eLevelLoss::None;
}

void EventArcheryArenaManager::OnStreakPreservedSucceed() {
  if (!std::exchange(ShouldShowPreserveStreak, false)) return;
  saveData.WinStreak = CachedStreak;
  SetDataChanged();
}
void EventArcheryArenaManager::OnStreakPreservedFailed() {
  CachedStreak = 0;
  ShouldShowPreserveStreak = false;
}

// ---- Prizes

std::vector<PrimitiveRewardInfo> EventArcheryArenaManager::GetListRewardConfigByRank(int rank) const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(saveData.ListConfig);
  const RankPrize* prize = RankPrize::Find(prizes, rank);
  return prize ? prize->rewards : std::vector<PrimitiveRewardInfo>();
}

eChestType EventArcheryArenaManager::GetChest(int rank) const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(saveData.ListConfig);
  const RankPrize* prize = RankPrize::Find(prizes, rank);
  return prize ? ChestConfig::GetArcheryArenaRankChest(int(prize - prizes.data())) : eChestType::None;
}

bool EventArcheryArenaManager::HasResult() const {
  return EventBots::IsOver(saveData) && !IsAvailable() && !saveData.IsClaimed && saveData.Score > 0;
}

void EventArcheryArenaManager::Claim(bool isShown) {
  if (saveData.IsClaimed) return;
  UpdateBotScore();
  UpdateCurrentPlayerScore();
  int rank = PlayerRank();
  std::vector<PrimitiveRewardInfo> rewards = GetListRewardConfigByRank(rank);
  saveData.IsClaimed = true;
  saveData.ShouldShowPopupOnEnd = false;
  saveData.TotalWinCount++;
  SetDataChanged();
  if (isShown && !rewards.empty()) BaseChestRewardPopup::Show({.chestType = GetChest(rank), .infos = rewards});
  else PrimitiveRewardInfo::ClaimAll(rewards, eTLocationType::None, eTEarnLocation::None);
  SaveGameManager::I->SaveAsync(true, false, false);
  OnAvailableChanged(TYPE, IsAvailable());
}

// ---- The life of the event

bool EventArcheryArenaManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_ArcheryArena); }

void EventArcheryArenaManager::RegisterCallback() {
  DynamicEvent::RegisterCallback();
  OnlineManager::EventOnChangePlayerInfo.AddOnce(this, &EventArcheryArenaManager::OnUpdatePlayerInfo);
}
void EventArcheryArenaManager::UnRegisterCallback() {
  DynamicEvent::UnRegisterCallback();
  OnlineManager::EventOnChangePlayerInfo.Remove(this, &EventArcheryArenaManager::OnUpdatePlayerInfo);
}

void EventArcheryArenaManager::HandleResetSaveData() {
  if (saveData.Score > 0) Claim(false);
  int wins = saveData.TotalWinCount;
  saveData = {};
  saveData.TotalWinCount = wins;
  lastGain = 0;
  OnStreakPreservedFailed();
}

void EventArcheryArenaManager::HandleConfig() {
  if (saveData.ListConfig.empty()) saveData.ListConfig = GetConfig<ConfigEventArcheryArenaRecord>(KEY_REWARD_URL);
  listConfigLevelBot = GetConfig<ConfigEventCollectItemLevelBot>(KEY_BOT_URL);
  if (saveData.ListConfig.empty()) SetEventStatus(eEventStatus::Error);
  else CheckAvailable();
}

void EventArcheryArenaManager::PrepareAvailable() {
  if (saveData.ListPlayers.empty()) CreateNewPlayerList();
  saveData.ShouldShowPopupOnEnd = true;
  crGrowBots.Stop();
  crGrowBots = StartRoutine(CRGrowBots());
}
