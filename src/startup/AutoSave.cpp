#include "startup/AutoSave.h"

#include "engine/core/Engine.h"
#include "engine/screen/Device.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleState.h"
#include "player/times/TodaysTotals.h"

// May a popup come now? Not over another popup or a loading screen, nor while a level isn't being played.
static bool CanWarn() {
  if (CanvasManager::IsPopupShown() || CanvasManager::IsSystemLoadingScreenShowing() || LevelReplay::Now()) return false;
  const RollixController* session = RollixController::IsInstanceValid() ? RollixController::I.Get() : nullptr;
  return session && session->isLevelLoaded() ? session->IsPlaying() : BaseMenu::IsShow(MainMenu::identifier);
}

Routine AutoSave::CRAutoSave(Component* owner) {
  constexpr double SECONDS_BETWEEN_SAVES = 10;
  constexpr const char* NOT_SAVED = "Popup/NotSavedPopup";
  bool isPlayerWarned = false;
  RoutineHandle warning;
  while (true) {
    co_await RealSeconds(SECONDS_BETWEEN_SAVES);  // These also pass while the game is paused.
    co_await Until([] { return !PuzzleState::IsScrolling; });
    GameData::I->CheckDay();
    LevelUnlockData::I->Save();
    SaveGameManager::I->NameForgotten();
    const bool isSaved = co_await SaveGameManager::I->SaveAsync();
    // The disk may be full. The popup goes away as soon as saving works again.
    if (!isSaved && !isPlayerWarned) warning = owner->StartRoutine(BaseMenu::CRAsk(NOT_SAVED, &CanWarn));
    if (isSaved && isPlayerWarned) {
      warning.Stop();
      BaseMenu::Hide(NOT_SAVED);
    }
    isPlayerWarned = !isSaved;
  }
}

void AutoSave::OnLeft() {
  if (Engine::Quitting()) Device::Hide();  // The window disappears at once, although the disk may take a moment.
  TodaysTotals::CountPlayTime();
  LevelUnlockData::I->Save();
  SaveGameManager::I->SaveAsync();
}
