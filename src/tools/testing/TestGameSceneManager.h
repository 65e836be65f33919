// TestGameSceneManager.h: the menu of a level by itself, without the stack of menus: the scene IngameMenuTest.
#pragma once
#include "framework/core/Singleton.h"

class IngameMenu;

class TestGameSceneManager : public SingletonMono<TestGameSceneManager> {
  FIELDS(TestGameSceneManager)
  Ref<IngameMenu> ingameMenu;
  void Start() override;
};
