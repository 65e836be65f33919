// GameManager.cpp: the start of the game, saving, and what happens when the player leaves the game and comes back.
#include "startup/GameManager.h"

#include "collection/GunRawImageController.h"
#include "collection/managers/CollectionManager.h"
#include "config/GlobalConstants.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/data/Layouts.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/ui/Canvas.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/bestlevel/GiftBestLevelManager.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RemoteLevelDownloadManager.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "gameplay/streak/StreakManager.h"
#include "liveops/AdsTrackingData.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/IconNotifyManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/ChoicePopups.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/OnlineManager.h"
#include "online/transport/NoNetworkPopup.h"
#include "online/transport/TimeOnline.h"
#include "player/BoosterTimeData.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/GunTrial.h"
#include "player/LevelUnlockData.h"
#include "player/PaidHelp.h"
#include "player/PlayTime.h"
#include "player/PuzzleData.h"
#include "player/PuzzleState.h"
#include "player/TestPlay.h"
#include "player/TutorialData.h"
#include "services/analytics/ExportResourceManager.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"
#include "town/DecorationData.h"

FIELDS_OF(GameManager, Optional(mainMenuCamera), Optional(gunRawImageController), showPopup, hasShowNight, useDragonBallInPvp,
          lockCollection, lockAskInTeam, lockOfferStarterPackage, getRemoveAdsWhenBuyAnyPackage,
          resetLevelChestWhenGetRewardLevelChest, startAndEndLevelChestByServer, startAndEndStarChestByServer)

static const HandIn nightMode = [] {
  SoundController::offersNight = [] { return GameManager::I && GameManager::I->hasShowNight; };
};

static constexpr double SECONDS_BETWEEN_SAVES = 10;  // If the game crashes, no more than this is lost.
static constexpr double SECONDS_AWAY_FOR_AD = 45;    // An ad may greet a player who was away for longer.

std::string GameManager::liveOpsConfigPw() {
  const char* set = std::getenv("ROLLIX_LIVEOPS_PASSWORD");
  return set ? set : "";
}

// ---- A new day, and a game that was in the background

// Asks the server for what may have changed meanwhile: events that have ended or begun, prizes, and mail.
static void FetchNews() {
  DynamicEventManager::I->RestartDynamicEvent();
  AuthenManager::I->UpdateOnlineData();
}
static void OnNewDay(int) { FetchNews(); }

// Only the server knows which day it is. It answers while the game is loading.
static Routine CRBeginDay() {
  co_await Until(&FreeAgain::IsTimeSettled);
  GameData::I->CheckDay();
  // The start itself has asked the server for everything, so news are fetched from the next day on. The start can happen
  // several times in one run, but the listener must be there only once.
  GameData::OnDayPlayedChanged.Remove(&OnNewDay);
  GameData::OnDayPlayedChanged.Add(&OnNewDay);
}

// The player comes back to the game, which a phone may have kept in the background for days. This brings events and the day
// up to date before the player can tap anything.
static void WakeUp(double secondsAway) {
  constexpr double SECONDS_UNTIL_NEWS = 3600;
  DynamicEventManager::I->CatchUp();
  const int dayBefore = GameData::I->DayPlayed();
  GameData::I->CheckDay();
  const bool hasNewDayFetchedNews = GameData::I->DayPlayed() != dayBefore;
  if (!hasNewDayFetchedNews && secondsAway >= SECONDS_UNTIL_NEWS) FetchNews();
}

// ---- Start-up

void GameManager::Awake() {
  mainCamera = Camera::Main();
  IsChina = Preferences::GetInt(EDITION_OF_TESTERS, FrameworkGlobalConfig::I && FrameworkGlobalConfig::I->isChina) == 1;
  if (FrameworkGlobalConfig::I) FrameworkGlobalConfig::I->iOSIcon.Apply();
  ChooseLanguagePopup::Apply();
}

// A newer version of the game has saved the records on this device. This version
// doesn't know them, and could only destroy them.
static void AskForUpdate() {
  CanvasManager::Init(GlobalConstants::UIDefaultPath);
  BaseMenu::isInit = true;
  BaseMenu::Show("Popup/OldGamePopup", {Action<>(&Engine::Quit)}, {.isPlaySound = false});
}

