#include "collection/CollectionTutorialPopup.h"

#include "collection/managers/CollectionManager.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PointsAt.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionTutorialPopup, pivot, text)
METHODS_OF(CollectionTutorialPopup, OnCollectionTabClicked)

static bool HasCards() { return CollectionManager::I->IsUnlocked() && !CollectionManager::I->saveData.isCardTutorialCompleted; }

int CollectionTutorialPopup::PriorityAtHome() {
  return !GameManager::I->lockCollection && (HasCards() || CollectionManager::I->CanShowGunTutorial()) ? HomeTurn::NOW : 0;
}

Routine CollectionTutorialPopup::CRShowAtHome() {
  CollectionManager* manager = CollectionManager::I;
  bool hasCards = HasCards();
  co_await Home::CRWaitUntilFree();
  if (hasCards) manager->GiveFirstPack();
  MenuParams parameters = {MainMenu::I->bottomPanel->ButtonTabs.Get(eAreaMenu::Collection),
                           hasCards ? CollectionStatus::Albums : CollectionStatus::Turrets};
  ShowOptions options;
  options.isShowBlackUI = false;  // it darkens all but the tab itself
  Home::SetShown(BaseMenu::Show(identifier, parameters, options));
}

void CollectionTutorialPopup::HandInStep() {
  Home::SetStep(eHomeStep::TutorialCollection, {.run = &CRShowAtHome, .priority = &PriorityAtHome});
}

void CollectionTutorialPopup::Init(const MenuParams& initParams) {
  if (auto* target = initParams.As<Component>(0)) PointsAt::Set(pivot, target->object);
  currentCollectionStatus = initParams.Get(1, CollectionStatus::Albums);
  text->SetTerm(currentCollectionStatus == CollectionStatus::Turrets ? "CollectionTutorialGuns_Name"
                                                                     : "CollectionTutorialCards_Name");
}

void CollectionTutorialPopup::OnCollectionTabClicked() {
  CollectionStatus status = currentCollectionStatus;
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = Do(MainMenu::I.Get(), [status] {
    if (status == CollectionStatus::Turrets) {
      CollectionManager::I->SetGunTutorialCompleted();
      AreaMenuCollection::I->PrepareGunTutorial();
    } else {
      AreaMenuCollection::IsShowTutorial = true;
      AreaMenuCollection::TutorialStatus = status;
      AreaMenuCollection::SetForceChangeStatus(status);
    }
    MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
  })});
}
