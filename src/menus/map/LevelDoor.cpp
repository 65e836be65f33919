#include "menus/map/LevelDoor.h"

#include "config/GameConfig.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelStatus.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/popups/Notices.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "startup/GameManager.h"

static constexpr const char *COMING_SOON = "Popup/ComingSoonPopup", *CARD = "Popup/PrePlayPopup";

bool LevelDoor::CanTellLocked() { return BaseMenu::Exists(UnlockPopup::identifier); }

void LevelDoor::OpenCard(int levelIndex, Action<> onCardLeft) {
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  GameData::I->SetLastLevelPlayed(levelIndex);  // also if the level can't be played yet
  const bool isBehindLastLevel = levelIndex >= GameConfig::MaxLevel;
  if (isBehindLastLevel) {
    if (BaseMenu::Exists(COMING_SOON)) BaseMenu::Show(COMING_SOON);
    return onCardLeft();
  }
  if (!GameData::I->IsLevelUnlocked(levelIndex)) {
    if (CanTellLocked()) UnlockPopup::Show(levelIndex + 1);
    return;
  }
  GameData::I->SetCurrentLevel(levelIndex);
  BaseMenu::Show(CARD, onCardLeft ? MenuParams{onCardLeft} : MenuParams::Empty());
}

void LevelDoor::Begin(int levelNumber) {
  AreaMenuMain::IsFirstSkipAnimReward = false;  // The player may begin the level before the first greeting has ended.
  LevelStatus::Now().LevelIndex = levelNumber;  // It counts from 1, whatever its name says.
  GameManager::I->StartGame();
}
