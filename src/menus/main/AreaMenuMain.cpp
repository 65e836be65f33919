#include "menus/main/AreaMenuMain.h"

#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BGPopup.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/AirChest.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"
#include "menus/main/AreaMenuMain_IconAnimation.h"
#include "menus/main/AreaMenuMain_IconPanel.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/MainMenu.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/FlyPopup.h"
#include "menus/popups/Notices.h"
#include "online/accounts/AuthenManager.h"
#include "online/transport/InternetChecker.h"
#include "online/transport/NoNetworkPopup.h"
#include "player/GameData.h"
#include "player/PuzzleState.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"
#include "town/DecorationManager.h"

FIELDS_OF(AreaMenuMain, Holder, AnimPanelHandler, IconAnimController, LeftPanel, RightPanel, middlePlace, maxVisibleIconAmount,
          scrollLevelController, ButtonQuickPlay, ButtonBuild, airChestFlyItem, islands)
METHODS_OF(AreaMenuMain, OnButtonIslandsClick)

static constexpr double BURST = 0.01;  // seconds in which refreshes count as one

void AreaMenuMain::Awake() {
  I = this;
  SetOwnSteps();
  MakeButtons();
  GameData::OnDayPlayedChanged.Add(this, &AreaMenuMain::OnNewDay);
  GameManager::OnStartPlayLevel.Add(this, &AreaMenuMain::OnStartPlayLevel);
}

// ---- Showing

// It comes into view, also by a swipe or from far away: much may have changed meanwhile. What greets does not begin anew.
void AreaMenuMain::OnShowUI() {
  if (!areaCanvas->Enabled()) isSeenAgain = true;
  AreaMenuBase::OnShowUI();
  Holder->SetActive(true);
  SetEnabled(true);
  if (MainMenu::IsHomeInFront()) BGPopup::isHoldBG = cacheIsHoldBG;
}

void AreaMenuMain::OnHideUI() {
  AreaMenuBase::OnHideUI();
  Holder->SetActive(false);
  SetEnabled(false);
  BGPopup::isHoldBG = false;
}

void AreaMenuMain::ForceHideCanvas() {
  BGPopup::isHoldBG = false;
  AreaMenuBase::ForceHideCanvas();
}

Task<> AreaMenuMain::Preload() {
  co_await AreaMenuBase::Preload();
  Holder->SetActive(true);
  isShowAdsBanner = GameAds::CanShowAdsBanner();
}

void AreaMenuMain::LockArea() {
  AreaMenuBase::LockArea();
  isPause = true;
}
void AreaMenuMain::UnlockArea() {
  AreaMenuBase::UnlockArea();
  if (MainMenu::IsHomeInFront()) isPause = false;
}

void AreaMenuMain::OnEnable() {
  AreaMenuMain_FlyItemHandler::ResetRegister();
  Listen(OnUpdateIcon, &AreaMenuMain::OnUpdateButton);
  Listen(MainMenu::OnChangeAreaMenu, &AreaMenuMain::OnChangeArea);
  Listen(BaseDynamicEvent::OnAvailableChanged, &AreaMenuMain::OnAvailableChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &AreaMenuMain::OnInternetStatusChanged);
  Listen(AuthenManager::EventOnSyncDataFromCloud, &AreaMenuMain::OnSyncDataFromCloud);
  Listen(GameAds::OnRemoveAdsChanged, &AreaMenuMain::OnRemoveAdsChanged);
  Listen(GameData::OnChestReachEndContidion, &AreaMenuMain::OnChestEnded);
  Object* play = ButtonQuickPlay->object;
  play->SetLocalScale(0.7f);
  Tweens::Scale(play, 1, 0.35f).SetEase(eEase::OutBack);
  Tweens::Scale(play, 1.05f, 0.9f).SetEase(eEase::InOutSine).SetDelay(0.35f).SetLoops(-1, eLoopType::Yoyo);
}

void AreaMenuMain::OnDisable() {
  Tweens::Kill(ButtonQuickPlay->object);
  ResetOnShowPopupValue();
}

// ---- Refreshing

