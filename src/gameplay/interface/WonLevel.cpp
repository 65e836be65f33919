/*
 * Turns the session's result into lasting progress. Book records the win, then stars, score and
 * coins, then opens the next level with its gifts and chest, and saves at the end. BookMore may
 * follow on the same object: BookResult remembers what it has booked, so a second call adds only
 * what is new.
 */
#include "gameplay/interface/WonLevel.h"

#include "collection/managers/CollectionManager.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/session/RollixController.h"
#include "menus/main/LevelItem.h"
#include "player/GameData.h"
#include "player/GunTrial.h"
#include "player/LevelUnlockData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/EvaluateUserManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

static constexpr int FIRST_CHEST_STEPS = 4, LATER_CHEST_STEPS = 8;

int WonLevel::ChestSteps(int index) { return index < FIRST_CHEST_STEPS ? FIRST_CHEST_STEPS : LATER_CHEST_STEPS; }

// The first chest takes indexes 0 to 3, and after it the count starts anew every eight levels.
// Index 3 gives 4/4, index 4 gives 1/8, index 11 gives 8/8 and index 12 gives 1/8 again.
float WonLevel::ChestProgress(int index) {
  const bool isFirstChest = index < FIRST_CHEST_STEPS;
  const int levelsBefore = isFirstChest ? index
                                        : (index - FIRST_CHEST_STEPS) % LATER_CHEST_STEPS;  // those that count for this chest
  return float(levelsBefore + 1) / float(ChestSteps(index));
}

WonLevel WonLevel::Book() {
  LevelUnlockData* levels = LevelUnlockData::I;
  GameData* player = GameData::I;
  WonLevel won;
  // The session counts levels from 1, the bookings from 0.
  won.index = std::max(RollixController::I->LevelIndex - 1, 0);

  // Who listens still finds the progress from before the win.
  won.isFirst = GameManager::IsFirstWinCurLevel = levels->BookWin(won.index);
  GameManager::I->numberPlay++;
  GunTrial::I->CountWin();
  GameManager::OnWin();

  player->UpdateStreakWinLose(won.index, true);
  // Has to run before OpenNext, which puts the stars set here into the star chest.
  won.BookResult();
  DecorationData::I->SetHammerAmount(DecorationData::I->HammerAmount() + 1);
  won.opensNext = player->UnlockNextLevel(won.index);
  if (won.opensNext && won.index == 2 && !DecorationData::I->HasBuilt()) DecorationData::I->SetNeedShowTutorial(true);
  if (won.opensNext) won.OpenNext();
  Save();
  return won;
}

// If 2 stars were booked and the session now has 3, one more goes to the star chest and to the
// listeners. For an older level the star chest stays as it is, just as in Book.
void WonLevel::BookMore() {
  int before = stars;
  BookResult();
  if (opensNext && stars > before) {
    GameData::I->AddStarChestProgress(stars - before);
    OnMoreStars(stars - before);
  }
  Save();
}

// What the session has by now, and was not booked yet.
void WonLevel::BookResult() {
  const RollixController* session = RollixController::I;
  LevelUnlockData* levels = LevelUnlockData::I;
  GameData* player = GameData::I;
  // Only the difference is owed: with 10 coins booked and 14 in the session it is 4, and 14 is
  // remembered. In Book the old amount is 0, so all of them count.
  int newCoins = session->coinRewardAmount - std::exchange(coins, session->coinRewardAmount);
  stars = GameManager::I->GetStar();
  score = session->FinalScore();
  // Has to be asked before SetStar overwrites the stars that are stored for this level.
  int added = levels->GetAddStar(index, stars);
  levels->SetStar(index, stars);
  // A best score found by Book stays marked, even if BookMore finds no better one.
  newBest |= levels->SetScore(index, score);
  player->AddStar(added, eTLocationType::ingame, eTEarnLocation::wingame);
  player->OweCoins(newCoins);
}

void WonLevel::Save() {
  // Levels first: stars without their win are taken back at the next start, a win without its stars could be won again.
  LevelUnlockData::I->Save();
  Preferences::FlushSoon();
  SaveGameManager::I->SaveAsync();
}

static int Owned(BoosterType type) {
  return IsPower(type) ? GameData::I->GetRandomBoosterSave(type)->amount : GameData::I->GetBoosterAmount(type);
}

// The first boosters of a kind come with the level that opens them.
static std::vector<PrimitiveRewardInfo> GiveUnlocked() {
  std::vector<PrimitiveRewardInfo> gifts;
  for (const BoosterConfigItem& item : GameConfig::I->BoosterConfig->Boosters) {
    int owned = Owned(item.Type);
    GameData::I->GiveUnlockGift(item.Type);
    // The gift is measured by the stock before and after: 1 and then 4 makes a gift of 3. A
    // booster that got nothing isn't listed.
    if (int gift = Owned(item.Type) - owned; gift > 0) gifts.emplace_back(ConvertToPrimitiveType(item.Type), gift);
  }
  return gifts;
}

void WonLevel::OpenNext() {
  GameData* player = GameData::I;
  player->SetLastLevelPlayed(index + 1);
  player->AddLevelChestProgress();
  player->AddStarChestProgress(stars);
  LevelItem::levelToStamp = LevelUnlockData::I->GetWinFirstTry(index) ? index : -1;
  std::vector<PrimitiveRewardInfo> unlocked = GiveUnlocked();
  EvaluateUserManager::I->TrackingUACompleteLevel(index + 1);
  player->SetExp(ChestProgress(index));
  // A full chest is exactly 1, as 4/4 and 8/8 have no rounding error; 7/8 ends here.
  if (player->Exp() < 1) return;
  constexpr int COINS = 5, COINS_ALONE = 50;  // as much as a pack of cards is worth
  bool hasCards = CollectionManager::I->IsUnlocked();
  chest = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, hasCards || !unlocked.empty() ? COINS : COINS_ALONE)};
  if (hasCards)
    chest.emplace_back(ConvertToPrimitiveType(CollectionPackConfig::I->GetPackByRacingRank(ERacingRank::STONE)), 1,
                       ePrimitiveRewardAddType::CollectionPack);
  PrimitiveRewardInfo::ClaimAll(chest, eTLocationType::progression, eTEarnLocation::level_complete_chest);
  // Added only after ClaimAll, because GiveUnlocked has given these already and they would be
  // given twice.
  chest.insert(chest.begin(), unlocked.begin(), unlocked.end());  // a full chest is where they come from
}
