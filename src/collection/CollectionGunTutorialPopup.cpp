/*
 * Leads a tap to the free chest. Show hands the controller to Init, which keeps it and lays
 * collectionChestView over the place that it names; Update then matches the size. A tap closes the
 * popup, and OnGunTutFreeClaimed is raised through the onComplete of Hide.
 */
#include "collection/CollectionGunTutorialPopup.h"

#include "collection/CollectionGunController.h"
#include "engine/ui/Button.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/StaysAt.h"

FIELDS_OF(CollectionGunTutorialPopup, collectionChestView, btnClaim)
METHODS_OF(CollectionGunTutorialPopup, OnClaimButtonClicked)

// It darkens all but the chest itself.
void CollectionGunTutorialPopup::Show(const Ref<CollectionGunController>& chest) {
  BaseMenu::Show(identifier, {chest}, {.isShowBlackUI = false});
}

void CollectionGunTutorialPopup::Init(const MenuParams& initParams) {
  auto* controller = initParams.As<CollectionGunController>(0);
  if (!controller) return BaseMenu::Hide(identifier);
  chest = controller;
  StaysAt::Set(collectionChestView, controller->FreeChestTutorialPlace());
  Update();
}

// The page may be drawn larger.
void CollectionGunTutorialPopup::Update() {
  // Dividing by the popup's own scale cancels it: a page at 1.2 and a popup at 0.8 give 1.5.
  if (chest) collectionChestView->SetLocalScale(chest->object->Scale().x / object->Scale().x);
}

void CollectionGunTutorialPopup::OnClaimButtonClicked() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { OnGunTutFreeClaimed(); }});
}
