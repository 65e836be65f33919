#include "gameplay/interface/ShowPopupController.h"

#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/OutOfMovePopup.h"
#include "gameplay/session/RollixController.h"
#include "startup/GameManager.h"
#include "shop/GameAds.h"
#include "startup/records/GameData.h"
#include "startup/remote/GameRemoteConfig.h"

void ShowPopupController::Init() { RollixController::OnWin.Add(this, &ShowPopupController::ShowWin); }

bool ShowPopupController::ShowLose() {
  RollixController* session = RollixController::I;
  bool atHole = session->LoseReason == eLoseReason::UpToTheHole;
  bool outOfShots = session->LoseReason == eLoseReason::OutOfShoot && !session->IsHitHole;
  bool& offered = atHole ? hasShowRevivePopup : hasShowOutOfBallPopup;
  // Nobody is shown what he can't have.
  bool canTakeIt = GameData::I->IsEnoughCoin(OutOfMovePopup::COIN_COST) || GameAds::CanShowReward();
  showLosePopup = offered || !canTakeIt || (!atHole && !outOfShots);
  if (showLosePopup) {
    ShowGameover(true);
    RollixController::OnLose();
  } else {
    offered = true;
    BaseMenu::Show("Popup/OutOfMovePopup", {!atHole});
  }
  return showLosePopup;
}

void ShowPopupController::ShowGameover(bool isLose) {
  RollixController* session = RollixController::I;
  if (!isLose) RollixController::OnExit();
  session->UpdatePlayStreakOnLose();
  GameData::I->UpdateStreakWinLose(session->LevelIndex - 1, false);
  BaseMenu::Show("Popup/GameoverPopup", MenuParams::Empty());
}

Task<> ShowPopupController::ShowWin() {
  GameManager::OnStartShowUIWin();
  co_await NextFrame();
  co_await Until([this] { return !inShowTargetClear; });
  won = WonLevel::Book();
  BaseMenu::Show("Popup/CompletePopup");
}

void ShowPopupController::PlayAgain() {
  GameManager::I->StopGame(false);
  GameManager::I->StartGame(false, 0.8f);
}

void ShowPopupController::BackToMain() {
  GameManager::I->StopGame(false);
  BaseMenu::PopAllLayer(eUILayer::Menu);
  GameManager::I->UnloadIngameScene();
  BaseMenu::Show("MainMenu", {1});
}

void ShowPopupController::PlayAgainAfterAd(const std::string& location) {
  GameAds::ShowInterAds([](bool) { PlayAgain(); }, location);
}

void ShowPopupController::BackToMainAfterAd(const std::string& location) {
  if (GameRemoteConfig::I->IsShowAdsBackToMain()) GameAds::ShowInterAds([](bool) { BackToMain(); }, location);
  else BackToMain();
}
