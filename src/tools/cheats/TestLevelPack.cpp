// TestLevelPack.cpp: lets testers choose the pack from which levels come.
#include "tools/cheats/TestLevelPack.h"

#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "level/config/RemoteLevelDownloadManager.h"
#include "level/session/RollixController.h"

// The dropdown gets its names in the order of infos, so the index that it reports picks the
// matching pack. A choice sets the shared level path, resets the controller's last load path, and
// tries the download if there is a manager.
FIELDS_OF(LevelPackInfo, displayName, path)
FIELDS_OF(TestLevelPack, levelPackDropdown, infos)

void TestLevelPack::Awake() {
  std::vector<std::string> names;
  for (const LevelPackInfo& info : infos) names.push_back(info.displayName);
  levelPackDropdown->SetOptions(names);
  levelPackDropdown->onChanged.Add(this, &TestLevelPack::setLevelPathFromInfo);
}

void TestLevelPack::setLevelPathFromInfo(int index) {
  if (index < 0 || index >= int(infos.size())) return;
  const std::string& path = infos[size_t(index)].path;
  RollixController::NormalLevelPath = "Levels/" + path;
  RollixController::I->ResetLastLoadPath();
  // The path "Pack 2" is asked for as "Pack2".
  if (RemoteLevelDownloadManager::I) RemoteLevelDownloadManager::I->TryDownloadConfig(Text::Replace(path, " ", ""));
}
