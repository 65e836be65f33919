// EventCollectItemManager.cpp: the fish, the board and the prizes of the big catch.
#include "events/items/EventCollectItemManager.h"

#include "config/GlobalLooks.h"
#include "engine/core/Random.h"
#include "engine/layouts/Layouts.h"
#include "events/items/EventCollectItemPopup.h"
#include "framework/core/SaveGameManager.h"
#include "level/balls/BallController.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

// Runs a contest for points against computed players, from the fish in a level to the prize.
// HandleConfig reads the prizes, makes the opponents and brings their points up to date; Join then
// lets levels count. Fish caught in a level wait in LevelEventCollect until OnLevelWon adds them
// to the saved score. A rank is counted anew from that score and the opponents' points, so Claim
// and PayOwed call UpdateBotScore before they look for a prize. Either Claim or NoteResult then
// writes the player's place into curData.
ENUM_NAMES(eEventCollectItemState)
FIELDS_OF(DataSaveCollectItemInfo, state)
FIELDS_OF(EventCollectItemManager::SaveData, curData, lastData, itemRushState, score, shownScore, isClaimed, isResultShown,
          currentList, listConfigLevelBot, owedRanks)
FIELDS_OF(EventCollectItemManager, saveData)
const eDynamicEventType EventCollectItemManager::TYPE = eDynamicEventType::CollectItems;

void EventCollectItemManager::Awake() {
  LevelEvents::OnStartPushDone.Add(this, &EventCollectItemManager::PutFishOnBalls);
  Home::SetStep(eHomeStep::CollectItems, {.run = &EventCollectItemInfoPopup::CRShowAtHome,
                                          .priority = &EventCollectItemInfoPopup::PriorityAtHome,
                                          .needsNetwork = true});
}

// ---- The board

static BotPlayerData PlayerWith(int score) {
  BotPlayerData own;
  own.SetPlayerLooks();
  own.Score = score;
  return own;
}

// Among players with equal points the player comes first, but last of all without any.
std::vector<BotPlayerData> EventCollectItemManager::GetBoard(int playerScore) const {
  std::vector<BotPlayerData> board = saveData.currentList;
  std::ranges::stable_sort(board, std::greater(), &BotPlayerData::Score);
  // GetRank counts only those with more points, so rank - 1 is the index in front of all equals.
  // With others at 9, 7, 7 and the player at 7, the rank is 2 and the player goes to index 1.
  // Without points the index is the end of the list.
  board.insert(board.begin() + GetRank(playerScore) - 1, PlayerWith(playerScore));
  return board;
}

int EventCollectItemManager::GetRank(int playerScore) const {
  const std::vector<BotPlayerData>& others = saveData.currentList;
  if (playerScore <= 0) return int(others.size()) + 1;
  return 1 + int(std::ranges::count_if(others, [=](const BotPlayerData& other) { return other.Score > playerScore; }));
}

std::vector<float> EventCollectItemManager::GetEventProgress() const {
  if (!HasJoined()) return {0};
  // After the claim the rank that NoteResult has written counts, not one counted anew.
  const BotPlayerData* result = saveData.isClaimed ? saveData.curData.curPlayer() : nullptr;
  const int rank = result ? result->Rank : GetRank(score());
  // With 99 opponents, rank 1 gives 1, rank 34 gives about 0.67 and rank 100 gives 0.
  return {Clamp01(1 - float(rank - 1) / BOTS)};
}

void EventCollectItemManager::MakeOthers() {
  const auto* row = EventBots::RowFor(saveData.listConfigLevelBot, GameData::I->MaxLevelPlayed());
  saveData.currentList = bots.Make(BOTS, row ? row->levelBot : std::vector<float>(), saveData.Now());
}

