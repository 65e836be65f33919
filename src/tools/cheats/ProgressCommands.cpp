// ProgressCommands.cpp: changes which levels the player has won, and goes to another one.
#include "tools/cheats/ProgressCommands.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/result/ShowPopupController.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "services/analytics/TrackingEnums.h"

// Two ways of counting meet here: testers type and read levels from 1, while the player's data
// holds indexes from 0. The jumps all end in loadIngameLevel, and the unlock commands write the
// player's data themselves; both store it through SaveLevels. Only a jump can also start the level
// at once. The two switches at the end don't touch the progress.
FIELDS_OF(ProgressCommands, inputLevel, btnEnableDownloadLevel, btnLoadAlternateBalls)
METHODS_OF(ProgressCommands, loadSelectedLevel, loadNextLevel, loadPrevLevel, OnButtonUnlockToSelectedLevelClick,
           OnButtonUnlockNextLevelClick, OnBtnEnableDownloadLevelClicked, loadAlternateNormalBalls)

static constexpr int LAST_LEVEL = 9999;  // The highest level that testers can go to.

static void SaveLevels() {
  LevelUnlockData::I->Save();
  GameData::I->SetDataChanged();
}

void ProgressCommands::Awake() { ShowDownloadLevel(); }

int ProgressCommands::TypedLevel() {
  auto level = Text::ToInt(inputLevel->Text());
  // Text that isn't a number is refused just like 0 or 10000. As 0 is no valid level, callers can
  // take it as "nothing to do".
  if (level && *level >= 1 && *level <= LAST_LEVEL) return int(*level);
  Tell(Text::Format("Type a level's number, up to {0:N0}", LAST_LEVEL));
  return 0;
}

// ---- Going to a level

void ProgressCommands::loadSelectedLevel() {
  const int level = TypedLevel();
  if (level > 0) loadIngameLevel(level);
}
// Neither step checks its limits, because loadIngameLevel clamps: a step below 1 or above
// LAST_LEVEL ends at that border.
void ProgressCommands::loadNextLevel() { loadIngameLevel(GameData::I->GetLevelView() + 1); }
void ProgressCommands::loadPrevLevel() { loadIngameLevel(GameData::I->GetLevelView() - 1); }

void ProgressCommands::loadIngameLevel(int level) {
  level = Clamp(level, 1, LAST_LEVEL);
  // For level 12 the player's data gets the index 11, but the session's LevelIndex gets 12 itself.
  const int levelIndex = level - 1;
  GameData& player = *GameData::I;
  player.SetLastLevelPlayed(levelIndex);
  player.SetMaxLevelPlayed(levelIndex);
  player.SetCurrentLevel(levelIndex);
  Session()->LevelIndex = level;
  SaveLevels();
  Log::Info("Level " + std::to_string(level));
  Tell(Text::Format("Level {0} comes next", level));
  // Outside a level the command ends here, with the new level stored for later.
  if (!BaseMenu::IsShow(IngameMenu::identifier)) return;
  ClosePage();
  BaseMenu::PopAllLayer(eUILayer::Popup);
  ShowPopupController::PlayOnMap(level);
}

// ---- Winning levels

void ProgressCommands::OnButtonUnlockToSelectedLevelClick() {
  const int level = TypedLevel();
  if (level == 0) return;
  GameData& player = *GameData::I;
  LevelUnlockData& levels = *LevelUnlockData::I;
  // Typing 5 gives 4: the indexes 0 to 3 count as won, and index 4, which is level 5, is the
  // newest.
  const int newest = level - 1;
  player.SetLastLevelPlayed(newest);
  player.SetMaxLevelPlayed(newest);
  for (int index = 0; index < newest; index++) {
    // GetAddStar is asked before SetStar overwrites what the level had.
    player.AddStar(levels.GetAddStar(index, 3), eTLocationType::Cheat, eTEarnLocation::Cheat);
    levels.SetStar(index, 3);
    levels.SetWinFirstTry(index, true);
    // A level that has been won before keeps its own count.
    if (levels.GetWinCount(index) < 1) levels.SetWinCounty(index, 1);
  }
  // The command also works backwards: for a level below the player's progress, the marks of later
  // wins are cleared.
  for (int index = newest; index <= LAST_LEVEL; index++) {
    levels.SetWinFirstTry(index, false);
    levels.SetWinCounty(index, 0);
  }
  SaveLevels();
  ShowHome();
  Tell(Text::Format("Level {0} is the newest", level));
}

void ProgressCommands::OnButtonUnlockNextLevelClick() {
  GameData& player = *GameData::I;
  player.UnlockNextLevel(player.LastLevelPlayed());
  player.SetLastLevelPlayed(std::min(player.LastLevelPlayed() + 1, LAST_LEVEL));
  ShowHome();
  SaveLevels();
  // MaxLevelPlayed is an index, so 1 is added for the number that testers read.
  Tell(Text::Format("Level {0} is the newest", player.MaxLevelPlayed() + 1));
}

// ---- Levels and balls from elsewhere

void ProgressCommands::OnBtnEnableDownloadLevelClicked() {
  RemoteLevelDownloadManager* remote = RemoteLevelDownloadManager::I;
  // Without a manager there is nothing to switch, and ShowDownloadLevel leaves the button's words
  // alone for the same reason.
  if (!remote) return;
  const bool isOn = !remote->IsDownloadData();
  remote->SetIsDownloadData(isOn);
  if (isOn) remote->DownloadOnlineLevels();
  else remote->UseBuiltIn();
  ShowDownloadLevel();
}

void ProgressCommands::ShowDownloadLevel() {
  if (RemoteLevelDownloadManager::I)
    SetWords(btnEnableDownloadLevel, RemoteLevelDownloadManager::IsDownloadData() ? "Download Level: On" : "Download Level: Off");
}

void ProgressCommands::loadAlternateNormalBalls() {
  constexpr int ALTERNATE = 99;
  usesAlternateBalls = !usesAlternateBalls;
  // Switching off reads the player's own group again, so the earlier look needn't be remembered.
  RollixGlobalConfig::I->SetNormalBallData(usesAlternateBalls ? ALTERNATE : GameData::I->BallGroupIndex());
  SetWords(btnLoadAlternateBalls, usesAlternateBalls ? "AlternateBall: On" : "AlternateBall: Off");
}
