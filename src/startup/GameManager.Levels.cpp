// GameManager.Levels.cpp: the ways into a level and back to the home screen.
#include "startup/GameManager.h"

#include "collection/guns/GunRawImageController.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelMusic.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "menus/main/MainMenu.h"
#include "menus/map/InGameLoading.h"
#include "player/GameData.h"

// ---- Into a level

static void OpenLevel(int levelIndex, LevelMode mode) {
  // Clears away what the last level or menu left before the new level loads. IngameMenu is pushed
  // only after the menu layer has been emptied, or it would be removed with the rest.
  GamePoolManager::PowerPool()->DespawnAll();
  BaseMenu::PopAllLayer(eUILayer::Menu);
  CanvasManager::Push(IngameMenu::identifier);
  RollixController::I->LoadLevel(levelIndex, mode);
}

void GameManager::StartGame() {
  // This must be asked before OpenLevel, which closes all menus, the main menu among them.
  const bool isFromHome = BaseMenu::IsShow(MainMenu::identifier);
  // LevelIndex counts from 1 and the current level from 0, so LevelIndex 12 opens level 11.
  GameData::I->SetCurrentLevel(RollixController::I->LevelIndex - 1);
  OpenLevel(GameData::I->GetCurrentLevel(), LevelMode::Normal);
  if (isFromHome) CanvasManager::Push(InGameLoading::identifier);
  PlayLevelMusic(*RollixController::I);
}

void GameManager::StartPVPGame(int levelIndex) {
  // A PvP level sets LevelIndex but leaves the current level in GameData alone, so the player's
  // place in the normal levels isn't moved.
  RollixController::I->LevelIndex = levelIndex + 1;
  OpenLevel(levelIndex, LevelMode::Pvp);
  PlayLevelMusic(*RollixController::I);
}

// ---- Out of it

void GameManager::StopGame(bool hasPlaySound) {
  // The menu may not exist, but the level is cleared in any case.
  if (IngameMenu::I) BaseMenu::Hide(IngameMenu::identifier, {.isPlaySound = hasPlaySound});
  RollixController::I->ClearLevel();
}

void GameManager::UnloadIngameScene() {
  DynamicEventManager::I->OnLevelsLeft();
  StartRoutine(IngameMenu::CRUnloadIngameScene());
}

void GameManager::BackMenu(bool isScroll, bool hasStarAnim, Action<> callBack) {
  CanvasManager::Pop(IngameMenu::identifier);
  // The callback runs when the level's menu is gone and before the main menu is told to return.
  callBack();
  MainMenu::Return(isScroll, hasStarAnim);
}

// ---- Stars

int GameManager::GetStar() const {
  const RollixController* session = RollixController::I;
  if (!session) return 1;
  constexpr int MOST_STARS = 3;
  const std::vector<int>& neededScores = session->StarScore;
  // The place of the first score not reached is the number of stars. With needed scores 100, 200
  // and 300, a final score of 250 misses the one at place 2 and gives two stars. 300 misses none
  // and gives three, and 50 would give zero, which is raised to one.
  auto firstMissed = std::ranges::find_if(neededScores, [&](int score) { return score > session->FinalScore(); });
  if (firstMissed == neededScores.end()) return MOST_STARS;
  return std::max(int(firstMissed - neededScores.begin()), 1);  // Each won level gives one star at least.
}

// ---- Guns

void GameManager::UpdateGunRawImage(int gunIndex) {
  gunRawImageController->SetActive(true);
  gunRawImageController->UpdateGun(gunIndex);
}

void GameManager::ClearDataGunRawImage() {
  gunRawImageController->SetActive(false);
  gunRawImageController->ClearData();
}
