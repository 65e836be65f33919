// GameManager.Unused.cpp: functions that nothing in the game calls now.
#include "startup/GameManager.h"

#include "config/GlobalConstants.h"
#include "engine/data/Resources.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "player/GameData.h"
#include "player/levels/LevelScores.h"

Routine GameManager::CROnClickPlay(int level) {
  // If the player is still in a level, its way back to the menu must be finished before the layers
  // are emptied and the next level loads.
  if (IngameMenu::I && IngameMenu::I->ActiveInTree()) co_await IngameMenu::CRLoadMenuScene(false, false);
  CanvasManager::PopAllLayer(eUILayer::Menu);
  CanvasManager::PopAllLayer(eUILayer::Popup);
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  // `level` counts from 1, the stored level from 0.
  GameData::I->SetCurrentLevel(level - 1);
  RollixController::I->LoadLevel(GameData::I->GetCurrentLevel(), LevelMode::Normal);
  co_await NextFrame();
}

void GameManager::BackMenuFromIngame() { StartRoutine(IngameMenu::CRLoadMenuScene(false, false)); }

void GameManager::BackToChallengeMenu() {
  StopGame(true);
  BaseMenu::Show("ChallengeMenu", {true});
}

// Gives 1 to 3 stars by the first rule whose range holds the level, both ends included. If the
// rules can't be loaded or no range fits, the result is 0.
int GameManager::CaculateStarFromScore(int score) const {
  Res<ScoreRuleSO> rules = Resources::Load<ScoreRuleSO>("Configs/ScoreRuleSO");
  if (!rules) return 0;
  const int level = GetLevelLoop(GameData::I->GetLevelView());
  for (const ScoreRuleInfo& rule : rules->scoreRuleInfo) {
    const bool isForThisLevel = level >= rule.fromLevel && level <= rule.toLevel;
    if (!isForThisLevel) continue;
    int stars = 1;
    // The two limits are checked separately. With limits of 500 and 800, a score of 600 gives two
    // stars and 800 gives three.
    if (score >= rule.scorePlusStar) stars++;
    if (score >= rule.nextScorePlusStar) stars++;
    return stars;
  }
  return 0;
}

int GameManager::GetLevelLoop(int level) {
  // Behind the last level, those from FIRST_REPEATED on come again and again.
  constexpr int LAST = GlobalConstants::LEVEL_MAX, FIRST_REPEATED = 50;
  // Both ends belong to the repeated stretch, hence the + 1. If LAST were 100, 51 levels would
  // repeat: level 101 gives 50 + 51 % 51 = 50, and level 102 gives 51.
  constexpr int REPEATED_LEVELS = LAST - FIRST_REPEATED + 1;
  if (level <= LAST) return level;
  return FIRST_REPEATED + (level - FIRST_REPEATED) % REPEATED_LEVELS;
}
