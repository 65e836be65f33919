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
#include "gameplay/balls/BaseBoss.h"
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

static constexpr double SAVE_INTERVAL = 10;  // seconds: no more than this is ever lost
static constexpr double AWAY_FOR_AD = 45;    // seconds after which an ad may greet the player

std::string GameManager::liveOpsConfigPw() {
  const char* set = std::getenv("ROLLIX_LIVEOPS_PASSWORD");
  return set ? set : "";
}

// ---- A game that has slept

// Events have ended, and others begin; prizes and mail have come.
static void FetchNews() {
  DynamicEventManager::I->RestartDynamicEvent();
  AuthenManager::I->UpdateOnlineData();
}
static void OnNewDay(int) { FetchNews(); }

// Which day it is, only the server knows; it answers while the game is loading.
static Routine CRBeginDay() {
  co_await Until(&FreeAgain::IsTimeSettled);
  GameData::I->CheckDay();
  GameData::OnDayPlayedChanged.Remove(&OnNewDay);
  GameData::OnDayPlayedChanged.Add(&OnNewDay);  // from the next one on
}

// Phones let a game sleep for days. Events, and whatever hangs on the day, are right before the player can tap anything.
static void WakeUp(double away) {
  constexpr double LONG = 3600;
  DynamicEventManager::I->CatchUp();
  int day = GameData::I->DayPlayed();
  GameData::I->CheckDay();
  if (day == GameData::I->DayPlayed() && away >= LONG) FetchNews();
}

// ---- Start-up

void GameManager::Awake() {
  mainCamera = Camera::Main();
  IsChina = Preferences::GetInt(EDITION_OF_TESTERS, FrameworkGlobalConfig::I && FrameworkGlobalConfig::I->isChina) == 1;
  if (FrameworkGlobalConfig::I) FrameworkGlobalConfig::I->iOSIcon.Apply();
  ChooseLanguagePopup::Apply();
}

// This game could only destroy what a newer one has saved.
static void AskForUpdate() {
  CanvasManager::Init(GlobalConstants::UIDefaultPath);
  BaseMenu::isInit = true;
  BaseMenu::Show("Popup/OldGamePopup", {Action<>(&Engine::Quit)}, {.isPlaySound = false});
}

void GameManager::Start() {
  if (SavedRecords::AreOfNewerGame()) return AskForUpdate();
  RegisterSaveData();
  ChosenProgress::PutInPlace();
  LevelUnlockData::I->Load();  // beside the save file
  IconNotifyManager::I->Load();
  SaveGameManager::I->Load();
  ChosenProgress::Settle();
  TimeOnline::BeginStopwatch(OnlineManager::I->IsCountryCertain() ? OnlineManager::I->GetCountryCode() : "");
  FirstTouch::I->Await();
  PaidHelp::I->GiveBack();  // in the progress that goes on, and by itself, as in his other one
  StartRoutine(CRBeginDay());
  StartRoutine(CRAutoSave());  // whatever becomes of the rest of the start

  DynamicEventManager::I->UpdateDynamicEventFromSave();
  DynamicLiveOpsManager::I->RefreshLocalData(false, false);
  RollixGlobalConfig::I->OnGameManagerFinishLoadData();
  if (gunRawImageController) gunRawImageController->SetActive(false);
  OnInitGame();
  StartRoutine(CRUpdateAds());
}

// Records are written, and get their data, in this order.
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
  auto type = GameData::I->IsFirstPlay() ? LoadingMenu::eLoadingType::FirstLoad : LoadingMenu::eLoadingType::MainMenu;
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
  bool first = GameData::I->IsFirstPlay();
  if (first && !TestPlay::On()) SetFirstPlay();
  if (StartLevel > 0) RollixController::I->LevelIndex = StartLevel;
  if (first || StartLevel > 0) {
    StartGame(false, 0.8f);
  } else {
    BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false});
    SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());  // a level has its own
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
  double start = Clock::SinceStart();
  while (!GameRemoteConfig::IsValueUpdated && Clock::SinceStart() - start < MaxWaitUpdateAdsThread) co_await Seconds(1);
  AdsManager::I->UpdateAdThread();
}

// ---- Saving

static bool CanWarn() {
  if (CanvasManager::IsPopupShown() || CanvasManager::IsSystemLoadingScreenShowing() || LevelReplay::Now()) return false;
  const RollixController* session = RollixController::IsInstanceValid() ? RollixController::I.Get() : nullptr;
  return session && session->isLevelLoaded() ? session->IsPlaying() : BaseMenu::IsShow(MainMenu::identifier);
}

Routine GameManager::CRAutoSave() {
  constexpr const char* NOT_SAVED = "Popup/NotSavedPopup";
  bool isTold = false;
  RoutineHandle telling;
  while (true) {
    co_await RealSeconds(SAVE_INTERVAL);  // also while the game is paused
    co_await Until([] { return !PuzzleState::IsScrolling; });
    GameData::I->CheckDay();
    LevelUnlockData::I->Save();
    SaveGameManager::I->NameForgotten();
    bool isSaved = co_await SaveGameManager::I->SaveAsync();
    // A full disk, or a folder that may not be written to. He is told until he has read it, or there is room again.
    if (!isSaved && !isTold) telling = StartRoutine(BaseMenu::CRAsk(NOT_SAVED, &CanWarn));
    if (isSaved && isTold) {
      telling.Stop();
      BaseMenu::Hide(NOT_SAVED);
    }
    isTold = !isSaved;
  }
}

// In the background the phone may end the game at any moment: then this waits for the disk. Behind another window, or below a
// sheet, the game goes on.
void GameManager::SaveInterrupted() {
  if (Engine::Quitting()) Device::Hide();  // who closes it has left, however long the disk takes
  if (BaseBoss::IsLastFalling()) RollixController::I->SetWin();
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
  if (!Engine::Paused()) DynamicLiveOpsManager::I->UpdateProfileData();  // else he had left before, and all is saved
  SaveInterrupted();
}

void GameManager::OnApplicationQuit() {
  if (inited) SaveInterrupted();
}

// An ad may greet a player who was away for long.
Routine GameManager::CRReturn() {
  co_await EndOfFrame();
  if (std::exchange(PauseAds, false)) {
    lastTime = Clock::SinceStart();
    co_return;
  }
  if (SubScriptionManager::I->GetViewSubScription() || SubScriptionManager::I->IsHaveSubScription()) co_return;
  if (Clock::SinceStart() - lastTime <= AWAY_FOR_AD) co_return;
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
  Int2 size = Device::FrameSize();
  return std::max(size.x, size.y) / std::min(size.x, size.y) > 1;
}

bool GameManager::IsIpad() {
  float shape = mainCamera ? 1 / mainCamera->Aspect() : 0;
  return shape >= 4 / 3.0f && shape < 1.775f;
}
