// FirstTryStep.cpp: waits until the map is free for the stamp, and sends it on its way.
#include "levelscreens/result/FirstTryStep.h"

#include "engine/core/Clock.h"
#include "engine/lists/ScrollView.h"
#include "framework/menus/BaseMenu.h"
#include "levelscreens/result/FirstTryPopup.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/LevelItem.h"
#include "menus/map/WayToNextLevel.h"
#include "menus/rewards/FlyPopup.h"

// The level that still has to get its stamp; null if there is none. After this call it counts as stamped.
static LevelItem* TakeLevelToStamp() {
  const int levelIndex = LevelItem::levelToStamp;
  LevelItem::levelToStamp = -1;
  return AreaMenuMain::I->scrollLevelController->GetLevelItem(levelIndex);
}

static Routine CRShowFirstTry() {
  if (LevelItem::levelToStamp < 0) co_return;
  // First the map shows the way to the next level. After each wait the player may have turned to another page.
  co_await Home::CRWaitToFly();
  co_await Until([] {
    const WayToNextLevel* way = AreaMenuMain::I->scrollLevelController->way;
    return !way->IsDue() && !way->IsRunning();
  });
  co_await Home::CRWaitToFly();

  // Then coins and stars fly. They set out now.
  constexpr double SECONDS_UNTIL_COINS_FLY = 0.1, LONGEST_FLIGHT = 2;
  co_await Seconds(SECONDS_UNTIL_COINS_FLY);
  const double latest = Clock::Time() + LONGEST_FLIGHT;
  co_await Until([latest] { return !FlyPopup::IsAnyShown() || Clock::Time() >= latest; });
  co_await Home::CRWaitToFly();

  LevelItem* item = TakeLevelToStamp();
  if (!item) co_return;
  BaseMenu::Show(FirstTryPopup::identifier, {item}, {.isShowBlackUI = false, .isPlaySound = false});
  co_await Seconds(FirstTryPopup::SECONDS_OF_STAMP);
}

// The player goes on to the next level. The stamp may not have set out yet.
static void SkipFirstTry() {
  FirstTryPopup::HideAndForceStopAnimFly();
  LevelItem* item = TakeLevelToStamp();
  if (item) item->UpdateFirstTryUI(true);
}

void FirstTryStep::HandIn() {
  Home::SetStep(eHomeStep::FirstTry, {.run = &CRShowFirstTry, .skip = &SkipFirstTry, .kind = eHomeKind::Flight});
}
