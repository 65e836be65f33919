// ShowPopupController.cpp: what follows a lost level, a won one, and the player's decision after it.
#include "gameplay/interface/ShowPopupController.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Resources.h"
#include "framework/core/SaveGameManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/OutOfMovePopup.h"
#include "gameplay/interface/SmallLevelPopups.h"
#include "gameplay/interface/UndecidedLoss.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "liveops/LevelEventCollect.h"
#include "player/GameData.h"
#include "player/PaidHelp.h"
#include "player/TestPlay.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"

using eMode = PuzzleState::ePlayingMode;

// This is called again when a designer comes back to the game from the level editor.
void ShowPopupController::Init() {
  // Listening twice would run each handler twice for one event, so a win would show its result two
  // times.
  if (isListening) return;
  isListening = true;
  LevelEvents::OnLevelPreLoad.Add(this, &ShowPopupController::OnNewLevel);
  LevelEvents::OnWinSure.Add(this, &ShowPopupController::KeepWin);
  LevelEvents::OnLossSeen.Add(this, &ShowPopupController::ShowLose);
  LevelEvents::OnWin.Add(this, &ShowPopupController::ShowWin);
  LevelEventCollect::Init();
  FirstTryPopup::HandInStep();
  LevelEvents::OnEndLevel.Add([] {
    const RollixController& session = *RollixController::I;
    if (session.levelMode == LevelMode::Pvp && !TestPlay::On()) OnPvpEnd(session.HasWonMatch());
  });
}

void ShowPopupController::OnNewLevel() {
  // The offers and the booking count per level. Without this reset a revival offered in one level
  // would be missing in the next.
  hasShowOutOfBallPopup = hasShowRevivePopup = showLosePopup = isLossTold = inShowTargetClear = isWinBooked = false;
  playedIn = PuzzleState::PlayingMode;
}

// Goes through the places by their numbers, both ends included, so the order of eLevelEnd is the
// order on screen. From PiggyBank to OtherWin these are 0, 1 and 2. A place without a show is
// skipped, and the first show that returns true keeps the later ones from running.
Task<bool> ShowPopupController::RunShows(eLevelEnd first, eLevelEnd last) {
  for (int place = int(first); place <= int(last); place++) {
    const std::function<Task<bool>()>* show = shows.Find(eLevelEnd(place));
    if (!show) continue;
    const bool mayNothingFollow = co_await (*show)();
    if (mayNothingFollow) co_return true;
  }
  co_return false;
}

// ---- Lost

bool ShowPopupController::ShowLose() {
  if (TestPlay::On()) return true;  // The editor's panel shows the loss.
  if (LevelReplay::Now() && LevelReplay::Now()->IsReviving()) return false;
  const RollixController* session = RollixController::I;
  const bool isAtHole = session->LoseReason == eLoseReason::UpToTheHole;
  const bool isOutOfShots = session->LoseReason == eLoseReason::OutOfShoot && !session->IsHitHole();
  // With no balls left on the level there is nothing to go on with, whatever the reason for the
  // loss.
  const bool canBeContinued = (isAtHole || isOutOfShots) && !session->GetAllBalls().empty();
  const bool canPlayerPay = GameData::I->IsEnoughCoin(OutOfMovePopup::COIN_COST) || GameAds::CanShowReward() ||
                            BaseMenu::Exists("Popup/ShopPopup");
  // A reference, so that setting it below marks the right offer as used. A level can therefore
  // offer one revival and, separately, one refill of shots.
  bool& wasOffered = isAtHole ? hasShowRevivePopup : hasShowOutOfBallPopup;
  showLosePopup = !canBeContinued || !canPlayerPay || wasOffered;
  if (showLosePopup) {
    // Not awaited: the shows and the gameover popup may still be to come when this returns true.
    LoseAfterShows();
  } else {
    wasOffered = true;
    OutOfMovePopup::Show(isOutOfShots);
    NoteLoss();
  }
  return showLosePopup;
}

// The player may still pay to go on. If the game is closed instead, the level counts as lost at the next start.
void ShowPopupController::NoteLoss() const {
  if (playedIn == eMode::Normal) UndecidedLoss::Note();
}

Task<> ShowPopupController::LoseAfterShows() {
  const RollixController* session = RollixController::I;
  // Some events offer a last chance here. No one sells time.
  const bool canBeContinued = session->HasShots() && session->LoseReason != eLoseReason::OutOfTime;
  bool doesLevelGoOn = false;
  if (canBeContinued) {
    // Noted before the shows, because the game may be closed while one of them waits for the
    // player.
    NoteLoss();
    doesLevelGoOn = co_await RunShows(eLevelEnd::ArcheryArenaQuit, eLevelEnd::OtherLoss);
  }
  if (doesLevelGoOn) {
    // The level may be lost again later, and then the player has to be told again.
    isLossTold = false;
    co_return;
  }
  ShowGameover(true);
  LevelEvents::OnLose();
  // Comes last, so that the note stays until the loss has been reported.
  UndecidedLoss::Forget();
}

// The end of both a loss and a quit. Only a quit raises OnExit here, since LoseAfterShows raises
// OnLose itself. A test level returns before paid help or streaks are touched.
void ShowPopupController::ShowGameover(bool isLose) {
  RollixController* session = RollixController::I;
  if (TestPlay::On()) return TestPlay::Return();
  PaidHelp::I->GiveBack();
  if (!isLose) LevelEvents::OnExit();
  if (session->levelMode == LevelMode::Pvp) {
    // The player has left a match. SoundController plays the sound, because the level's own sounds end with the level.
    SoundController::I->PlaySound(eSoundInfoType::play_fail);
    return BackToMain();
  }
  switch (playedIn) {
    case eMode::Challenge: return OnChallengeEnd(false);
    case eMode::SubScription: return GameManager::I->StopGame(true);
    // Only levels in Normal mode change the streaks. Then they share GameoverPopup with the
    // remaining modes.
    case eMode::Normal:
      session->UpdatePlayStreakOnLose();
      GameData::I->UpdateStreakWinLose(session->LevelIndex - 1, false);
      [[fallthrough]];
    default: BaseMenu::Show("Popup/GameoverPopup", MenuParams::Empty());
  }
}

