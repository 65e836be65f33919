// LevelBar.cpp: shows which level is played, and carries out the bar's commands for it.
#include "tools/cheats/LevelBar.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/boosters/LevelBoosters.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "tools/testing/LevelCheats.h"

// Follows the session: a loaded level sets the texts, and each frame updates the clock. The
// commands first check the state of the session, then hand the work to LevelCheats or
// AutoPlayController.
FIELDS_OF(LevelBar, ingameGroup, speeds, textPlayLevel, textLevelPack, textPlayTime)
METHODS_OF(LevelBar, OnButtonWinClick, OnButtonLoseClick, OnAutoPlay, OnSpeed)

void LevelBar::Awake() {
  SetShown(false);
  HideSpeeds();
}

void LevelBar::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &LevelBar::ShowLevel);
  // If the bar is enabled while a level is already on the screen, its event has passed, so the
  // texts are filled here.
  if (CanvasManager::IsSpecificUIShown(IngameMenu::identifier)) ShowLevel();
}

void LevelBar::Update() {
  const int seconds = int(Session()->PlayTime);
  // The text is set only when the second changes; 125 seconds give 02:05. The first frame differs
  // from -1, so 00:00 is written too.
  if (seconds != playTime) textPlayTime->SetText(Text::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
  playTime = seconds;
}

void LevelBar::ShowLevel() {
  HideSpeeds();
  textPlayLevel->SetText(Text::Format("Level {0}", Session()->LevelIndex));
  const RemoteLevelDownloadManager* remote = RemoteLevelDownloadManager::I;
  // A pack without a name, or with the name "0", is shown as "Normal", just like a level that
  // isn't remote.
  const bool isRemote = remote && Session()->IsLoadRemoteLevel && !remote->NormalLevelPackName.empty() &&
                        remote->NormalLevelPackName != "0";
  textLevelPack->SetText(isRemote ? remote->NormalLevelPackName : "Normal");
}

// ---- Commands

// Before the level ends, popups are closed and a booster that the player is aiming is taken back.
static void EndLevel(RecordEventType how) {
  if (Session()->isLevelLoaded() && !Session()->IsEnd()) {
    BaseMenu::PopAllLayer(eUILayer::Popup);
    LevelBoosters::I->CancelBooster();
  }
  LevelCheats::Use(how);
}
void LevelBar::OnButtonWinClick() { EndLevel(RecordEventType::Win); }
void LevelBar::OnButtonLoseClick() { EndLevel(RecordEventType::Lose); }

void LevelBar::OnAutoPlay() {
  if (!Session()->isLevelLoaded() || Session()->IsEnd() || Session()->IsPvp()) return;
  // The speeds stay after the automatic player is stopped, so the tester can still set another
  // speed. ShowLevel hides them.
  speeds->SetActive(true);
  if (Session()->isAutoPlay) AutoPlayController::I->Stop();
  else AutoPlayController::I->RunAutoPlay();
}

void LevelBar::OnSpeed(int times) { Clock::SetTimeScale(float(times)); }
