// WonLevel.cpp: counts a won level, and gives the player what it brings.
#include "levelscreens/result/WonLevel.h"

#include <cassert>

#include "cards/CollectionManager.h"
#include "cards/CollectionPackConfig.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "engine/files/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "level/ending/ClosingScore.h"
#include "level/session/RollixController.h"
#include "menus/map/LevelItem.h"
#include "player/GameData.h"
#include "player/levels/LevelTries.h"
#include "player/levels/LevelUnlockData.h"
#include "player/times/GunTrial.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/EvaluateUserManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

static constexpr int FIRST_CHEST_STEPS = 4, LATER_CHEST_STEPS = 8;

int WonLevel::ChestSteps(int index) { return index < FIRST_CHEST_STEPS ? FIRST_CHEST_STEPS : LATER_CHEST_STEPS; }

float WonLevel::ChestProgress(int index) {
  const bool isFirstChest = index < FIRST_CHEST_STEPS;
  const int levelsBefore = isFirstChest ? index : (index - FIRST_CHEST_STEPS) % LATER_CHEST_STEPS;  // for this chest
  return float(levelsBefore + 1) / float(ChestSteps(index));
}

static WonLevel latestWin;

const WonLevel& WonLevel::Latest() { return latestWin; }

static int IndexOfLevel() { return std::max(RollixController::I->LevelIndex - 1, 0); }

void WonLevel::Book() {
  assert(RollixController::I->IsWin());
  GameData* player = GameData::I;
  WonLevel won;
  won.index = IndexOfLevel();
  won.TellEvents();  // first, since they compare the win with the player's progress from before it
  player->UpdateStreakWinLose(won.index, true);
  won.BookResult();
  won.BookCoinsOfShow();
  won.opensNext = player->UnlockNextLevel(won.index);
  won.BookTown();
  if (won.opensNext) won.OpenNext();
  won.NoteChest();
  Save();
  latestWin = won;
}

void WonLevel::TellEvents() {
  LevelTries::Count();
  isFirst = LevelUnlockData::I->BookWin(index);
  GameManager::IsFirstWinCurLevel = isFirst;
  GameManager::I->numberPlay++;
  GunTrial::I->CountWin();
  GameManager::OnWin();
}

// Each win brings a hammer for the town.
void WonLevel::BookTown() {
  constexpr int INDEX_BEFORE_TOWN = 2;  // After this level the town teaches how to build.
  DecorationData* town = DecorationData::I;
  town->SetHammerAmount(town->HammerAmount() + 1);
  if (opensNext && index == INDEX_BEFORE_TOWN && !town->HasBuilt()) town->SetNeedShowTutorial(true);
}

void WonLevel::BookMore() {
  assert(latestWin.index == IndexOfLevel() && "Book comes first");
  const int starsBefore = latestWin.stars;
  latestWin.BookResult();
  const int newStars = latestWin.stars - starsBefore;
  if (latestWin.opensNext && newStars > 0) {
    GameData::I->AddStarChestProgress(newStars);
    OnMoreStars(newStars);
  }
  Save();
}

// Gives the stars, points and coins that the level has brought since the last call.
void WonLevel::BookResult() {
  const RollixController* session = RollixController::I;
  LevelUnlockData* levels = LevelUnlockData::I;
  GameData* player = GameData::I;
  const int newCoins = session->coinRewardAmount - coins;
  coins = session->coinRewardAmount;
  stars = GameManager::I->GetStar();
  score = session->FinalScore();
  const int newStars = levels->GetAddStar(index, stars);  // more than in the player's best result so far
  levels->SetStar(index, stars);
  const bool isBest = levels->SetScore(index, score);
  if (isBest) newBest = true;
  player->AddStar(newStars, eTLocationType::ingame, eTEarnLocation::wingame);
  player->OweCoins(newCoins);
}

// The closing show has yet to bring its coins. The player gets as many as for skipping it now, since the game may be closed during
// the show. BookMore then corrects the number.
void WonLevel::BookCoinsOfShow() {
  const int coinsOfShow = ClosingScore::LeastCoinsForSkipping(*RollixController::I);
  coins += coinsOfShow;
  GameData::I->OweCoins(coinsOfShow);
}

void WonLevel::Save() {
  // The order matters if the game is closed in between. Levels come first: if the stars are missing, the player can win the
  // level again. Stars without their win would be taken back at the next start.
  LevelUnlockData::I->Save();
  Preferences::FlushSoon();
  SaveGameManager::I->SaveAsync();
}

static int AmountOwned(BoosterType type) {
  return IsPower(type) ? GameData::I->GetRandomBoosterSave(type)->amount : GameData::I->GetBoosterAmount(type);
}

// If the next level unlocks a booster, the player gets the first ones now. Returns them.
static std::vector<PrimitiveRewardInfo> GiveUnlockedBoosters() {
  std::vector<PrimitiveRewardInfo> gifts;
  for (const BoosterConfigItem& item : GameConfig::I->BoosterConfig->Boosters) {
    const int amountBefore = AmountOwned(item.Type);
    GameData::I->GiveUnlockGift(item.Type);
    const int gift = AmountOwned(item.Type) - amountBefore;
    if (gift > 0) gifts.emplace_back(ConvertToPrimitiveType(item.Type), gift);
  }
  return gifts;
}

void WonLevel::OpenNext() {
  GameData* player = GameData::I;
  player->SetLastLevelPlayed(index + 1);
  player->AddLevelChestProgress();
  player->AddStarChestProgress(stars);
  LevelItem::levelToStamp = LevelUnlockData::I->GetWinFirstTry(index) ? index : -1;
  const std::vector<PrimitiveRewardInfo> newBoosters = GiveUnlockedBoosters();
  EvaluateUserManager::I->TrackingUACompleteLevel(index + 1);
  player->SetExp(ChestProgress(index));
  const bool isChestFull = player->Exp() >= 1;
  if (isChestFull) OpenChest(newBoosters);
}

// Gives the content of the level chest: a few coins and a pack of cards. `newBoosters` belong to the player already, and are
// shown in the chest, too.
void WonLevel::OpenChest(const std::vector<PrimitiveRewardInfo>& newBoosters) {
  constexpr int COINS = 5, COINS_ALONE = 50;
  const bool hasCards = CollectionManager::I->IsUnlocked();
  const bool areCoinsAlone = !hasCards && newBoosters.empty();
  chest = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, areCoinsAlone ? COINS_ALONE : COINS)};
  if (hasCards) {
    const auto pack = ConvertToPrimitiveType(CollectionPackConfig::I->GetPackByRacingRank(ERacingRank::STONE));
    chest.emplace_back(pack, 1, ePrimitiveRewardAddType::CollectionPack);
  }
  PrimitiveRewardInfo::ClaimAll(chest, eTLocationType::progression, eTEarnLocation::level_complete_chest);
  chest.insert(chest.begin(), newBoosters.begin(), newBoosters.end());
}

// The number of levels played decides which chest it is, not this level, which may be an old one. When the player replays an
// old level, a full chest was opened before: then the next one is shown, which is still empty.
void WonLevel::NoteChest() {
  const int levelsPlayed = GameData::I->MaxLevelPlayed();
  const bool hasFilledIt = !chest.empty();
  const float fill = GameData::I->Exp();
  chestSteps = ChestSteps(hasFilledIt ? levelsPlayed - 1 : levelsPlayed);
  chestFill = fill >= 1 && !hasFilledIt ? 0 : fill;
  chestFillBefore = opensNext ? chestFill - 1.0f / float(ChestSteps(index)) : chestFill;
}
