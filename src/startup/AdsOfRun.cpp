/*
 * Holds three routines that don't wait for each other. Two of them belong to the start: each waits
 * for its condition, acts once and ends. The third runs whenever the player comes back, and goes
 * through a row of reasons against an ad before it shows one. It shares GameManager::PauseAds with
 * the code that sends the player out of the game, and uses that mark up.
 */
#include "startup/AdsOfRun.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/layouts/Layouts.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "sales/GameAds.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

Routine AdsOfRun::CRShowBannerButton() {
  co_await Until([] { return DeviceInfo::Online(); });
  co_await Until([] { return !BaseMenu::IsShow(LoadingMenu::identifier); });
  if (Layouts::Exists("UI/BannerButtonMenu") && GameAds::CanShowAdsBanner(false, false))
    BaseMenu::Show("BannerButtonMenu", {}, {.isPlaySound = false});
}

Routine AdsOfRun::CRWaitForSettings() {
  // The settings are looked at once a second, so the end may be overrun by about a second.
  const double end = Clock::SinceStart() + GameManager::MaxWaitUpdateAdsThread;
  while (!GameRemoteConfig::IsValueUpdated && Clock::SinceStart() < end) co_await Seconds(1);
  AdsManager::I->UpdateAdThread();
}

// An ad may greet a player who was away for long, unless the game itself has sent the player away.
Routine AdsOfRun::CRGreet(double secondsAway) {
  constexpr double SHORTEST_ABSENCE_SECONDS = 45;
  co_await EndOfFrame();
  // The mark is read and cleared before any early return. Otherwise it would also suppress the ad
  // after a later absence.
  const bool hasGameSentPlayerAway = GameManager::PauseAds;
  GameManager::PauseAds = false;
  if (hasGameSentPlayerAway || secondsAway <= SHORTEST_ABSENCE_SECONDS) co_return;
  if (SubScriptionManager::I->GetViewSubScription() || SubScriptionManager::I->IsHaveSubScription()) co_return;
  if (AdsManager::I->IsFullscreenAdShowing() || AdsManager::I->IsAdsRemoved()) co_return;
  const bool mayShow = GameRemoteConfig::I->IsShowAdsInterrupt();
  if (mayShow && GameRemoteConfig::interruptAdsType == InterruptAdsType::Interstitial) GameAds::ShowInterAds({}, "interrupt");
}
