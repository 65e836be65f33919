// AreaMenuMain.cpp: shows, hides and refreshes the home, and leads from it into a level.
#include "menus/home/AreaMenuMain.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/greeting/HomeFlights.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStage.h"
#include "menus/greeting/NewsPopups.h"
#include "menus/greeting/OfflineNotice.h"
#include "menus/home/AirChestFlyMain.h"
#include "menus/home/AreaMenuMain_FlyItemHandler.h"
#include "menus/home/AreaMenuMain_IconPanel.h"
#include "menus/home/QuickPlayButton.h"
#include "menus/main/MainMenu.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/map/LevelDoor.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "sales/GameAds.h"
#include "services/server/InternetChecker.h"
#include "services/server/NoNetworkPopup.h"

// The lists name only the members that are set or called from outside the code. greeting and stage
// aren't among them, since Awake fetches both from the same object.
FIELDS_OF(AreaMenuMain, Holder, AnimPanelHandler, IconAnimController, LeftPanel, RightPanel, middlePlace, maxVisibleIconAmount,
          scrollLevelController, ButtonQuickPlay, ButtonBuild, airChestFlyItem, islands)
METHODS_OF(AreaMenuMain, OnButtonIslandsClick)

void AreaMenuMain::Awake() {
  I = this;
  greeting = Get<HomeGreeting>();
  stage = Get<HomeStage>();
  HomeFlights::HandInSteps();
  SetNewsSteps();
  buttons.MakeAll({LeftPanel, RightPanel, middlePlace, maxVisibleIconAmount});
}

// ---- Showing

// Much may have changed while the home was out of sight, so Update refreshes it. The greeting doesn't begin anew.
void AreaMenuMain::OnShowUI() {
  // Ask the canvas before the base class runs, because the base class may switch it on. A call
  // while the home is in sight already requests no second refresh.
  if (!areaCanvas->Enabled()) isSeenAgain = true;
  AreaMenuBase::OnShowUI();
  Holder->SetActive(true);
  SetEnabled(true);
  // The areas may be shown while another one is in front, so the stage comes into view only if the
  // home is the front one.
  if (MainMenu::IsHomeInFront()) stage->SetInView(true);
}

void AreaMenuMain::OnHideUI() {
  AreaMenuBase::OnHideUI();
  Holder->SetActive(false);
  SetEnabled(false);
  stage->SetInView(false);
}

// Unlike OnHideUI, this leaves Holder active and the component enabled. Only the stage is told,
// before the canvas goes.
void AreaMenuMain::ForceHideCanvas() {
  stage->SetInView(false);
  AreaMenuBase::ForceHideCanvas();
}

Task<> AreaMenuMain::Preload() {
  co_await AreaMenuBase::Preload();
  Holder->SetActive(true);
  // Only remembers the answer and doesn't call AdsManager. CheckShowAdsBanner therefore acts for
  // the first time when the answer differs from this one.
  isShowAdsBanner = GameAds::CanShowAdsBanner();
}

void AreaMenuMain::SetPause(bool pause) { stage->SetPause(pause); }
void AreaMenuMain::LockArea() {
  AreaMenuBase::LockArea();
  SetPause(true);
}
void AreaMenuMain::UnlockArea() {
  AreaMenuBase::UnlockArea();
  // If another area is in front, the stage stays paused after unlocking. Receive ends that pause
  // when the player comes to the home.
  if (MainMenu::IsHomeInFront()) SetPause(false);
}

static void GrowThenPulse(Object* button) {
  constexpr float GROWING_SECONDS = 0.35f, PULSE_SECONDS = 0.9f;
  button->SetLocalScale(0.7f);
  Tweens::Scale(button, 1, GROWING_SECONDS).SetEase(eEase::OutBack);
  // The delay equals the growing time, so the two tweens don't pull at the scale together: 0.7 to
  // 1 in 0.35 seconds, then between 1 and 1.05 with 0.9 seconds each way. The loop has no end, so
  // OnDisable has to kill it.
  Tweens::Scale(button, 1.05f, PULSE_SECONDS).SetEase(eEase::InOutSine).SetDelay(GROWING_SECONDS).SetLoops(-1, eLoopType::Yoyo);
}

void AreaMenuMain::OnEnable() {
  // Drops the registrations of the last visit and sets canFly to false, so a button that registers
  // now waits in CRWaitToFly until canFly is set again.
  AreaMenuMain_FlyItemHandler::ResetRegister();
  Listen(OnUpdateIcon, &AreaMenuMain::OnUpdateButton);
  Listen(MainMenu::OnChangeAreaMenu, &AreaMenuMain::OnChangeArea);
  Listen(BaseDynamicEvent::OnAvailableChanged, &AreaMenuMain::OnAvailableChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &AreaMenuMain::UpdateIcons);
  Listen(AuthenManager::EventOnSyncDataFromCloud, &AreaMenuMain::OnSyncDataFromCloud);
  Listen(GameAds::OnRemoveAdsChanged, &AreaMenuMain::OnRemoveAdsChanged);
  Listen(GameData::OnChestReachEndContidion, &AreaMenuMain::OnChestEnded);
  GrowThenPulse(ButtonQuickPlay->object);
}

