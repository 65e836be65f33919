// StartAtHome.h: starts the game for a player who has played before. The player is at home, and all greetings are over.
#pragma once
#include "engine/core/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Scenes.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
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
