// ShowPopupController.cpp: what follows a lost level, and a won one.
#include "levelscreens/result/ShowPopupController.h"

#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/FirstTryPopup.h"
#include "levelscreens/result/LostLevel.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/LevelEventCollect.h"
#include "online/api/OnlineManager.h"
#include "player/levels/TestPlay.h"
#include "sales/GameAds.h"
#include "startup/GameManager.h"

using eMode = PuzzleState::ePlayingMode;

// This is called again when a designer comes back to the game from the level editor.
void ShowPopupController::Init() {
  if (isListening) return;
  isListening = true;
  LevelEvents::OnLevelPreLoad.Add(this, &ShowPopupController::OnNewLevel);
  LevelEvents::OnWinSure.Add(this, &ShowPopupController::KeepWin);
  LevelEvents::OnLossSeen.Add(this, &ShowPopupController::ShowLose);
  LevelEvents::OnWin.Add(this, &ShowPopupController::ShowWin);
  LevelEventCollect::Init();
  FirstTryPopup::HandIn();
  LevelEvents::OnEndLevel.Add([] {
    const RollixController& session = *RollixController::I;
    if (session.levelMode == LevelMode::Pvp && !TestPlay::On()) OnPvpEnd(session.HasWonMatch());
  });
}

void ShowPopupController::OnNewLevel() {
  chance = {};
  isLossTold = inShowTargetClear = isWinBooked = false;
  playedIn = PuzzleState::PlayingMode;
}

// ---- Lost

bool ShowPopupController::ShowLose() {
  if (TestPlay::On()) return true;  // The editor's panel shows the loss.
  if (LevelReplay::Now() && LevelReplay::Now()->IsReviving()) return false;
  if (chance.Offer()) {
    NoteLoss();
    return false;
  }
  LoseAfterShows();
  return true;
}

// The player may still pay to go on. If the game is closed instead, the level counts as lost at the next start.
void ShowPopupController::NoteLoss() const {
  if (playedIn == eMode::Normal) UndecidedLoss::Note();
}

Task<> ShowPopupController::LoseAfterShows() {
  const RollixController* session = RollixController::I;
  // Some events offer a last chance here. No one sells time.
  const bool canBeContinued = session->HasShots() && session->LoseReason != eLoseReason::OutOfTime;
  bool isLedAway = false;
  if (canBeContinued) {
    NoteLoss();
    isLedAway = co_await RunShows(eLevelEnd::ArcheryArenaQuit, eLevelEnd::OtherLoss);
  }
  if (isLedAway) {  // The level goes on.
    isLossTold = false;
    co_return;
  }
  ShowGameover(true);
  LevelEvents::OnLose();
  UndecidedLoss::Forget();
}

void ShowPopupController::ShowGameover(bool isLose) {
  if (TestPlay::On()) return TestPlay::Return();
  LostLevel::Book(playedIn);
  if (!isLose) LevelEvents::OnExit();
  if (RollixController::I->levelMode == LevelMode::Pvp) {
    // The player has left a match. SoundController plays the sound, because the level's own sounds end with the level.
    SoundController::I->PlaySound(eSoundInfoType::play_fail);
    return BackToMain();
  }
  switch (playedIn) {
    case eMode::Challenge: return OnChallengeEnd(false);
    case eMode::SubScription: return GameManager::I->StopGame(true);
    default: BaseMenu::Show("Popup/GameoverPopup", MenuParams::Empty());
  }
}

// ---- Won

Task<> ShowPopupController::ShowWin() {
  if (TestPlay::On()) co_return;
  GameManager::OnStartShowUIWin();
  co_await NextFrame();
  if (isWinBooked) WonLevel::BookMore();
  // Friends compare their scores in this level. The copy of the progress tells them this one.
  if (isWinBooked && WonLevel::Latest().newBest) OnlineManager::I->PostProfileBackup();
  co_await SaveGameManager::I->SaveFirst();
  co_await Until([this] { return !inShowTargetClear; });
  if (playedIn == eMode::Challenge) {
    SoundController::I->music->Raise();
    OnChallengeEnd(true);
    co_return;
  }
  bool isLedAway = false;
  if (playedIn == eMode::Normal) isLedAway = co_await RunShows(eLevelEnd::PiggyBank, eLevelEnd::OtherWin);
  if (isLedAway) SoundController::I->music->Raise();
  else BaseMenu::Show("Popup/CompletePopup");
}

// The level is won, and its closing show begins. The win is saved now, since the player may close the game during the show.
void ShowPopupController::KeepWin() {
  const bool isSavedHere = playedIn != eMode::Challenge && !TestPlay::On();
  if (!isSavedHere || isWinBooked) return;
  isWinBooked = true;
  WonLevel::Book();
}