void AreaMenuMain::OnDisable() {
  Tweens::Kill(ButtonQuickPlay->object);
  stage->ResetOnShowPopupValue();
}

// Flights lie above all areas, so they end when the player leaves the home for another one.
void AreaMenuMain::OnChangeArea(eAreaMenu before, eAreaMenu) {
  if (before == eAreaMenu::Main) HomeFlights::Land();
}

// ---- Refreshing

// A server's setting may demand that the game is played online.
static bool IsNetworkMissing() { return GameRemoteConfig::I && GameRemoteConfig::I->IsForceInternet() && !DeviceInfo::Online(); }

void AreaMenuMain::UpdateUI(bool isUpdateAll) {
  constexpr double SECONDS_OF_ONE_REFRESH = 0.01;  // Several calls within this time count as one.
  const bool isDoneAlready = lastRefresh.wasComplete || !isUpdateAll;
  // A full refresh at 5.000 seconds makes any call at 5.004 return. After a partial one at 5.000,
  // a full call at 5.004 still runs, because Receive hasn't run yet. The time starts at -1, so
  // even a call at 0 passes.
  if (isDoneAlready && Clock::SinceStart() - lastRefresh.time < SECONDS_OF_ONE_REFRESH) return;
  lastRefresh = {Clock::SinceStart(), isUpdateAll};
  // Cleared only when a refresh really runs. If the call was dropped above, the flag stays and
  // Update tries again in the next frame.
  isSeenAgain = false;
  UpdateIcons();
  // Has to come before Receive: once the home has greeted, IsFirstSkipAnimReward no longer lets
  // these coins be added silently.
  PayFormerRun();
  // Without the required network the icons and coins are up to date, but the map isn't refreshed
  // and no greeting begins. The popup gets quitting the game as its action.
  if (IsNetworkMissing()) return NoNetworkPopup::ShowEnd([] { Engine::Quit(); });
  if (isUpdateAll) Receive();
}

// The greeting begins last, when the map is refreshed, the chest and the islands are put away and
// the banner is settled. SetPause(false) also ends a pause that UnlockArea left because another
// area was in front.
void AreaMenuMain::Receive() {
  SetPause(false);
  scrollLevelController->UpdateUI();
  airChestFlyItem->SetActive(false);
  islands->SetActive(false);
  CheckShowAdsBanner();
  greeting->Begin();
}

// Coins that were won before this run are added without a show.
void AreaMenuMain::PayFormerRun() {
  // While the home is out of sight nothing is paid, and the coins wait for a later refresh.
  if (IsShowing() && IsFirstSkipAnimReward) GameData::I->PayOwedCoins();
}

void AreaMenuMain::Update() {
  // A partial refresh: it brings icons and coins up to date but never calls Receive, so coming
  // back into sight doesn't start the greeting.
  if (isSeenAgain) UpdateUI(false);
  buttons.UpdateAllButtonsVisible();
}

void AreaMenuMain::UpdateIcons() {
  // Events may arrive while the home is out of sight. Skipping them loses nothing, since OnShowUI
  // asks for a refresh when the canvas comes back.
  if (!IsShowing()) return;
  buttons.UpdateAll();
  ButtonQuickPlay->UpdateStreakUI();
  Get<OfflineNotice>()->Check();
}

void AreaMenuMain::UpdateAvatarUI() { scrollLevelController->avatarLevelItem->UpdateAvatar(GameDataProfile::I->Avatar()); }

void AreaMenuMain::CheckShowAdsBanner() {
  const bool canShow = GameAds::CanShowAdsBanner();
  // AdsManager is called only when the answer changes, so repeated refreshes neither show nor hide
  // the banner again.
  if (canShow == isShowAdsBanner) return;
  isShowAdsBanner = canShow;
  if (canShow) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
}

void AreaMenuMain::OnButtonIslandsClick() { islands->SetActive(!islands->ActiveSelf()); }

void AreaMenuMain::OnRemoveAdsChanged() {
  UpdateIcons();
  CheckShowAdsBanner();
}

void AreaMenuMain::OnChestEnded() {
  for (eButtonMainType type : {eButtonMainType::StarChest, eButtonMainType::LevelChest}) buttons.Update(type);
}

// The player's progress was replaced by the one that the server had stored.
void AreaMenuMain::OnSyncDataFromCloud(bool) {
  // The loaded progress may bring owed coins of its own, so PayFormerRun looks again. The greeting
  // isn't started here.
  UpdateIcons();
  PayFormerRun();
  scrollLevelController->UpdateUI();
}

// ---- The greeting

void AreaMenuMain::StartCRShowPopup() { greeting->Begin(); }
void AreaMenuMain::StopCRShowPopup() { greeting->Stop(); }
void AreaMenuMain::ForceSkipAnimAndClaimReward() { greeting->Skip(); }

// ---- Into a level

void AreaMenuMain::OnLevelItemClick(int levelIndex, Action<> onCardLeft) { LevelDoor::OpenCard(levelIndex, std::move(onCardLeft)); }
void AreaMenuMain::OnMaxLevelPlayedItemClick(Action<> onCardLeft) {
  OnLevelItemClick(GameData::I->MaxLevelPlayed(), std::move(onCardLeft));
}
