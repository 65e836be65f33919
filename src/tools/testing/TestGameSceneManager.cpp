// TestGameSceneManager.cpp: opens the menu of a level in a scene of its own.
#include "tools/testing/TestGameSceneManager.h"

#include "engine/layouts/Layouts.h"
#include "levelscreens/hud/IngameMenu.h"

FIELDS_OF(TestGameSceneManager)

void TestGameSceneManager::Start() {
  ingameMenu = Instantiate(Layouts::Load("UI/IngameMenu"), object)->Get<IngameMenu>();
  ingameMenu->Init({});
}