void GameManager::Start() {
  if (SavedRecords::AreOfNewerGame()) return AskForUpdate();
  RegisterSaveData();
  ChosenProgress::PutInPlace();
  LevelUnlockData::I->Load();  // It isn't part of the save file, and GameData needs it while that is loaded.
  IconNotifyManager::I->Load();
  SaveGameManager::I->Load();
  ChosenProgress::Settle();
  TimeOnline::BeginStopwatch(OnlineManager::I->IsCountryCertain() ? OnlineManager::I->GetCountryCode() : "");
  FirstTouch::I->Await();
  PaidHelp::I->GiveBack();  // This comes after ChosenProgress, which may have put another progress of the player in place.
  StartRoutine(CRBeginDay());
  StartRoutine(CRAutoSave());  // This comes early: the game is saved even if something below fails.

  DynamicEventManager::I->UpdateDynamicEventFromSave();
  DynamicLiveOpsManager::I->RefreshLocalData(false, false);
  RollixGlobalConfig::I->OnGameManagerFinishLoadData();
  if (gunRawImageController) gunRawImageController->SetActive(false);
  OnInitGame();
  StartRoutine(CRUpdateAds());
}

// Records are saved and loaded in this order.
void GameManager::RegisterSaveData() {
  GameDataProfile::I->RegisterSaveData();
  DecorationData::I->RegisterSaveData();
  GameData::I->RegisterSaveData();
  SubScriptionManager::I->RegisterSaveData();
  AdsManager::I->RegisterSaveData();
  GameIAP::I->RegisterSaveData();
  GameRemoteConfig::I->RegisterSaveData();
  CollectionManager::I->RegisterSaveData();
  TutorialData::I->RegisterSaveData();
  PuzzleData::I->RegisterSaveData();
  BoosterTimeData::I->RegisterSaveData();
  PaidHelp::I->RegisterSaveData();
  GunTrial::I->RegisterSaveData();
  StreakManager::I->RegisterSaveData();
  GiftBestLevelManager::I->RegisterSaveData();
  OnRegisterSaveData();
  RemoteLevelDownloadManager::I->RegisterSaveData();
  DifficultyController::I->RegisterSaveData();
  ExportResourceManager::I->RegisterSaveData();
  AdsTrackingData::I->RegisterSaveData();
  EvaluateUserManager::I->RegisterSaveData();
  OnlineManager::I->RegisterSaveData();
  AuthenManager::I->RegisterSaveData();
  FirstTouch::I->RegisterSaveData();
  ClaimedGifts::I->RegisterSaveData();
  ChatManager::I->RegisterSaveData();
  DynamicEventManager::I->RegisterAllEventList();

  DynamicLiveOpsManager::I->Init(liveOpsConfigPw());
  DynamicLiveOpsManager::I->RegisterSaveData();
  DynamicLiveOpsManager::I->CheckRegisterLiveOpsList();
  LiveOpsTrackingManager::I->RegisterSaveData();
}

void GameManager::OnInitGame() {
  CanvasManager::Init(GlobalConstants::UIDefaultPath);
  BaseMenu::isInit = true;
  const auto type = GameData::I->IsFirstPlay() ? LoadingMenu::eLoadingType::FirstLoad : LoadingMenu::eLoadingType::MainMenu;
  LoadingMenu::Show({.type = type, .onCompleted = Do(this, [this] { OnFinishedLoading(); })});
  inited = true;
  ShowPopupController::I->Init();
  if (Object* console = InGameDebugConsole()) console->SetActive(false);
}

Object* GameManager::InGameDebugConsole() {
  constexpr const char* LAYOUT = "Prefabs/IngameDebugConsole";
  if (!inGameDebugConsole && Layouts::Exists(LAYOUT))
    inGameDebugConsole = Instantiate(Layouts::Load(LAYOUT), CanvasManager::UICanvas()->object);
  return inGameDebugConsole;
}

void GameManager::OnFinishedLoading() {
  SubScriptionManager::I->ViewedSubScription();
  const bool isNewPlayer = GameData::I->IsFirstPlay();
  if (isNewPlayer && !TestPlay::On()) SetFirstPlay();
  if (StartLevel > 0) RollixController::I->LevelIndex = StartLevel;
  const bool beginsInLevel = isNewPlayer || StartLevel > 0;
  if (beginsInLevel) {
    StartGame(false, 0.8f);
  } else {
    BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false});
    SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());
  }
  StartRoutine(CRShowBannerButton());
}

void GameManager::SetFirstPlay() {
  GameData::I->SetFirstOpenTime(DateTime::Now());
  IsFirstOpenGame = true;
  GameData::I->SetIsFirstPlay(false);
  RollixController::I->LevelIndex = 1;
  AreaMenuMain::IsFirstSkipAnimReward = false;
}

Routine GameManager::CRShowBannerButton() {
  co_await Until([] { return DeviceInfo::Online(); });
  co_await Until([] { return !BaseMenu::IsShow(LoadingMenu::identifier); });
  if (Layouts::Exists("UI/BannerButtonMenu") && GameAds::CanShowAdsBanner(false, false))
    BaseMenu::Show("BannerButtonMenu", {}, {.isPlaySound = false});
}

Routine GameManager::CRUpdateAds() {
  const double end = Clock::SinceStart() + MaxWaitUpdateAdsThread;
  while (!GameRemoteConfig::IsValueUpdated && Clock::SinceStart() < end) co_await Seconds(1);
  AdsManager::I->UpdateAdThread();
}

