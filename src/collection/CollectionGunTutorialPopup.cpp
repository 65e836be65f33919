#include "collection/CollectionGunTutorialPopup.h"

#include "collection/CollectionGunController.h"
#include "engine/ui/Button.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(CollectionGunTutorialPopup, collectionChestView, btnClaim)
METHODS_OF(CollectionGunTutorialPopup, OnClaimButtonClicked)

// It darkens all but the chest itself.
void CollectionGunTutorialPopup::Show(const Ref<CollectionGunController>& chest) {
  BaseMenu::Show(identifier, {chest}, {.isShowBlackUI = false});
}

void CollectionGunTutorialPopup::Init(const MenuParams& initParams) {
  auto* controller = initParams.As<CollectionGunController>(0);
  if (!controller) return BaseMenu::Hide(identifier);
  collectionChestView->SetPosition(controller->FreeChestTutorialPosition());
  collectionChestView->SetLocalScale(controller->object->Scale().x / object->Scale().x);  // the page may be drawn larger
}

void CollectionGunTutorialPopup::OnClaimButtonClicked() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { OnGunTutFreeClaimed(); }});
}
