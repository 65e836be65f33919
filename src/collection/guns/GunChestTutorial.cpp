/*
 * Leads the player through two waits. Begin starts a routine that points at the free chest once
 * the collection is in front; OnChestClaimed starts a clock, which GuideHomeInTime advances frame
 * by frame until the way home is due. End breaks off both. The clock is an optional, so having a
 * value is itself the sign that the second wait runs.
 */
#include "collection/guns/GunChestTutorial.h"

#include "collection/guns/CollectionGunController.h"
#include "collection/guns/CollectionGunTutorialPopup.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "menus/home/Home.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/Notices.h"
#include "menus/widgets/TabButtonItem.h"

// Whether the player sees the collection, and neither a popup covers it, nor a swipe moves it.
static bool IsCollectionInFront() {
  const bool isMoving = MainMenu::I->ScrollSnap->Gliding() || Input::PointerHeld();
  return MainMenu::I->CurrentArea() == eAreaMenu::Collection && !isMoving && !CanvasManager::IsPopupShown();
}

// The player may have gone somewhere else meanwhile. The tutorial then waits until they come back.
static Routine CRPointAtChest(Ref<CollectionGunController> guns) {
  constexpr float SLIDE_SECONDS = 0.45f;
  co_await Seconds(SLIDE_SECONDS);
  co_await Until([&guns] { return IsCollectionInFront() && guns->openFreePackButton->ActiveInTree(); });
  CollectionGunTutorialPopup::Show(guns);
}

void GunChestTutorial::Begin(CollectionGunController* guns) {
  // Stops the earlier routine, so that a second Begin can't leave two of them waiting.
  pointing.Stop();
  pointing = guns->StartRoutine(CRPointAtChest(guns));
}

void GunChestTutorial::OnChestClaimed() { guideToMainTime = 0; }

void GunChestTutorial::End() {
  pointing.Stop();
  guideToMainTime.reset();
}

bool GunChestTutorial::GuideHomeInTime() {
  constexpr float SECONDS_UNTIL_GUIDE = 10;
  // Time counts only while the collection is in front: 6 seconds, a popup, then 4 more make 10.
  // The clock isn't cleared here, so the caller must call End after true.
  if (!IsGuidingHome() || !IsCollectionInFront()) return false;
  *guideToMainTime += Clock::DeltaTime();
  if (*guideToMainTime < SECONDS_UNTIL_GUIDE) return false;
  Object* home = MainMenu::I->bottomPanel->GetButton(eAreaMenu::Main)->object;
  GuideToMainPopup::Show({.target = home, .onHome = [] { Home::PlayNextLevel(); }});
  return true;
}
