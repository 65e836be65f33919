#include "liveops/BoardEvent.h"

#include <set>

#include "config/ChestConfig.h"
#include "framework/core/SaveGameManager.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/widgets/StreakNodeUIController.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ConfigRankRecord, rank, rewardType, amount, addType)
FIELDS_OF(BoardEvent)

// ---- The board

static auto Own(auto& players) { return std::ranges::find(players, 0, &BotPlayerData::LevelBot); }

int BoardEvent::PlayerRank() const {
  auto own = Own(ListPlayers());
  return own == ListPlayers().end() ? 0 : int(own - ListPlayers().begin()) + 1;
}
int BoardEvent::ShownScore() const {
  auto own = Own(ListPlayers());
  return own == ListPlayers().end() ? 0 : own->Score;
}

void BoardEvent::CreateNewPlayerList() {
  const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
  Board().listPlayers = bots.Make(botCount, row ? row->levelBot : usualLevels, Board().Now());
  Board().listPlayers.emplace_back().Score = Score();  // he begins behind them all
  OnUpdatePlayerInfo();
}

void BoardEvent::OnUpdatePlayerInfo() {
  auto own = Own(Board().listPlayers);
  if (own == Board().listPlayers.end()) return;
  own->SetPlayerLooks();
  SetDataChanged();
}

// Of equal ones the player is first once he has points, so a win is seen to count; then who got there last.
void BoardEvent::ReorderListPlayerByScore() {
  std::ranges::stable_sort(Board().listPlayers, std::greater(), [](const BotPlayerData& player) {
    return std::tuple(player.Score, player.IsPlayer() && player.Score > 0, player.LastTimeUpdate);
  });
  SetDataChanged();
}

void BoardEvent::UpdateBotScore() {
  if (Board().isClaimed || !bots.PlayOn(Board().listPlayers, *this)) return;
  ReorderListPlayerByScore();
  if (EventBots::IsOver(Board())) SaveGameManager::I->SaveInPlaceAsync();  // it stays as he sees it now
  OnBoardChanged();
}

void BoardEvent::UpdateCurrentPlayerScore() {
  auto own = Own(Board().listPlayers);
  if (own == Board().listPlayers.end() || own->Score == Score()) return;
  own->Score = Score();
  own->LastTimeUpdate = Board().Now();
  ReorderListPlayerByScore();
}

Routine BoardEvent::CRGrowBots() {
  do {
    UpdateBotScore();
    co_await RealSeconds(60);
  } while (IsAvailable());
}

int BoardEvent::AddWin() {
  int gain = StreakPoints(++Board().winStreak);
  Board().score += gain;
  SetDataChanged();
  OnBoardChanged();
  return gain;
}

// ---- Prizes

std::vector<PrimitiveRewardInfo> BoardEvent::GetListRewardConfigByRank(int rank) const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(Board().listConfig);
  const RankPrize* prize = RankPrize::Find(prizes, rank);
  return prize ? prize->rewards : std::vector<PrimitiveRewardInfo>();
}

eChestType BoardEvent::GetChest(int rank) const {
  std::vector<RankPrize> prizes = RankPrize::FromTiers(Board().listConfig);
  const RankPrize* prize = RankPrize::Find(prizes, rank);
  return prize ? ChestOfTier(int(prize - prizes.data())) : eChestType::None;
}

bool BoardEvent::HasPrize() const {
  if (Score() == 0) return false;  // who hasn't taken part also stands somewhere
  int rank = PlayerRank();
  if (ShownScore() != Score())  // as it will be once he has seen them: before all who have as many
    rank = 1 + int(std::ranges::count_if(ListPlayers(), [this](const BotPlayerData& player) { return player.Score > Score(); }));
  return GetChest(rank) != eChestType::None;
}

std::vector<PrimitiveRewardInfo> BoardEvent::FinalPrize() {
  UpdateBotScore();
  UpdateCurrentPlayerScore();
  return HasPrize() ? GetListRewardConfigByRank(PlayerRank()) : std::vector<PrimitiveRewardInfo>();
}

void BoardEvent::MarkClaimed() {
  Board().isClaimed = true;
  Board().shouldShowPopupOnEnd = false;
  Board().totalWinCount++;
}

GivenRewards BoardEvent::Claim(const std::string& window) {
  if (window != CurrentEventId() || !IsOver() || Board().isClaimed) return {};
  std::vector<PrimitiveRewardInfo> rewards = FinalPrize();
  std::vector<RankPrize> prizes = RankPrize::FromTiers(Board().listConfig);
  const RankPrize* prize = RankPrize::Find(prizes, PlayerRank());
  if (prize && prize->isWithheld) return {};
  MarkClaimed();
  return EndClaim(rewards, eTLocationType::Event, prizeReason);
}

void BoardEvent::PayOwed(const std::string&) {
  if (Score() <= 0 || Board().isClaimed) return;
  EndClaim(FinalPrize(), eTLocationType::Event, prizeReason, [this] { MarkClaimed(); });
}

// ---- At home

// Who has won nothing is not called to look: its button tells him.
bool BoardEvent::HasNewResult() const { return HasResult() && HasPrize() && HasDataDLC() && Board().shouldShowPopupOnEnd; }

void BoardEvent::SetResultSeen() {
  if (IsAvailable()) return;
  Board().shouldShowPopupOnEnd = false;
  SetDataChanged();
}

int BoardEvent::PriorityAtHome() {
  if (HasResult()) UpdateBotScore();  // the others have played on to the end
  return HasNewResult() ? HomeStep::URGENT + 1 : canShowPopup();
}

// ---- The life of the event

void BoardEvent::RegisterCallback() { ListenUntilOver(OnlineManager::EventOnChangePlayerInfo, &BoardEvent::OnUpdatePlayerInfo); }

bool BoardEvent::HandleConfig() {
  // The player keeps the prizes that he saw as he joined. What a slip withheld that evening, and what an early end of the table left out,
  // comes from the present one.
  std::vector<ConfigRankRecord>& prizes = Board().listConfig;
  const int last = prizes.empty() ? 0 : prizes.back().rank;
  std::set<int> withheld;  // ranks
  for (const ConfigRankRecord& prize : prizes)
    if (prize.amount == PrimitiveRewardInfo::WITHHELD) withheld.insert(prize.rank);
  std::erase_if(prizes, [&](const ConfigRankRecord& prize) { return withheld.contains(prize.rank); });
  std::ranges::copy_if(GetConfig<ConfigRankRecord>(rewardTable), std::back_inserter(prizes),
                       [&](const ConfigRankRecord& prize) { return prize.rank > last || withheld.contains(prize.rank); });
  std::ranges::stable_sort(prizes, {}, &ConfigRankRecord::rank);
  listConfigLevelBot = GetConfig<ConfigLevelBot>(botTable);
  return !Board().listConfig.empty();
}

void BoardEvent::PrepareAvailable() {
  if (ListPlayers().empty()) CreateNewPlayerList();
  Board().shouldShowPopupOnEnd = true;
  crGrowBots.Stop();
  crGrowBots = StartRoutine(CRGrowBots());
}
