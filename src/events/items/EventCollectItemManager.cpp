#include "events/items/EventCollectItemManager.h"

#include "config/GlobalLooks.h"
#include "engine/core/Random.h"
#include "engine/data/Layouts.h"
#include "events/items/EventCollectItemPopup.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

ENUM_NAMES(eEventCollectItemState)
FIELDS_OF(DataSaveCollectItemInfo, state)
FIELDS_OF(EventCollectItemManager::SaveData, curData, lastData, itemRushState, score, shownScore, isClaimed, isResultShown,
          currentList, listConfigLevelBot)
FIELDS_OF(EventCollectItemManager, saveData)
const eDynamicEventType EventCollectItemManager::TYPE = eDynamicEventType::CollectItems;

void EventCollectItemManager::Awake() {
  LevelEvents::OnStartPushDone.Add(this, &EventCollectItemManager::SpawnItems);
  Home::SetStep(eHomeStep::CollectItems, {.run = &EventCollectItemInfoPopup::CRShowAtHome,
                                          .priority = &EventCollectItemInfoPopup::PriorityAtHome,
                                          .needsNetwork = true});
}

// ---- The board

std::vector<BotPlayerData> EventCollectItemManager::GetBoard(int playerScore) const {
  BotPlayerData own;
  own.SetPlayerLooks();
  own.Score = playerScore;
  std::vector<BotPlayerData> board = saveData.currentList;
  board.insert(playerScore > 0 ? board.begin() : board.end(), own);  // of equal ones he is first, once he has caught something
  std::ranges::stable_sort(board, std::greater(), &BotPlayerData::Score);
  return board;
}

int EventCollectItemManager::GetRank(int playerScore) const {
  std::vector<BotPlayerData> board = GetBoard(playerScore);
  return int(std::ranges::find(board, 0, &BotPlayerData::Id) - board.begin()) + 1;
}

std::vector<float> EventCollectItemManager::GetEventProgress() const {
  if (!HasJoined()) return {0};
  const BotPlayerData* settled = saveData.curData.curPlayer();
  return {Clamp01(1 - float((settled ? settled->Rank : GetRank(score())) - 1) / BOTS)};
}

void EventCollectItemManager::MakeOthers() {
  const auto* row = EventBots::RowFor(saveData.listConfigLevelBot, GameData::I->MaxLevelPlayed());
  saveData.currentList = bots.Make(BOTS, row ? row->levelBot : std::vector<float>(), saveData.Now());
}

void EventCollectItemManager::UpdateBotScore() {
  if (saveData.isClaimed || !bots.PlayOn(saveData.currentList, *this)) return;
  SetDataChanged();
  if (EventBots::IsOver(saveData)) SaveGameManager::I->SaveInPlaceAsync();  // the result stays as he sees it now
  OnBoardChanged();
}

void EventCollectItemManager::Join() {
  if (HasJoined() || !IsAvailable()) return;
  UpdateBotScore();
  saveData.itemRushState = eEventCollectItemState::Unlock;
  EventTracking::TrackEventCollectItemsStart();
  SetDataChanged();
}

// ---- In levels

void EventCollectItemManager::SpawnItems() {
  if (!LevelEventCollect::CanCollect() || !IsAvailableToCollect()) return;
  std::vector<BallController*> balls = RollixController::I->GetAllBalls();
  std::erase_if(balls,
                [](const BallController* ball) { return !ball->IsNormalBall() || ball->propObject || ball->IndexOnPath < 0; });
  Random::Game().Shuffle(balls);
  for (size_t i = 0; i < std::min(balls.size(), size_t(ITEMS)); i++) {
    Instantiate(Layouts::Load("Prefabs/Level/EventItem"), balls[i]->rootHolder);
    balls[i]->UpdateRenderer();
  }
}

void EventCollectItemManager::AddCacheScore() {
  if (IsAvailableToCollect()) LevelEventCollect::AddCollect(TYPE, 1);
}

int EventCollectItemManager::TotalCacheScoreInMatch(bool isFirstTry) const {
  int difficulty = RollixController::I->Difficulty();
  return LevelEventCollect::GetCollectAmount(TYPE) * (isFirstTry ? GlobalLooks::GetMultiValue(difficulty) : 1);
}

LevelStake EventCollectItemManager::GetLevelStake(bool) const {
  return LevelStake::Of("Emblems/Fish", TotalCacheScoreInMatch(GameManager::IsFirstTryCurLevel), 150);
}

void EventCollectItemManager::OnLevelWon(bool isFirstTry) {
  if (saveData.itemRushState != eEventCollectItemState::Unlock) return;
  saveData.score += TotalCacheScoreInMatch(isFirstTry);
  SetDataChanged();
}

// ---- The end

GivenRewards EventCollectItemManager::Claim(bool isShown) {
  if (saveData.isClaimed || !HasJoined()) return {};
  UpdateBotScore();
  int rank = GetRank(score());
  const RankPrize* prize = score() > 0 ? GetPrize(rank) : nullptr;
  if (prize && prize->isWithheld) return {};
  saveData.isClaimed = true;
  saveData.itemRushState = eEventCollectItemState::Finish;
  DataSaveCollectItemInfo& settled = saveData.curData;
  settled.eventId = saveData.eventId;
  settled.isClaimed = true;
  settled.state = eEventCollectItemState::Finish;
  settled.botPlayerList = {GetBoard(score())[size_t(rank - 1)]};
  settled.botPlayerList.front().Rank = rank;
  EventTracking::TrackEventCollectItemsEnd(score(), rank);
  GivenRewards given = EndClaim(prize ? prize->rewards : std::vector<PrimitiveRewardInfo>(), eTLocationType::Event,
                                eTEarnLocation::event_collectitems);
  if (isShown && prize) BaseChestRewardPopup::ShowGiven(given, {.chestType = prize->chest});
  return given;
}

// ---- The life of the event

void EventCollectItemManager::ReadPrizes() {
  prizes.clear();
  for (const ConfigEventCollectItemLevelBot& row : saveData.listConfigLevelBot) {
    RankPrize& prize = prizes.emplace_back();
    bool isExplicit = row.rankFrom > 0 || row.rankTo > 0;
    prize.from = isExplicit ? row.rankFrom : row.rank.x;
    prize.to = isExplicit ? row.rankTo : row.rank.y;
    prize.chest = Parse<eChestType>(row.chest, true).value_or(eChestType::None);
    prize.rewards = RewardLists{row.listRewardType, row.listAmount, row.listAddType}.Rewards();
    prize.isWithheld = prize.rewards.empty() && !row.listRewardType.empty();
  }
}

// Who has won nothing may play on, should only a clock that was wrong have ended it.
void EventCollectItemManager::PayOwed(const std::string&) {
  if (saveData.isClaimed || !HasJoined()) return;
  ReadPrizes();
  if (!Claim(false).IsEmpty()) return;
  saveData.isClaimed = false;
  saveData.itemRushState = eEventCollectItemState::Unlock;
}
void EventCollectItemManager::TakeOver(const SaveData& last) { saveData.lastData = last.curData; }

bool EventCollectItemManager::HandleConfig() {
  auto rows = GetConfig<ConfigEventCollectItemLevelBot>(KEY_CONFIG_URL);
  if (!rows.empty()) saveData.listConfigLevelBot = rows;
  ReadPrizes();
  if (saveData.currentList.empty()) MakeOthers();
  UpdateBotScore();
  return !prizes.empty();
}
