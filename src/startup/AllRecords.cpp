/*
 * Calls one manager after another, so that each hands in what it wants saved. GameManager::Start
 * runs this once the records are known not to come from a newer game, and before SaveGameManager
 * loads them. A manager that is missing here would not have handed in its records by then. Moving
 * a line changes which records are already loaded when a later one has its turn.
 */
#include "startup/AllRecords.h"

#include "cards/CollectionManager.h"
#include "config/remote/GameRemoteConfig.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/difficulty/DifficultyController.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "liveops/rules/AdsTrackingData.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "liveops/streak/StreakManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/TutorialData.h"
#include "player/times/BoosterTimeData.h"
#include "player/times/GunTrial.h"
#include "sales/GameIAP.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/store/EvaluateUserManager.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

void RegisterAllRecords() {
  GameDataProfile::I->RegisterSaveData();
  DecorationData::I->RegisterSaveData();
  // GameData needs LevelUnlockData while it is loaded. That one has no line here because it isn't
  // part of the save file: GameManager::Start loads it separately, before the save file.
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
  // This goes through a static function, so unlike its neighbours it needs no instance.
  GameManager::OnRegisterSaveData();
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
  // The events hand in a whole list here, under another method name. The line still takes its
  // place in the order like the others.
  DynamicEventManager::I->RegisterAllEventList();
  DynamicLiveOpsManager::I->RegisterSaveData();
  LiveOpsTrackingManager::I->RegisterSaveData();
}
