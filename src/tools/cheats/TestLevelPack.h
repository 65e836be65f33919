// TestLevelPack.h: testers choose from which pack normal levels come: a folder of the program, or a download of that name.
#pragma once
#include "engine/scene/Component.h"

class Dropdown;

struct LevelPackInfo {
  FIELDS(LevelPackInfo)
  std::string displayName;
  std::string path;  // below "Levels/"; without its spaces also the download's name
};

class TestLevelPack : public Component {
  FIELDS(TestLevelPack)
  Ref<Dropdown> levelPackDropdown;
  std::vector<LevelPackInfo> infos;
  void Awake() override;
  void setLevelPathFromInfo(int index);
};