void EventCollectItemManager::UpdateBotScore() {
  // After the claim the opponents stand still. If PlayOn returns false, nothing is saved and no
  // listener is called.
  if (saveData.isClaimed || !bots.PlayOn(saveData.currentList, *this)) return;
  SetDataChanged();
  if (EventBots::IsOver(saveData)) SaveGameManager::I->SaveInPlaceAsync();  // The result stays as the player sees it now.
  OnBoardChanged();
}

void EventCollectItemManager::SetSeen() {
  saveData.shownScore = score();
  // PriorityAtHome reads this, so the home opens the final board by itself only until it has been
  // seen.
  if (IsOver()) saveData.isResultShown = true;
  SetDataChanged();
}

void EventCollectItemManager::Join() {
  if (HasJoined() || !IsAvailable()) return;
  UpdateBotScore();
  saveData.itemRushState = eEventCollectItemState::Unlock;
  GameData::I->CountJoinedEvent();
  EventTracking::TrackEventCollectItemsStart();
  SetDataChanged();
}

// ---- In levels

void EventCollectItemManager::PutFishOnBalls() {
  if (!LevelEventCollect::CanCollect() || !IsAvailableToCollect()) return;
  std::vector<BallController*> balls = RollixController::I->GetAllBalls();
  // A fish counts as caught when its ball's index on the path is negative. A ball that is already
  // off the path must therefore get none, nor one that carries something else.
  std::erase_if(balls, [](const BallController* ball) {
    const bool isInChain = ball->IndexOnPath >= 0;
    return !ball->IsNormalBall() || ball->propObject || !isInChain;
  });
  // Taking the first ones after shuffling picks balls by chance without picking one twice. If only
  // three balls are left, three fish appear.
  Random::Game().Shuffle(balls);
  for (size_t i = 0; i < std::min(balls.size(), size_t(FISH_IN_LEVEL)); i++) {
    // The fish must hang below its ball, since EventCollectItemIngame looks for the BallController
    // among its parents.
    Instantiate(Layouts::Load("Prefabs/Level/EventItem"), balls[i]->rootHolder);
    balls[i]->UpdateRenderer();
  }
}

void EventCollectItemManager::AddCacheScore() {
  if (IsAvailableToCollect()) LevelEventCollect::AddCollect(TYPE, 1);
}

int EventCollectItemManager::TotalCacheScoreInMatch(bool isFirstTry) const {
  const int fish = LevelEventCollect::GetCollectAmount(TYPE);
  // If the level's multiplier is 3, four fish bring 12 points at the first try and 4 at a later
  // one.
  return isFirstTry ? fish * GlobalLooks::GetMultiValue(RollixController::I->Difficulty()) : fish;
}

LevelStake EventCollectItemManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 150;
  return LevelStake::Of("Emblems/Fish", TotalCacheScoreInMatch(GameManager::IsFirstTryCurLevel), PRIORITY);
}

void EventCollectItemManager::OnLevelWon(bool isFirstTry) {
  // After the claim the state is Finish, so a later win can't change the score behind a rank that
  // has been noted.
  if (saveData.itemRushState != eEventCollectItemState::Unlock) return;
  saveData.score += TotalCacheScoreInMatch(isFirstTry);
  SetDataChanged();
}

// ---- The prize

const RankPrize* EventCollectItemManager::WonPrize() const {
  // A player without points gets nothing, even if the table has a prize for the last rank. A row
  // without rewards counts as no prize, too.
  const RankPrize* prize = score() > 0 ? GetPrize(GetRank(score())) : nullptr;
  return prize && !prize->rewards.empty() ? prize : nullptr;
}

// Writes the result for the next window to take over, but leaves saveData.isClaimed alone. PayOwed
// relies on that difference.
void EventCollectItemManager::NoteResult() {
  DataSaveCollectItemInfo& result = saveData.curData;
  result.eventId = saveData.eventId;
  result.isClaimed = true;
  result.state = eEventCollectItemState::Finish;
  result.botPlayerList = {PlayerWith(score())};
  result.botPlayerList.front().Rank = GetRank(score());
  EventTracking::TrackEventCollectItemsEnd(score(), GetRank(score()));
}

