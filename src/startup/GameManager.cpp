// GameManager.cpp: the start of the game, and what happens when the player leaves it and comes back.
#include "startup/GameManager.h"

#include "collection/guns/GunRawImageController.h"
#include "config/GlobalConstants.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Layouts.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/core/HandIn.h"
#include "framework/core/SavedRecords.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/IconNotifyManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LanguageAndIconPopups.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/TestPlay.h"
#include "services/server/NoNetworkPopup.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"
#include "startup/AdsOfRun.h"
#include "startup/AllRecords.h"
#include "startup/AutoSave.h"
#include "startup/CatchUp.h"

FIELDS_OF(GameManager, Optional(mainMenuCamera), Optional(gunRawImageController), showPopup, hasShowNight, useDragonBallInPvp,
          lockCollection, lockAskInTeam, lockOfferStarterPackage, getRemoveAdsWhenBuyAnyPackage,
          resetLevelChestWhenGetRewardLevelChest, startAndEndLevelChestByServer, startAndEndStarChestByServer)

static const HandIn nightMode = [] {
  // The sound code may ask before a GameManager exists, so the instance is checked first.
  SoundController::offersNight = [] { return GameManager::I && GameManager::I->hasShowNight; };
};

std::string GameManager::liveOpsConfigPw() {
  const char* set = std::getenv("ROLLIX_LIVEOPS_PASSWORD");
  // A variable that isn't set comes back as a null pointer, from which no std::string may be
  // built.
  return set ? set : "";
}

// ---- Start-up

void GameManager::Awake() {
  mainCamera = Camera::Main();
  // A value stored for testers wins over the edition in the config, which is only the default.
  // Without a config the default is 0, so the edition is not the Chinese one.
  IsChina = Preferences::GetInt(EDITION_OF_TESTERS, FrameworkGlobalConfig::I && FrameworkGlobalConfig::I->isChina) == 1;
  if (FrameworkGlobalConfig::I) FrameworkGlobalConfig::I->iOSIcon.Apply();
  ChooseLanguagePopup::Apply();
}

// A newer version of the game has saved the records on this device. This version
// doesn't know them, and could only destroy them.
static void AskForUpdate() {
  // OnInitGame normally prepares the canvases and menus, but this path never reaches it, so the
  // popup needs them prepared here.
  CanvasManager::Init(GlobalConstants::UIDefaultPath);
  BaseMenu::isInit = true;
  BaseMenu::Show("Popup/OldGamePopup", {Action<>(&Engine::Quit)}, {.isPlaySound = false});
}

// The order matters: records are registered, then loaded, and only then used. With records of a
// newer game Start ends at once. AutoSave isn't started then and `inited` stays false, so leaving
// or quitting the game doesn't write over those records either.
void GameManager::Start() {
  if (SavedRecords::AreOfNewerGame()) return AskForUpdate();
  RegisterAllRecords();
  DynamicLiveOpsManager::I->Init(liveOpsConfigPw());
  DynamicLiveOpsManager::I->CheckRegisterLiveOpsList();
  ChosenProgress::PutInPlace();
  LevelUnlockData::I->Load();  // It isn't part of the save file, and GameData needs it while that is loaded.
  IconNotifyManager::I->Load();
  SaveGameManager::I->Load();
  // PutInPlace and Settle stand on either side of loading, so the first works before the records
  // are read and the second with the loaded ones.
  ChosenProgress::Settle();
  TimeOnline::BeginStopwatch(OnlineManager::I->IsCountryCertain() ? OnlineManager::I->GetCountryCode() : "");
  FirstTouch::I->Await();
  PaidHelp::I->GiveBack();  // This comes after ChosenProgress, which may have put another progress of the player in place.
  StartRoutine(CatchUp::CRBeginDay());
  StartRoutine(AutoSave::CRAutoSave(this));  // This comes early: the game is saved even if something below fails.

  DynamicEventManager::I->UpdateDynamicEventFromSave();
  DynamicLiveOpsManager::I->RefreshLocalData(false, false);
  RollixGlobalConfig::I->OnGameManagerFinishLoadData();
  if (gunRawImageController) gunRawImageController->SetActive(false);
  OnInitGame();
  StartRoutine(AdsOfRun::CRWaitForSettings());
}

