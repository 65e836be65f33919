#include "collection/CollectionGunTutorialPopup.h"

#include "collection/CollectionGunController.h"
#include "engine/ui/Button.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(CollectionGunTutorialPopup, collectionChestView, btnClaim)
METHODS_OF(CollectionGunTutorialPopup, OnClaimButtonClicked)

void CollectionGunTutorialPopup::Init(const MenuParams& initParams) {
  auto* controller = initParams.As<CollectionGunController>(0);
  if (controller) collectionChestView->SetPosition(controller->FreeChestTutorialPosition());
  else BaseMenu::Hide(identifier);
}

void CollectionGunTutorialPopup::OnClaimButtonClicked() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { OnGunTutFreeClaimed(); }});
}
