// LevelPause.cpp: when a level can be paused, and when it has to be.
#include "levelscreens/hud/LevelPause.h"

#include "engine/core/Engine.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/PausePopup.h"
#include "player/levels/TestPlay.h"

FIELDS_OF(LevelPause)

void LevelPause::BeginLevel() { isPauseOwed = !Engine::Focused(); }

void LevelPause::Open() {
  if (!RollixController::IsInstanceValid()) return;
  const LevelStatus& level = LevelStatus::Now();
  const bool canPause = level.isLevelLoaded() && !level.IsStopped() && !level.IsEnd() && !level.isTutorialRunning();
  if (canPause) BaseMenu::Show(PausePopup::identifier);
}

// The player comes back to the game, for instance after a call, and finds the level paused.
void LevelPause::OnApplicationPause(bool paused) {
  if (!paused) Open();
}

void LevelPause::OnApplicationFocus(bool focused) {
  isPauseOwed = !focused;
  Update();
}

// The level can't always be paused at once: it may still be loading, or a popup is just closing. So this is tried in each
// frame until the pause has opened. Designers watch their levels beside an editor, and recorded games play to their end, so
// these two aren't paused.
void LevelPause::Update() {
  if (!isPauseOwed || LevelReplay::Now() || TestPlay::On()) return;
  Open();
  const BaseUIMenu* pause = CanvasManager::IsSpecificUIShown(PausePopup::identifier);
  isPauseOwed = !pause || pause->IsClosing();
}
