#include "startup/AllRecords.h"

#include "collection/managers/CollectionManager.h"
#include "config/remote/GameRemoteConfig.h"
#include "gameplay/bestlevel/GiftBestLevelManager.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/RemoteLevelDownloadManager.h"
#include "gameplay/streak/StreakManager.h"
#include "liveops/AdsTrackingData.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/FirstTouch.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/OnlineManager.h"
#include "player/BoosterTimeData.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/GunTrial.h"
#include "player/PaidHelp.h"
#include "player/PuzzleData.h"
#include "player/TutorialData.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"
#include "startup/GameManager.h"
#include "town/DecorationData.h"

void RegisterAllRecords() {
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
  DynamicEventManager::I->RegisterAllEventList();
  DynamicLiveOpsManager::I->RegisterSaveData();
  LiveOpsTrackingManager::I->RegisterSaveData();
}
