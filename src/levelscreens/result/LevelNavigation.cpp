// LevelNavigation.cpp: ends a level, runs what its end has to show, and begins what comes next.
#include "levelscreens/result/LevelNavigation.h"

#include <cassert>

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "sales/GameAds.h"
#include "startup/GameManager.h"

// Leads the player out of a level, with the shows that managers have handed in for the places in
// between. Shows are stored by place, and this overload also stores the test that
// CloseCurtainBefore asks. RunShows goes through a range of places in order and stops when a show
// has led the player away; the callers then stop too. The Leave methods run their shows first and
// only then end the level, begin another or go home.
void LevelNavigation::SetShow(eLevelEnd place, std::function<Task<bool>()> show, std::function<bool()> isDue) {
  SetShow(place, std::move(show));
  isDueAt[place] = std::move(isDue);
}

void LevelNavigation::CloseCurtainBefore(eLevelEnd next) {
  const std::function<bool()>* isDue = isDueAt.Find(next);
  // A place without a test counts as not due, so the curtain closes even if a show is stored
  // there.
  if (!isDue || !(*isDue)()) IngameMenu::CloseCurtain();
}

Task<bool> LevelNavigation::RunShows(eLevelEnd first, eLevelEnd last) {
  assert(first <= last);
  // Relies on the order of the values in eLevelEnd: from LavaQuest to DuckRace it runs these two,
  // one after the other.
  for (int place = int(first); place <= int(last); place++) {
    const std::function<Task<bool>()>* show = shows.Find(eLevelEnd(place));
    if (!show) continue;
    const bool isLedAway = co_await (*show)();
    if (isLedAway) co_return true;
  }
  co_return false;
}

// ---- Levels

void LevelNavigation::StopToPlay() {
  const RollixController& session = *RollixController::I;
  // Read before StopGame, while the result of the level still stands. A level left halfway hasn't
  // ended, so the next one isn't a retry.
  const bool wasLost = session.isLevelLoaded() && session.IsEnd() && !session.IsWin();
  GameManager::I->StopGame(false);
  RollixController::I->isRetry = wasLost;
}

void LevelNavigation::PlayAgain() {
  StopToPlay();
  Begin();
}

void LevelNavigation::PlayOnMap(int levelNumber) {
  StopToPlay();
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  // Mode and number change between StopToPlay and Begin: the old level ends under its own, and the
  // new one starts with these.
  RollixController::I->LevelIndex = levelNumber;
  Begin();
}

void LevelNavigation::Begin() {
  GameData::I->PayOwedCoins();  // Otherwise the player gets earned coins at home, but may need them in this level.
  GameManager::I->StartGame();
}

void LevelNavigation::CloseLevel() {
  GameManager::I->StopGame(false);
  BaseMenu::PopAllLayer(eUILayer::Menu);
  GameManager::I->UnloadIngameScene();
}

// ---- With the shows on the way

void LevelNavigation::BackToMain() { GoHome(); }

Task<> LevelNavigation::GoHome() {
  bool isLedAway = false;
  if (DeviceInfo::Online()) isLedAway = co_await RunShows(eLevelEnd::LavaQuest, eLevelEnd::DuckRace);
  if (isLedAway) co_return;
  co_await IngameMenu::CRCloseCurtain();
  CloseLevel();
  BaseMenu::Show("MainMenu", {1}, {.isPlaySound = false});
}

Task<> LevelNavigation::LeaveResult(eAfterWin goal) {
  bool isLedAway = co_await RunShow(eLevelEnd::LevelClear);
  if (isLedAway) co_return;
  if (goal == eAfterWin::Home) {
    // GoHome runs the DuckRace show itself. Without the return below, that show would run a second
    // time.
    co_await GoHome();
    co_return;
  }
  if (DeviceInfo::Online()) isLedAway = co_await RunShow(eLevelEnd::DuckRace);
  if (isLedAway) co_return;
  co_await IngameMenu::CRCloseCurtain();
  // PlayAgain begins the level with this number, so after level 12 it begins 13.
  RollixController::I->LevelIndex++;
  PlayAgain();
}

Task<> LevelNavigation::LeaveGameover() {
  bool isLedAway = co_await RunShow(eLevelEnd::DontGiveUp);
  if (!isLedAway) BackToMainAfterAd("lose_quit");
}

void LevelNavigation::BackToMainAfterAd(const std::string& location) {
  // The callback ignores the answer of the ad, so the player gets home either way.
  if (GameRemoteConfig::I->IsShowAdsBackToMain()) GameAds::ShowInterAds([](bool) { BackToMain(); }, location);
  else BackToMain();
}
