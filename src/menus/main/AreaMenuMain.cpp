// AreaMenuMain.cpp: shows, hides and refreshes the home, and leads from it into a level.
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

// Connects the home to the game's events and decides when it is refreshed and when the player is
// greeted. Showing the area, a new day or a long absence only sets a flag; Update reads these
// flags in each frame and calls UpdateUI or GreetReturn. UpdateUI(false) stops after icons, owed
// coins and the network check, while UpdateUI(true) also refreshes the map and the banner and ends
// by starting a pass. A tap on a level opens the popup before play, and StartLevel hands over to
// GameManager.
FIELDS_OF(AreaMenuMain, Holder, AnimPanelHandler, IconAnimController, LeftPanel, RightPanel, middlePlace, maxVisibleIconAmount,
          scrollLevelController, ButtonQuickPlay, ButtonBuild, airChestFlyItem, islands)
METHODS_OF(AreaMenuMain, OnButtonIslandsClick)

void AreaMenuMain::Awake() {
  I = this;
  SetOwnSteps();
  MakeButtons();
  // OnNewDay only notes the day and the time. The greeting itself starts later, from Update
  // through GreetReturn.
  GameData::OnDayPlayedChanged.Add(this, &AreaMenuMain::OnNewDay);
  GameManager::OnStartPlayLevel.Add(this, &AreaMenuMain::OnStartPlayLevel);
}

// ---- Showing

