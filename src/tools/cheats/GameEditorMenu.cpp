// GameEditorMenu.cpp: leads from the game into the level editor or the testers' panel.
#include "tools/cheats/GameEditorMenu.h"

#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/LevelStatus.h"
#include "menus/popups/SettingPopup.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "tools/cheats/CheatMenu.h"
#include "tools/editor/LevelEditorUI.h"

// Offers the tester two ways out of the running game, to the commands or to the level editor. The
// button that opens this menu removes itself outside the testers' mode, and CheatMenu::Open checks
// that mode once more.
FIELDS_OF(GameEditorMenu)
METHODS_OF(GameEditorMenu, OnCheatPanel, OnLevelEditor, HandleSafeChoice)
FIELDS_OF(ButtonShowEditorMenu)
METHODS_OF(ButtonShowEditorMenu, OnShow)

void GameEditorMenu::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void GameEditorMenu::OnCheatPanel() {
  HandleSafeChoice();
  CheatMenu::Open();
}

void GameEditorMenu::OnLevelEditor() {
  // A click while the menu is already closing is ignored.
  if (IsClosing()) return;
  const LevelStatus& session = LevelStatus::Now();
  // The editor's index is one lower than LevelIndex: with level 12 loaded, it gets 11. Without a
  // loaded level, the player's progress decides.
  LevelEditorUI::SetLevelIndex(session.isLevelLoaded() ? session.LevelIndex - 1 : GameData::I->MaxLevelPlayed());
  // Progress is saved before the game is left for the editor.
  LevelUnlockData::I->Save();
  SaveGameManager::I->Save();
  LevelEditorUI::Return();
}

void ButtonShowEditorMenu::Awake() {
  if (!SettingPopup::IsTestMode()) Destroy(object);
}
void ButtonShowEditorMenu::OnShow() { CanvasManager::Push(GameEditorMenu::identifier); }