void GameManager::OnInitGame() {
  CanvasManager::Init(GlobalConstants::UIDefaultPath);
  BaseMenu::isInit = true;
  const auto type = GameData::I->IsFirstPlay() ? LoadingMenu::eLoadingType::FirstLoad : LoadingMenu::eLoadingType::MainMenu;
  LoadingMenu::Show({.type = type, .onCompleted = Do(this, [this] { OnFinishedLoading(); })});
  // From here on, pausing, losing the focus and quitting save the game. Before this, the records
  // may not be loaded yet, and saving could replace them with empty ones.
  inited = true;
  ShowPopupController::I->Init();
  if (Object* console = InGameDebugConsole()) console->SetActive(false);
}

Object* GameManager::InGameDebugConsole() {
  constexpr const char* LAYOUT = "Prefabs/IngameDebugConsole";
  // The console is made on the first call and kept for later ones. If its layout doesn't exist,
  // the result is null, so callers must check it.
  if (!inGameDebugConsole && Layouts::Exists(LAYOUT))
    inGameDebugConsole = Instantiate(Layouts::Load(LAYOUT), CanvasManager::UICanvas()->object);
  return inGameDebugConsole;
}

void GameManager::OnFinishedLoading() {
  SubScriptionManager::I->ViewedSubScription();
  // This is remembered because SetFirstPlay clears the flag, while the choice between level and
  // main menu below still depends on it.
  const bool isNewPlayer = GameData::I->IsFirstPlay();
  // Trying out a level doesn't use up the first play, so the flag stays set for a real start.
  if (isNewPlayer && !TestPlay::On()) SetFirstPlay();
  // This comes after SetFirstPlay, which sets LevelIndex to 1 and would otherwise override the
  // wanted level. Zero or less means that no level is wanted.
  if (StartLevel > 0) RollixController::I->LevelIndex = StartLevel;
  const bool beginsInLevel = isNewPlayer || StartLevel > 0;
  if (beginsInLevel) {
    StartGame();
  } else {
    BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false});
    SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());
  }
  StartRoutine(AdsOfRun::CRShowBannerButton());
}

void GameManager::SetFirstPlay() {
  IsFirstOpenGame = true;
  GameData::I->SetIsFirstPlay(false);
  // StartGame takes 1 off, so a new player begins in level 0 of the stored count.
  RollixController::I->LevelIndex = 1;
  AreaMenuMain::IsFirstSkipAnimReward = false;
}

// ---- The player leaves the game, and comes back

void GameManager::OnApplicationPause(bool paused) {
  if (paused) {
    // The time is noted even before the game is ready, because the return computes the absence
    // from it in any case.
    leaveTime = Clock::SinceStart();
    if (!inited) return;
    DynamicLiveOpsManager::I->UpdateProfileData();
    AutoSave::OnLeft();
  } else {
    const double secondsAway = Clock::SinceStart() - leaveTime;
    // The catching up happens at once, before the player can tap anything. CRGreet waits for the
    // end of the frame before it decides about an ad.
    if (inited) CatchUp::AfterAbsence(secondsAway);
    StartRoutine(AdsOfRun::CRGreet(secondsAway));
  }
}

void GameManager::OnApplicationFocus(bool focused) {
  // Getting the focus back needs no work here. Only losing it saves the game.
  if (focused || !inited) return;
  // While the game is paused, OnApplicationPause has done this already.
  if (!Engine::Paused()) DynamicLiveOpsManager::I->UpdateProfileData();
  AutoSave::OnLeft();
}

void GameManager::OnApplicationQuit() {
  if (inited) AutoSave::OnLeft();
}

// ---- Questions

bool GameManager::CheckNetwork(const Action<>& onSuccess, const Action<>& onFail, const Action<>& onCallback) {
  // Online, onSuccess has already run when this returns true. Offline, onFail runs right after the
  // popup is asked for, without waiting for the player, and onCallback is handed to the popup.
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
  // Sorting the sides makes the answer the same upright and lying. Exactly 2:1 counts as tall:
  // 1080 x 2160 does, 1080 x 1920 doesn't, since 1920 is less than 2160.
  return longSide >= 2 * shortSide;
}

bool GameManager::IsIpad() {
  constexpr float LOWEST = 4 / 3.0f, HIGHEST = 1.775f;
  // An upright 3:4 screen gives 1.333 and counts, while 9:16 gives 1.778 and lies just above the
  // limit. Without a camera the value is 0, so the answer is no.
  const float heightToWidth = mainCamera ? 1 / mainCamera->Aspect() : 0;
  return heightToWidth >= LOWEST && heightToWidth < HIGHEST;
}