void EventCollectItemManager::SetClaimed() {
  saveData.isClaimed = true;
  saveData.itemRushState = eEventCollectItemState::Finish;
  NoteResult();
}

// Doesn't check that the places are final. The caller has to do that, as the board does through
// HasResult.
GivenRewards EventCollectItemManager::Claim(eShow show) {
  if (saveData.isClaimed || !HasJoined()) return {};
  UpdateBotScore();
  const RankPrize* prize = WonPrize();
  // Marked before anything is given, so a second call returns at the top and can't pay twice.
  SetClaimed();
  const std::vector<PrimitiveRewardInfo> rewards = prize ? prize->rewards : std::vector<PrimitiveRewardInfo>();
  const GivenRewards given = GiveMarked(rewards, eTLocationType::Event, eTEarnLocation::event_collectitems);
  if (show == eShow::Chest && prize) BaseChestRewardPopup::ShowGiven(given, {.chestType = prize->chest});
  return given;
}

// ---- The life of the event

static RankPrize PrizeOf(const ConfigEventCollectItemLevelBot& row) {
  RankPrize prize;
  const bool hasOwnRanks = row.rankFrom > 0 || row.rankTo > 0;  // These columns count in place of `rank`.
  // With both columns at 0 and `rank` at (1, 3), the prize goes to ranks 1 to 3. If only rankTo is
  // set, say to 10, the range is 0 to 10 and `rank` is ignored.
  prize.from = hasOwnRanks ? row.rankFrom : row.rank.x;
  prize.to = hasOwnRanks ? row.rankTo : row.rank.y;
  prize.chest = Parse<eChestType>(row.chest, true).value_or(eChestType::None);
  prize.rewards = RewardLists{row.listRewardType, row.listAmount, row.listAddType}.Rewards();
  return prize;
}

// Without a table, the prizes stay that the record knows.
void EventCollectItemManager::ReadPrizes(const std::string& window) {
  const auto rows = GetConfigOf<ConfigEventCollectItemLevelBot>(window, KEY_CONFIG_URL);
  if (!rows.empty()) saveData.listConfigLevelBot = rows;
  // Only the table's rows are saved, so the prizes are built from them again. A pointer from
  // GetPrize must not be kept across this call.
  prizes.clear();
  for (const ConfigEventCollectItemLevelBot& row : saveData.listConfigLevelBot) prizes.push_back(PrizeOf(row));
}

void EventCollectItemManager::PayOwed(const std::string& window) {
  // Comes first, because both the late prizes in OnRunning and WonPrize look ranks up in this
  // table.
  ReadPrizes(window);
  OnRunning();
  if (saveData.isClaimed || !HasJoined()) return;
  UpdateBotScore();
  if (WonPrize()) Claim(eShow::Nothing);
  else NoteResult();  // Perhaps only a wrong clock has ended this window. Then the player can go on in it.
}

void EventCollectItemManager::OnRunning() {
  GiveLate(saveData.owedRanks, eTLocationType::Event, eTEarnLocation::event_collectitems, [this](int rank) {
    const RankPrize* prize = GetPrize(rank);
    return prize ? prize->rewards : std::vector<PrimitiveRewardInfo>();
  });
}

void EventCollectItemManager::TakeOver(const SaveData& last) {
  // Only the last result and the owed ranks pass into the new record. Points, opponents and
  // joining aren't carried over here.
  saveData.lastData = last.curData;
  saveData.owedRanks = last.owedRanks;
}

bool EventCollectItemManager::HandleConfig() {
  // Must come before MakeOthers, which chooses the opponents' row from the table that is stored
  // here.
  ReadPrizes(EventInfo->id);
  // The list is saved, so the opponents are made once and stay the same when the config is handled
  // again.
  if (saveData.currentList.empty()) MakeOthers();
  UpdateBotScore();
  return !prizes.empty();
}
