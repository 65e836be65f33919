// GameoverPopup.cpp: says why the level was lost, and lets the player try again.
#include "levelscreens/result/GameoverPopup.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/EventCollectInfoUI.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/result/NearMiss.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/start/BoosterPrePlayRow.h"
#include "levelscreens/start/PrePlayPopup.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/streak/EventStreakManager.h"
#include "player/levels/PuzzleState.h"
#include "sales/GameAds.h"

// Tells the player why the level was lost and turns the answer into a new try or the way out. Init
// fills the rows, and InitAgain refreshes only the powers; both end in FitHeight, which sizes the
// popup by the rows that are seen. Retry and quit hide the popup and go on only when it has
// closed. A watched video books its power and then takes the same path as retry.
FIELDS_OF(GameoverPopup, titleText, levelContentText, collectInfo, powers, height)
METHODS_OF(GameoverPopup, OnButtonRetryClick, OnButtonWatchAdsClick, OnButtonQuitClick)

void GameoverPopup::Init(const MenuParams&) {
  const RollixController* session = RollixController::I;
  titleText->SetTerm("LevelNumber", {{"LevelView", std::to_string(session->LevelIndex)}});
  const std::string reason = Terms::Get("Lost_" + NameOf(session->LoseReason));
  const std::string missing = NearMiss::Words();
  levelContentText->SetText(missing.empty() ? reason : reason + "\n" + missing);
  UpdateFollowDifficult(Difficulty(), false);
  if (ShowPopupController::I->isLossTold) collectInfo->SetActive(false);
  else collectInfo->UpdateUI(eCollectView::Lost);
  LevelEventCollect::ClearCollectInfo();
  // When a chain reaches its hole, its own melody has just begun.
  if (!CoreGameSound::I->IsPlaying("Lose")) SoundController::I->PlaySound(eSoundInfoType::play_fail);
  powers->Open(session->LevelIndex, CanOfferVideo());
  // Comes after both rows are set up, since it reads which of them are seen.
  FitHeight();
}

void GameoverPopup::InitAgain() {
  powers->Refresh(CanOfferVideo());
  FitHeight();
}

// A power for watching a video. The next one is offered after a won level.
bool GameoverPopup::CanOfferVideo() {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  // OnButtonWatchAdsClick raises this count from 0 to 1, so after one video the offer is gone,
  // also when InitAgain asks again.
  return remote.EnableAdsPreplayPowerButton() && remote.RetryPowerAdsCount() < 1;
}

void GameoverPopup::FitHeight() {
  constexpr float ROOM_OF_POWERS = 290;
  const bool isRescue = PuzzleState::PlayingMode == PuzzleState::ePlayingMode::RescueMode;
  if (!GameRemoteConfig::I->EnablePower() || isRescue) powers->SetActive(false);
  const bool arePowersSeen = powers->object->ActiveSelf();
  // `height` itself stays unchanged, so a second call from InitAgain doesn't add the rows twice.
  // With a height of 800, visible powers and a Room of 100, the popup gets 800 + 290 + 100 = 1190.
  SetHeight(height + (arePowersSeen ? ROOM_OF_POWERS : 0) + collectInfo->Room());
}

void GameoverPopup::OnButtonRetryClick() {
  if (IsClosing()) return;
  // The player may close the game during the ad. So the powers are reserved after it, when the level begins.
  const Action<bool> start = Do(this, [this](bool) {
    powers->Use();
    // LevelIndex is the number in the title, while this call takes one less: 11 for level 12.
    EventStreakManager::I->GivePowersTo(RollixController::I->LevelIndex - 1);
    ShowPopupController::PlayAgain();
  });
  IngameMenu::CloseCurtain();
  // The order is popup, ad, level. `start` ignores the answer of the ad, so the level begins
  // either way.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [start] { GameAds::ShowInterAds(start, "lose_replay"); })});
}

void GameoverPopup::OnButtonWatchAdsClick() {
  auto answer = [this](bool watched) {
    // The answer arrives later, when the popup may already be closing or hidden. Then nothing is
    // booked and no new try begins.
    if (!watched || IsClosing() || !ActiveInTree()) return;
    PrePlayPopup::IsWatchAds = true;
    GameRemoteConfig::I->SetRetryPowerAdsCount(GameRemoteConfig::I->RetryPowerAdsCount() + 1);
    powers->UseAdsPower();
    OnButtonRetryClick();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "buy_power");
}

void GameoverPopup::OnButtonQuitClick() {
  if (IsClosing()) return;
  RollixController::I->coinRewardAmount = 0;
  // Names the show that LevelNavigation::LeaveGameover runs first, so the curtain stays open if
  // that show is due.
  ShowPopupController::CloseCurtainBefore(eLevelEnd::DontGiveUp);
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::LeaveGameover(); }});
}
