// BoardEvent.cpp: the board, its prizes, and what the home shows of it.
#include "liveops/boards/BoardEvent.h"

#include "config/rewards/ChestConfig.h"
#include "framework/core/SaveGameManager.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ConfigRankRecord, rank, rewardType, amount, addType)
FIELDS_OF(BoardEvent)

// ---- The board

// The player's own entry, or the end of the list.
static auto FindPlayer(auto& players) { return std::ranges::find_if(players, &BotPlayerData::IsPlayer); }

int BoardEvent::PlayerRank() const {
  auto player = FindPlayer(ListPlayers());
  return player == ListPlayers().end() ? 0 : int(player - ListPlayers().begin()) + 1;
}
int BoardEvent::ShownScore() const {
  auto player = FindPlayer(ListPlayers());
  return player == ListPlayers().end() ? 0 : player->Score;
}

void BoardEvent::CreateNewPlayerList() {
  const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
  Board().listPlayers = bots.Make(botCount, row ? row->levelBot : usualLevels, Board().Now());
  BotPlayerData& player = Board().listPlayers.emplace_back();  // The player begins at the last place.
  player.Score = Score();
  OnUpdatePlayerInfo();
}

void BoardEvent::OnUpdatePlayerInfo() {
  auto player = FindPlayer(Board().listPlayers);
  if (player == Board().listPlayers.end()) return;
  player->SetPlayerLooks();
  SetDataChanged();
}

// Of equal scores, the player's comes first, so that each win is seen to count. Then comes the one that was reached last.
void BoardEvent::ReorderListPlayerByScore() {
  std::ranges::stable_sort(Board().listPlayers, std::greater(), [](const BotPlayerData& entry) {
    const bool isPlayerWithPoints = entry.IsPlayer() && entry.Score > 0;
    return std::tuple(entry.Score, isPlayerWithPoints, entry.LastTimeUpdate);
  });
  SetDataChanged();
}

void BoardEvent::UpdateBotScore() {
  if (Board().isClaimed) return;
  const bool hasChanged = bots.PlayOn(Board().listPlayers, *this);
  if (!hasChanged) return;
  ReorderListPlayerByScore();
  const bool isFinal = EventBots::IsOver(Board());
  if (isFinal) SaveGameManager::I->SaveInPlaceAsync();  // The result must stay as the player sees it now.
  OnBoardChanged();
}

void BoardEvent::UpdateCurrentPlayerScore() {
  auto player = FindPlayer(Board().listPlayers);
  if (player == Board().listPlayers.end() || player->Score == Score()) return;
  player->Score = Score();
  player->LastTimeUpdate = Board().Now();
  ReorderListPlayerByScore();
}

Routine BoardEvent::CRGrowBots() {
  constexpr double SECONDS_BETWEEN_UPDATES = 60;
  do {
    UpdateBotScore();
    co_await RealSeconds(SECONDS_BETWEEN_UPDATES);
  } while (IsAvailable());
}

int BoardEvent::AddWin() {
  Board().winStreak++;
  const int gain = StreakPoints(Board().winStreak);
  Board().score += gain;
  SetDataChanged();
  OnBoardChanged();
  return gain;
}

// ---- Prizes

// The player keeps the prizes that the board showed as the player joined. Games from before 2 January 2027 have noted prizes
// that a mistake withheld then by an amount below 0: these are read again.
void BoardEvent::ReadPrizes(const std::string& window) {
  std::vector<ConfigRankRecord>& prizes = Board().listConfig;
  const bool areKnown = !prizes.empty() &&
                        std::ranges::none_of(prizes, [](int amount) { return amount < 0; }, &ConfigRankRecord::amount);
  if (areKnown) return;
  const std::vector<ConfigRankRecord> table = GetConfigOf<ConfigRankRecord>(window, rewardTable);
  if (!table.empty()) prizes = table;
}

std::optional<RankPrize> BoardEvent::PrizeOf(int rank) const {
  const std::vector<RankPrize> prizes = RankPrize::FromTiers(Board().listConfig);
  const RankPrize* prize = RankPrize::Find(prizes, rank);
  return prize ? std::optional(*prize) : std::nullopt;
}

std::vector<PrimitiveRewardInfo> BoardEvent::GetListRewardConfigByRank(int rank) const {
  return PrizeOf(rank).value_or(RankPrize()).rewards;
}

eChestType BoardEvent::GetChest(int rank) const {
  const std::optional<RankPrize> prize = PrizeOf(rank);
  return prize ? ChestOfTier(prize->tier) : eChestType::None;
}

bool BoardEvent::HasPrize() const {
  const bool hasTakenPart = Score() > 0;
  if (!hasTakenPart) return false;
  int rank = PlayerRank();
  const bool willClimb = ShownScore() != Score();
  if (willClimb) {  // The player's entry will then stand before all who have as many points.
    auto isAhead = [this](const BotPlayerData& entry) { return entry.Score > Score(); };
    rank = 1 + int(std::ranges::count_if(ListPlayers(), isAhead));
  }
  return GetChest(rank) != eChestType::None;
}

void BoardEvent::PlayToEnd() {
  UpdateBotScore();
  UpdateCurrentPlayerScore();
}

std::vector<PrimitiveRewardInfo> BoardEvent::RewardsOfResult() const {
  return HasPrize() ? GetListRewardConfigByRank(PlayerRank()) : std::vector<PrimitiveRewardInfo>();
}

void BoardEvent::MarkClaimed() {
  Board().isClaimed = true;
  Board().shouldShowPopupOnEnd = false;
  Board().totalWinCount++;
}

GivenRewards BoardEvent::Claim(const std::string& window) {
  if (window != CurrentEventId() || !IsOver() || Board().isClaimed) return {};
  PlayToEnd();
  const std::vector<PrimitiveRewardInfo> rewards = RewardsOfResult();
  MarkClaimed();
  return GiveMarked(rewards, eTLocationType::Event, prizeReason);
}

void BoardEvent::PayOwed(const std::string& window) {
  ReadPrizes(window);
  if (Score() <= 0 || Board().isClaimed) return;
  PlayToEnd();
  EndClaim(RewardsOfResult(), eTLocationType::Event, prizeReason, [this] { MarkClaimed(); });
}

// ---- At home

// A result without a prize opens no popup by itself. The event's button shows it.
bool BoardEvent::HasNewResult() const { return HasResult() && HasPrize() && HasDataDLC() && Board().shouldShowPopupOnEnd; }

void BoardEvent::SetResultSeen() {
  if (IsAvailable()) return;
  Board().shouldShowPopupOnEnd = false;
  SetDataChanged();
}

int BoardEvent::PriorityAtHome() {
  if (HasResult()) UpdateBotScore();
  if (HasNewResult()) return HomeStep::URGENT + 1;
  return IsUnseen() ? 1 : 0;
}

// ---- The life of the event

void BoardEvent::RegisterCallback() { ListenUntilOver(OnlineManager::EventOnChangePlayerInfo, &BoardEvent::OnUpdatePlayerInfo); }

bool BoardEvent::HandleConfig() {
  ReadPrizes(EventInfo->id);
  listConfigLevelBot = GetConfig<ConfigLevelBot>(botTable);
  return !Board().listConfig.empty();
}

void BoardEvent::PrepareAvailable() {
  if (ListPlayers().empty()) CreateNewPlayerList();
  Board().shouldShowPopupOnEnd = true;
  crGrowBots.Stop();
  crGrowBots = StartRoutine(CRGrowBots());
}
