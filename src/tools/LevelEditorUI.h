// LevelEditorUI.h: the level editor. While a level is played from it, the game reads levels from the editor's folder.
#pragma once
#include "framework/core/Singleton.h"

class LevelEditorUI : public SingletonMono<LevelEditorUI> {
  FIELDS(LevelEditorUI)
  static bool EditorPlay();
  static int PlayLevelIndex();
  static std::string LevelFolder();
};