// ---- Saving

// May a popup come now? Not over another popup or a loading screen, nor while a level isn't being played.
static bool CanWarn() {
  if (CanvasManager::IsPopupShown() || CanvasManager::IsSystemLoadingScreenShowing() || LevelReplay::Now()) return false;
  const RollixController* session = RollixController::IsInstanceValid() ? RollixController::I.Get() : nullptr;
  return session && session->isLevelLoaded() ? session->IsPlaying() : BaseMenu::IsShow(MainMenu::identifier);
}

Routine GameManager::CRAutoSave() {
  constexpr const char* NOT_SAVED = "Popup/NotSavedPopup";
  bool isPlayerWarned = false;
  RoutineHandle warning;
  while (true) {
    co_await RealSeconds(SECONDS_BETWEEN_SAVES);  // These also pass while the game is paused.
    co_await Until([] { return !PuzzleState::IsScrolling; });
    GameData::I->CheckDay();
    LevelUnlockData::I->Save();
    SaveGameManager::I->NameForgotten();
    const bool isSaved = co_await SaveGameManager::I->SaveAsync();
    // If the disk is full, or the folder can't be written to, a popup tells the player.
    // It goes away as soon as saving works again.
    if (!isSaved && !isPlayerWarned) warning = StartRoutine(BaseMenu::CRAsk(NOT_SAVED, &CanWarn));
    if (isSaved && isPlayerWarned) {
      warning.Stop();
      BaseMenu::Hide(NOT_SAVED);
    }
    isPlayerWarned = !isSaved;
  }
}

// Saves everything, since the player has left the game, perhaps for good. A phone may end a game in the background at any
// moment, so SaveAsync then returns only when the files are written. Behind another window the game goes on meanwhile.
void GameManager::SaveInterrupted() {
  if (Engine::Quitting()) Device::Hide();  // The window disappears at once, although the disk may take a moment.
  if (BossFight::IsLastFalling()) RollixController::I->SetWin();  // The last boss is beaten, so the level counts as won.
  PlayTime::Count();
  LevelUnlockData::I->Save();
  SaveGameManager::I->SaveAsync();
}

void GameManager::OnApplicationPause(bool paused) {
  if (paused) {
    lastTime = Clock::SinceStart();
    if (!inited) return;
    DynamicLiveOpsManager::I->UpdateProfileData();
    SaveInterrupted();
  } else {
    if (inited) WakeUp(Clock::SinceStart() - lastTime);
    StartRoutine(CRReturn());
  }
}

void GameManager::OnApplicationFocus(bool focused) {
  if (focused || !inited) return;
  // While the game is paused, OnApplicationPause has done this already.
  if (!Engine::Paused()) DynamicLiveOpsManager::I->UpdateProfileData();
  SaveInterrupted();
}

void GameManager::OnApplicationQuit() {
  if (inited) SaveInterrupted();
}

// An ad may greet a player who was away for long.
Routine GameManager::CRReturn() {
  co_await EndOfFrame();
  const bool hasGameSentPlayerAway = PauseAds;
  PauseAds = false;
  if (hasGameSentPlayerAway) {
    lastTime = Clock::SinceStart();
    co_return;
  }
  if (SubScriptionManager::I->GetViewSubScription() || SubScriptionManager::I->IsHaveSubScription()) co_return;
  if (Clock::SinceStart() - lastTime <= SECONDS_AWAY_FOR_AD) co_return;
  if (AdsManager::I->IsFullscreenAdShowing() || AdsManager::I->IsAdsRemoved()) co_return;
  Action<bool> shown = Do(this, [this](bool) { lastTime = Clock::SinceStart(); });
  if (!GameRemoteConfig::I->IsShowAdsInterrupt()) shown(false);
  else if (GameRemoteConfig::interruptAdsType == InterruptAdsType::Interstitial) GameAds::ShowInterAds(shown, "interrupt");
}

// ---- Questions

bool GameManager::CheckNetwork(const Action<>& onSuccess, const Action<>& onFail, const Action<>& onCallback) {
  if (DeviceInfo::Online()) {
    onSuccess();
    return true;
  }
  NoNetworkPopup::Show(onCallback);
  onFail();
  return false;
}

bool GameManager::IsTallPhone() {
  const Int2 size = Device::FrameSize();
  const int longSide = std::max(size.x, size.y), shortSide = std::min(size.x, size.y);
  return longSide >= 2 * shortSide;
}

bool GameManager::IsIpad() {
  constexpr float LOWEST = 4 / 3.0f, HIGHEST = 1.775f;
  const float heightToWidth = mainCamera ? 1 / mainCamera->Aspect() : 0;
  return heightToWidth >= LOWEST && heightToWidth < HIGHEST;
}
