// StartAtHome.h: starts the game for a player who has played before. The player is at home, and all greetings are over.
#pragma once
#include "engine/core/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/data/Scenes.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/HomeGreeting.h"
#include "support/Bed.h"

inline void StartAtHome() {
  Bed::Start({.scene = Scenes::FIRST});
  Bed::WaitFor("IngameMenu", 15);
  Engine::SetPaused(true);
  Scene::CloseAll();
  Preferences::Reload();
  Engine::SetPaused(false);
  Scenes::Load(Scenes::FIRST);
  Bed::Until([] { return BaseMenu::IsShow("MainMenu") && !BaseMenu::IsShow("Loading") && !AreaMenuMain::I->greeting->IsRunning(); },
             20, "the home");
}
