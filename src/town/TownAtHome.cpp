#include "town/TownAtHome.h"

#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"
#include "town/DecorationTutorialPopup.h"
#include "town/TownCelebration.h"

// ---- A hand points at the button

static Ref<AreaMenuMain> taughtAt;  // the home at which it has done so. It does so once, until the game makes the home anew.

static int PriorityOfTutorial() {
  constexpr int NOT_NOW = 0;
  const bool isTaughtAlready = taughtAt.Get() == AreaMenuMain::I.Get();
  return DecorationData::I->NeedShowTutorial() && !isTaughtAlready ? HomeTurn::NOW : NOT_NOW;
}

static Routine CRPointAtButton() {
  taughtAt = AreaMenuMain::I;
  Home::TakeTouches();
  Home::SetShown(DecorationTutorialPopup::ShowTutorialBuild());
  co_return;
}

// ---- The player has finished the town, but left before it was celebrated

static Routine CRCelebrate() {
  TownCelebration::Prepare();
  if (!TownCelebration::CanBegin()) co_return;
  co_await Home::CRWaitUntilFree();
  Home::TakeTouches();
  DecorationManager::I->SetEditMode();
  TownCelebration::Show();
}

void TownAtHome::HandInSteps() {
  Home::SetStep(eHomeStep::DecorationCompleted, {.run = &CRCelebrate});
  Home::SetStep(eHomeStep::TutorialDecoration, {.run = &CRPointAtButton, .priority = &PriorityOfTutorial});
}