void AreaMenuMain::UpdateUI(bool isUpdateAll) {
  if (Clock::SinceStart() - lastUpdateUITime < BURST) return;
  lastUpdateUITime = Clock::SinceStart();
  isSeenAgain = false;
  cacheIsHoldBG = BGPopup::isHoldBG;
  UpdateIcons();
  PayFormerRun();
  if (!CheckNetwork() || !isUpdateAll) return;
  isPause = false;

  scrollLevelController->UpdateUI();
  airChestFlyItem->SetActive(false);
  islands->SetActive(false);
  CheckShowAdsBanner();
  StartCRShowPopup();
}

void AreaMenuMain::PayFormerRun() {
  if (IsShowing() && IsFirstSkipAnimReward) GameData::I->PayOwedCoins();
}

void AreaMenuMain::Update() {
  if (isSeenAgain) UpdateUI(false);
  UpdateAllButtonsVisible();
  if (isNewDay || isBack) GreetReturn();
  else if (lateGift) ShowLateGift();
  // On the way into his day a touch is enough to see what comes next.
  if (firstShowPopup && IsShowingPopups() && Input::PointerDown() && AreaMenuMain_AnimPanelHandler::IsHomeFree())
    FlyPopup::EndAll();
}

// Where the game is only played online, it ends without a network. False while that is so.
bool AreaMenuMain::CheckNetwork() {
  if (!GameRemoteConfig::I || !GameRemoteConfig::I->IsForceInternet() || DeviceInfo::Online()) return true;
  NoNetworkPopup::ShowEnd([] { Engine::Quit(); });
  return false;
}

void AreaMenuMain::CheckShowAdsBanner() {
  bool shows = GameAds::CanShowAdsBanner();
  if (shows == std::exchange(isShowAdsBanner, shows)) return;
  if (shows) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
}

void AreaMenuMain::OnButtonIslandsClick() { islands->SetActive(!islands->ActiveSelf()); }

// What a pass without a network could not show is seen now.
void AreaMenuMain::OnInternetStatusChanged(bool online) {
  UpdateIcons();
  bool willGreet = isNewDay || isBack;
  if (online && !willGreet && !IsShowingPopups() && MainMenu::IsHomeInFront()) ForceSkipAnimAndClaimReward();
}

void AreaMenuMain::OnRemoveAdsChanged() {
  UpdateIcons();
  CheckShowAdsBanner();
}

void AreaMenuMain::OnChestEnded() {
  for (eButtonMainType type : {eButtonMainType::StarChest, eButtonMainType::LevelChest}) OnUpdateButton(type);
}

// The progress is another one now.
void AreaMenuMain::OnSyncDataFromCloud(bool) {
  UpdateIcons();
  PayFormerRun();
  scrollLevelController->UpdateUI();
}

// ---- Into a level

static constexpr const char* COMING_SOON = "Popup/ComingSoonPopup";
bool AreaMenuMain::CanTellLocked() { return BaseMenu::Exists(UnlockPopup::identifier); }

void AreaMenuMain::OnLevelItemClick(int levelIndex, Action<> callback) {
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  GameData::I->SetLastLevelPlayed(levelIndex);
  if (levelIndex >= GameConfig::MaxLevel) {
    if (BaseMenu::Exists(COMING_SOON)) BaseMenu::Show(COMING_SOON);
    return;
  }
  if (!GameData::I->IsLevelUnlocked(levelIndex)) {
    if (CanTellLocked()) UnlockPopup::Show(levelIndex + 1);
    return;
  }
  GameData::I->SetCurrentLevel(levelIndex);
  BaseMenu::Show("Popup/PrePlayPopup", callback ? MenuParams{callback} : MenuParams::Empty());
}

void AreaMenuMain::OnMaxLevelPlayedItemClick(Action<> callback) {
  OnLevelItemClick(GameData::I->MaxLevelPlayed(), std::move(callback));
}

void AreaMenuMain::StartLevel(int level) {
  IsFirstSkipAnimReward = false;  // also for who has played on before the home had come to rest
  LevelStatus::Now().LevelIndex = level;
  GameManager::I->StartGame(false, 0.8f);
}
