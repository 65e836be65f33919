#include "gameplay/session/RemoteLevelDownloadManager.h"

#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(RemoteLevelDownloadManager, NormalLevelPackName)

void RemoteLevelDownloadManager::GetLevelByRemoteConfig() {
  if (GameRemoteConfig::IsInstanceValid()) NormalLevelPackName = GameRemoteConfig::I->LevelPack();
}
