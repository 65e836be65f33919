/*
 * Asks DLCManager whether a town's atlas is ready, or to download it; an empty atlasName counts as
 * ready and starts no download.
 */
#include "town/TownPictures.h"

#include "downloads/DLCManager.h"
#include "town/DecorationData.h"

bool TownPictures::AreHere(const DecorationConfigItem& town) {
  return town.atlasName.empty() || DLCManager::I->CheckAtlasReady(town.atlasName);
}

void TownPictures::Fetch(const DecorationConfigItem& town, Action<> onLoaded, Action<> onFailed) {
  if (!town.atlasName.empty()) DLCManager::I->CheckAndDownloadAtlas(town.atlasName, std::move(onLoaded), std::move(onFailed));
}