// Much may have changed while the home was out of sight, so Update refreshes it. The greeting doesn't begin anew.
void AreaMenuMain::OnShowUI() {
  // Asked before the base class shows the area, so that a call for a home already in sight asks
  // for no refresh.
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

// Drops only the shared flag. cacheIsHoldBG stays, so OnShowUI can hold the background again.
void AreaMenuMain::ForceHideCanvas() {
  BGPopup::isHoldBG = false;
  AreaMenuBase::ForceHideCanvas();
}

Task<> AreaMenuMain::Preload() {
  co_await AreaMenuBase::Preload();
  Holder->SetActive(true);
  // CheckShowAdsBanner compares with this value and calls the ads manager only when the answer has
  // changed.
  isShowAdsBanner = GameAds::CanShowAdsBanner();
}

void AreaMenuMain::LockArea() {
  AreaMenuBase::LockArea();
  // While this is set, InWaitShowNextPopup and CRWaitToFly keep a running pass waiting.
  isPause = true;
}
void AreaMenuMain::UnlockArea() {
  AreaMenuBase::UnlockArea();
  // If another area is in front, the pause stays until a later unlock or a full refresh.
  if (MainMenu::IsHomeInFront()) isPause = false;
}

static void GrowThenPulse(Object* button) {
  constexpr float GROWING_SECONDS = 0.35f, PULSE_SECONDS = 0.9f;
  button->SetLocalScale(0.7f);
  Tweens::Scale(button, 1, GROWING_SECONDS).SetEase(eEase::OutBack);
  // The delay equals the growing time, so the two tweens don't pull at the scale together. The
  // pulse has no end of its own; OnDisable kills it.
  Tweens::Scale(button, 1.05f, PULSE_SECONDS).SetEase(eEase::InOutSine).SetDelay(GROWING_SECONDS).SetLoops(-1, eLoopType::Yoyo);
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
  GrowThenPulse(ButtonQuickPlay->object);
}

void AreaMenuMain::OnDisable() {
  Tweens::Kill(ButtonQuickPlay->object);
  // Gives back touches and releases the background, in case the home is disabled in the middle of
  // a pass.
  ResetOnShowPopupValue();
}

// ---- Refreshing

void AreaMenuMain::UpdateUI(bool isUpdateAll) {
  constexpr double SECONDS_OF_ONE_REFRESH = 0.01;  // Several calls within this time count as one.
  // A dropped call leaves all flags as they are, so its reason stays due. If Update refreshes at
  // 20.000 s and GreetReturn asks for a full refresh at 20.004 s, that one is dropped, but
  // isNewDay is still set and a later frame asks again.
  if (Clock::SinceStart() - lastUpdateUITime < SECONDS_OF_ONE_REFRESH) return;
  lastUpdateUITime = Clock::SinceStart();
  isSeenAgain = false;
  cacheIsHoldBG = BGPopup::isHoldBG;
  UpdateIcons();
  PayFormerRun();
  // CheckNetwork stands first, so a partial refresh also tells the player about a missing network.
  if (!CheckNetwork() || !isUpdateAll) return;
  // Otherwise the pass started below would wait for an unlock.
  isPause = false;

  scrollLevelController->UpdateUI();
  // CRAirChest leaves out a balloon that is already active, so hiding it lets the new pass show it
  // again.
  airChestFlyItem->SetActive(false);
  islands->SetActive(false);
  CheckShowAdsBanner();
  StartCRShowPopup();
}

// Coins that were won before this run are added without a show.
void AreaMenuMain::PayFormerRun() {
  // The flag falls when a pass has run to its end or a level begins. From then on coins stay owed
  // until a flight or a skip pays them.
  if (IsShowing() && IsFirstSkipAnimReward) GameData::I->PayOwedCoins();
}

void AreaMenuMain::Update() {
  if (isSeenAgain) UpdateUI(false);
  UpdateAllButtonsVisible();
  // A return goes first, even while GreetReturn is still waiting; the late gift stays in lateGift
  // until then.
  if (isNewDay || isBack) GreetReturn();
  else if (lateGift) ShowLateGift();
  // In the first greeting of a day a touch ends what flies, so the player sees the next step at once.
  const bool isFirstGreeting = firstShowPopup && IsShowingPopups();
  if (isFirstGreeting && Input::PointerDown() && AreaMenuMain_AnimPanelHandler::IsHomeFree()) FlyPopup::EndAll();
}

bool AreaMenuMain::CheckNetwork() {
  // A config that doesn't exist yet counts as no demand for the internet, so it doesn't block the
  // home.
  if (!GameRemoteConfig::I || !GameRemoteConfig::I->IsForceInternet() || DeviceInfo::Online()) return true;
  NoNetworkPopup::ShowEnd([] { Engine::Quit(); });
  return false;
}

void AreaMenuMain::CheckShowAdsBanner() {
  const bool canShow = GameAds::CanShowAdsBanner();
  if (canShow == isShowAdsBanner) return;
  isShowAdsBanner = canShow;
  if (canShow) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
}

void AreaMenuMain::OnButtonIslandsClick() { islands->SetActive(!islands->ActiveSelf()); }

// A pass without a network has left out some steps. When the network is back, the player gets at once what they would have
// given.
void AreaMenuMain::OnInternetStatusChanged(bool online) {
  UpdateIcons();
  // A greeting that is due or running is left to deal with its own steps.
  const bool willGreet = isNewDay || isBack;
  if (online && !willGreet && !IsShowingPopups() && MainMenu::IsHomeInFront()) ForceSkipAnimAndClaimReward();
}

void AreaMenuMain::OnRemoveAdsChanged() {
  UpdateIcons();
  CheckShowAdsBanner();
}

void AreaMenuMain::OnChestEnded() {
  for (eButtonMainType type : {eButtonMainType::StarChest, eButtonMainType::LevelChest}) OnUpdateButton(type);
}

// The player's progress was replaced by the one that the server had stored.
void AreaMenuMain::OnSyncDataFromCloud(bool) {
  UpdateIcons();
  PayFormerRun();
  scrollLevelController->UpdateUI();
}

// ---- Into a level

static constexpr const char* COMING_SOON = "Popup/ComingSoonPopup";
bool AreaMenuMain::CanTellLocked() { return BaseMenu::Exists(UnlockPopup::identifier); }

void AreaMenuMain::OnLevelItemClick(int levelIndex, Action<> onCardLeft) {
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  GameData::I->SetLastLevelPlayed(levelIndex);
  // Indexes count from 0: with a MaxLevel of 500, index 499 is the last level and 500 is already
  // behind it. The mode and the last level played are set even if the tap ends here.
  const bool isBehindLastLevel = levelIndex >= GameConfig::MaxLevel;
  if (isBehindLastLevel) {
    if (BaseMenu::Exists(COMING_SOON)) BaseMenu::Show(COMING_SOON);
    return;
  }
  if (!GameData::I->IsLevelUnlocked(levelIndex)) {
    // The popup takes the number that counts from 1, so index 11 is told as level 12.
    if (CanTellLocked()) UnlockPopup::Show(levelIndex + 1);
    return;
  }
  GameData::I->SetCurrentLevel(levelIndex);
  BaseMenu::Show("Popup/PrePlayPopup", onCardLeft ? MenuParams{onCardLeft} : MenuParams::Empty());
}

void AreaMenuMain::OnMaxLevelPlayedItemClick(Action<> onCardLeft) {
  OnLevelItemClick(GameData::I->MaxLevelPlayed(), std::move(onCardLeft));
}

void AreaMenuMain::StartLevel(int levelNumber) {
  IsFirstSkipAnimReward = false;  // The player may begin the level before the first greeting has ended.
  // Set before StartGame, whose arguments don't say which level begins.
  LevelStatus::Now().LevelIndex = levelNumber;
  GameManager::I->StartGame(false, 0.8f);
}
