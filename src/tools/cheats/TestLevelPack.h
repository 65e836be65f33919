// TestLevelPack.h: here testers choose the pack from which levels come: a folder of the program, or a download with the same
// name.
#pragma once
#include "engine/scene/Component.h"

class Dropdown;

struct LevelPackInfo {
  FIELDS(LevelPackInfo)
  std::string displayName;
  std::string path;  // The folder inside "Levels/". Without its spaces it is also the name of the download.
};

class TestLevelPack : public Component {
  FIELDS(TestLevelPack)
  Ref<Dropdown> levelPackDropdown;
  std::vector<LevelPackInfo> infos;
  void Awake() override;
  void setLevelPathFromInfo(int index);
};
