/*
 * Turns the current player into one who has won the first `won` levels, by writing that state into
 * the game's managers once the start is over. The levels come first, then the totals that belong
 * to them, such as stars and progress, and after these the gifts and lessons that such a player
 * has behind him.
 */
#include "support/Veteran.h"

#include "cards/CollectionManager.h"
#include "collection/ChangeBallPopup.h"
#include "config/remote/RemoteGates.h"
#include "events/contest/WeeklyContestManager.h"
#include "level/config/BallConfig.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "menus/greeting/OfferTurn.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "services/analytics/TrackingEnums.h"
#include "social/league/UserLeagueManager.h"
#include "support/AutoPlayer.h"

// Whoever plays this level has been shown what opened at the levels before it.
static void SeeLessonsBefore(int level) {
  // Called with won + 1: after 10 wins, `level` is 11, so what opens at level 10 counts as seen,
  // and what opens at 11 still has its lesson to come.
  for (int i = 0; i < BallConfig::I->ListInfoCount(); i++) {
    const BallGroupInfor& look = *BallConfig::I->GetConfigByListIndex(i);
    if (look.levelUnlock < level) ChangeBallPopup::SetShowTutorialChangeBall(look.ballGroupId);
  }
  const RemoteGates& gates = RemoteGates::Now();
  if (gates.Unlock_Level_Turret_Collection < level) CollectionManager::I->SetGunTutorialCompleted();
  if (gates.Unlock_Level_Event_Weekly_Contest < level) WeeklyContestManager::I->SetIsShowTutorial();
  if (gates.Unlock_Level_UserLeague < level) UserLeagueManager::I->SetTutorialShown();
}

void BecomeVeteran(int won, int coins) {
  AutoPlayer::WaitForStart();
  GameData& data = *GameData::I;
  data.SetIsFirstPlay(false);
  // Levels count from 0 here: won = 3 marks 0, 1 and 2.
  for (int level = 0; level < won; level++) {
    LevelUnlockData::I->SetLevelUnlock(level, true);
    LevelUnlockData::I->SetStar(level, 2);
    LevelUnlockData::I->SetWinCount(level, 1);
    LevelUnlockData::I->SetFirstPlay(level, false);
  }
  data.SetMaxLevelPlayed(won);
  data.SetExp(WonLevel::ChestProgress(won - 1));
  // AddStar takes a difference, so subtract what the player has: with 5 stars and 10 wins it adds
  // 15, which makes two stars for each level.
  data.AddStar(2 * won - data.GetStar(), eTLocationType::Cheat, eTEarnLocation::Cheat);
  data.SetCoin(coins, eTLocationType::Cheat, eTEarnLocation::Cheat);
  CollectionManager::I->SetIsCardTutorialCompleted(true);
  GiftBestLevelManager::I->CheckSyncData();  // The player has had the gifts for these levels.
  SeeLessonsBefore(won + 1);
  OfferTurn::BeginLevel();
}
