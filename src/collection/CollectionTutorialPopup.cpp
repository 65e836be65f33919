// CollectionTutorialPopup.cpp: points at the collection's tab when something new has opened there.
#include "collection/CollectionTutorialPopup.h"

#include "cards/CollectionManager.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PointsAt.h"
#include "startup/GameManager.h"

// Runs the pointer at the tab as a step of the home screen. HandInStep registers the step with its
// priority and its routine. The routine opens the popup with the tab and the page to show, Init
// reads both, and a tap closes the popup and leads to that page. New cards come before new guns
// when both are waiting.
FIELDS_OF(CollectionTutorialPopup, pivot, text)
METHODS_OF(CollectionTutorialPopup, OnCollectionTabClicked)

static bool AreCardsNew() { return CollectionManager::I->IsUnlocked() && !CollectionManager::I->saveData.isCardTutorialCompleted; }

int CollectionTutorialPopup::PriorityAtHome() {
  const bool isAnythingNew = AreCardsNew() || CollectionManager::I->CanShowGunTutorial();
  // The priority is 0 when nothing is new, and also while the game manager locks the collection.
  return isAnythingNew && !GameManager::I->lockCollection ? HomeTurn::LESSON : 0;
}

Routine CollectionTutorialPopup::CRShowAtHome() {
  CollectionManager* manager = CollectionManager::I;
  // Read once before the wait, so that the pack and the page below follow from the same answer.
  const bool areCardsNew = AreCardsNew();
  co_await Home::CRWaitUntilFree();
  if (areCardsNew) manager->GiveFirstPack();
  // The order matters: Init reads the tab at position 0 and the page at position 1.
  MenuParams parameters = {MainMenu::I->bottomPanel->ButtonTabs.Get(eAreaMenu::Collection),
                           areCardsNew ? CollectionStatus::Albums : CollectionStatus::Turrets};
  ShowOptions options;
  options.isShowBlackUI = false;  // This popup has a shade of its own, which leaves the tab bright.
  Home::SetShown(BaseMenu::Show(identifier, parameters, options));
}

void CollectionTutorialPopup::HandInStep() {
  Home::SetStep(eHomeStep::TutorialCollection, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

void CollectionTutorialPopup::Init(const MenuParams& initParams) {
  // If the first parameter is no component, the pivot stays where it is.
  if (auto* target = initParams.As<Component>(0)) PointsAt::Set(pivot, target->object);
  currentCollectionStatus = initParams.Get(1, CollectionStatus::Albums);
  text->SetTerm(currentCollectionStatus == CollectionStatus::Turrets ? "CollectionTutorialGuns_Name"
                                                                     : "CollectionTutorialCards_Name");
}

void CollectionTutorialPopup::OnCollectionTabClicked() {
  // The popup is destroyed on closing, so the callback takes a copy of the status and is bound to
  // the main menu.
  CollectionStatus status = currentCollectionStatus;
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = Do(MainMenu::I.Get(), [status] {
    if (status == CollectionStatus::Turrets) CollectionManager::I->SetGunTutorialCompleted();
    // The page is prepared before the menu switches to the collection.
    AreaMenuCollection::PrepareTutorial(status);
    MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
  })});
}
