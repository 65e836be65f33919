#include "support/Veteran.h"

#include "cards/CollectionManager.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "menus/greeting/OfferTurn.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "services/analytics/TrackingEnums.h"
#include "support/AutoPlayer.h"

void BecomeVeteran(int won, int coins) {
  AutoPlayer::WaitForStart();
  GameData& data = *GameData::I;
  data.SetIsFirstPlay(false);
  for (int level = 0; level < won; level++) {
    LevelUnlockData::I->SetLevelUnlock(level, true);
    LevelUnlockData::I->SetStar(level, 2);
    LevelUnlockData::I->SetWinCount(level, 1);
    LevelUnlockData::I->SetFirstPlay(level, false);
  }
  data.SetMaxLevelPlayed(won);
  data.SetExp(WonLevel::ChestProgress(won - 1));
  data.AddStar(2 * won - data.GetStar(), eTLocationType::Cheat, eTEarnLocation::Cheat);
  data.SetCoin(coins, eTLocationType::Cheat, eTEarnLocation::Cheat);
  CollectionManager::I->SetIsCardTutorialCompleted(true);
  GiftBestLevelManager::I->CheckSyncData();  // The player has had the gifts for these levels.
  OfferTurn::BeginLevel();
}
