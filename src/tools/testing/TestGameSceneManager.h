// TestGameSceneManager.h: opens the menu of a level by itself, without the home and other menus. The scene IngameMenuTest uses
// it.
#pragma once
#include "framework/core/Singleton.h"

class IngameMenu;

class TestGameSceneManager : public SingletonMono<TestGameSceneManager> {
  FIELDS(TestGameSceneManager)
  Ref<IngameMenu> ingameMenu;
  void Start() override;
};