// ---- Won

Task<> ShowPopupController::ShowWin() {
  if (TestPlay::On()) co_return;
  GameManager::OnStartShowUIWin();
  co_await NextFrame();
  // KeepWin has booked the win before the closing show. This has to come before SaveFirst, so that
  // the save includes it.
  if (isWinBooked) won.BookMore();
  co_await SaveGameManager::I->SaveFirst();
  // Whoever sets inShowTargetClear must also clear it, or the result never appears.
  co_await Until([this] { return !inShowTargetClear; });
  if (playedIn == eMode::Challenge) {
    SoundController::I->RaiseMusic();
    OnChallengeEnd(true);
    co_return;
  }
  bool isLedOn = false;
  // Modes other than Normal have no shows here and go straight to CompletePopup. If a show leads
  // the player on, CompletePopup is left out.
  if (playedIn == eMode::Normal) isLedOn = co_await RunShows(eLevelEnd::PiggyBank, eLevelEnd::OtherWin);
  if (isLedOn) SoundController::I->RaiseMusic();
  else BaseMenu::Show("Popup/CompletePopup");
}

// The level is won, and its closing show begins. The win is saved now, since the player may close the game during the show.
void ShowPopupController::KeepWin() {
  const bool isSavedHere = playedIn != eMode::Challenge && !TestPlay::On();
  // A repeated OnWinSure in the same level must not book the win twice.
  if (!isSavedHere || isWinBooked) return;
  isWinBooked = true;
  won = WonLevel::Book();
}

// ---- The player goes on

void ShowPopupController::StopToPlay() {
  const RollixController& session = *RollixController::I;
  // Read before StopGame, because it describes the session that StopGame ends. A level left before
  // its end isn't a retry.
  const bool wasLost = session.isLevelLoaded() && session.IsEnd() && !session.IsWin();
  GameManager::I->StopGame(false);
  RollixController::I->isRetry = wasLost;
}

void ShowPopupController::PlayAgain() {
  StopToPlay();
  Begin();
}

// Mode and number are set between stopping the old level and beginning the new one. PlayAgain
// changes neither, so it repeats whatever LevelIndex says.
void ShowPopupController::PlayOnMap(int levelNumber) {
  StopToPlay();
  PuzzleState::PlayingMode = eMode::Normal;
  RollixController::I->LevelIndex = levelNumber;
  Begin();
}

void ShowPopupController::Begin() {
  constexpr float SECONDS_OF_LOADING = 0.8f;
  GameData::I->PayOwedCoins();  // Otherwise the player gets earned coins at home, but may need them in this level.
  GameManager::I->StartGame(false, SECONDS_OF_LOADING);
}

void ShowPopupController::CloseLevel() {
  GameManager::I->StopGame(false);
  BaseMenu::PopAllLayer(eUILayer::Menu);
  GameManager::I->UnloadIngameScene();
}

// Doesn't wait for the way home, so it can serve as a plain call or in a callback. The level is
// still there when it returns.
void ShowPopupController::BackToMain() { GoHome(); }

Task<> ShowPopupController::GoHome() {
  bool isLedOn = false;
  // Without a network both shows are skipped, and the curtain closes at once.
  if (DeviceInfo::Online()) isLedOn = co_await RunShows(eLevelEnd::LavaQuest, eLevelEnd::DuckRace);
  if (isLedOn) co_return;
  // The curtain must be closed first, or the player would see the level vanish.
  co_await IngameMenu::CRCloseCurtain();
  CloseLevel();
  BaseMenu::Show("MainMenu", {1}, {.isPlaySound = false});
}

// Both ways pass DuckRace exactly once unless an earlier show leads on: GoHome runs it after
// LavaQuest, and the way to the next level runs it alone.
Task<> ShowPopupController::LeaveResult(eAfterWin goal) {
  bool isLedOn = co_await RunShows(eLevelEnd::LevelClear, eLevelEnd::LevelClear);
  if (isLedOn) co_return;
  if (goal == eAfterWin::Home) {
    co_await GoHome();
    co_return;
  }
  if (DeviceInfo::Online()) isLedOn = co_await RunShows(eLevelEnd::DuckRace, eLevelEnd::DuckRace);
  if (isLedOn) co_return;
  co_await IngameMenu::CRCloseCurtain();
  // Raised only when no show has led the player elsewhere. From level 41 it becomes 42, which
  // PlayAgain then begins.
  RollixController::I->LevelIndex++;
  PlayAgain();
}

Task<> ShowPopupController::LeaveGameover() {
  bool isLedOn = co_await RunShows(eLevelEnd::DontGiveUp, eLevelEnd::DontGiveUp);
  if (!isLedOn) BackToMainAfterAd("lose_quit");
}

void ShowPopupController::BackToMainAfterAd(const std::string& location) {
  // The callback ignores its result, so the player gets home whether or not the ad succeeded.
  if (GameRemoteConfig::I->IsShowAdsBackToMain()) GameAds::ShowInterAds([](bool) { BackToMain(); }, location);
  else BackToMain();
}
