#include "gameplay/interface/WonLevel.h"

#include "collection/CollectionManager.h"
#include "collection/DecorationData.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/session/RollixController.h"
#include "startup/GameManager.h"
#include "startup/config/GameConfig.h"
#include "startup/records/GameData.h"
#include "startup/records/LevelUnlockData.h"

float WonLevel::ChestProgress(int index) {
  return index < 4 ? float(index + 1) / 4 : float((index - 4) % 8 + 1) / 8;
}

WonLevel WonLevel::Book() {
  const RollixController* session = RollixController::I;
  LevelUnlockData* levels = LevelUnlockData::I;
  GameData* player = GameData::I;
  GameManager* game = GameManager::I;
  WonLevel won;
  won.index = std::max(session->LevelIndex - 1, 0);
  won.stars = game->GetStar();
  won.score = session->Score;
  won.coins = session->coinRewardAmount;

  // Who listens still finds the progress from before the win.
  won.isFirst = GameManager::IsFirstWinCurLevel = levels->BookWin(won.index);
  game->numberPlay++;
  if (game->tryGunIndex > 0) game->AddTryGunLevelNumber();
  GameManager::OnWin();

  player->UpdateStreakWinLose(won.index, true);
  int added = levels->GetAddStar(won.index, won.stars);
  levels->SetStar(won.index, won.stars);
  won.newBest = levels->SetScore(won.index, won.score);
  player->AddStar(added, eTLocationType::ingame, eTEarnLocation::wingame);
  player->SetCollectCoinCount(player->CollectCoinCount() + won.coins);  // the home pays them
  DecorationData::I->SetHammerAmount(DecorationData::I->HammerAmount() + 1);
  won.opensNext = player->UnlockNextLevel(won.index);
  if (won.opensNext) won.OpenNext();

  // Levels first: stars without their win are taken back at the next start, a win without its stars could be won again.
  levels->Save();
  Preferences::Flush();
  SaveGameManager::I->Save(true, true, true);
  return won;
}

void WonLevel::OpenNext() {
  GameData* player = GameData::I;
  player->SetLastLevelPlayed(index + 1);
  player->AddLevelChestProgress();
  player->AddStarChestProgress(stars);
  for (const BoosterConfigItem& item : GameConfig::I->BoosterConfig->Boosters) player->GiveUnlockGift(item.Type);
  player->SetExp(ChestProgress(index));
  if (player->Exp() < 1) return;
  chest = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 5)};
  if (CollectionManager::I->IsUnlocked())
    chest.emplace_back(ePrimitiveRewardType::Shooter, 1, ePrimitiveRewardAddType::CollectionPack);
  PrimitiveRewardInfo::ClaimAll(chest, eTLocationType::progression, eTEarnLocation::level_complete_chest);
}
