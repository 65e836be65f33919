#include "collection/guns/CollectionGunTutorialPopup.h"

#include "collection/guns/CollectionGunController.h"
#include "engine/ui/Button.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/StaysAt.h"

FIELDS_OF(CollectionGunTutorialPopup, collectionChestView, btnClaim)
METHODS_OF(CollectionGunTutorialPopup, OnClaimButtonClicked)

// The popup has a shade of its own, which leaves the chest bright.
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

// The page below may be drawn in another size than this popup. The finger follows it.
void CollectionGunTutorialPopup::Update() {
  if (chest) collectionChestView->SetLocalScale(chest->object->Scale().x / object->Scale().x);
}

void CollectionGunTutorialPopup::OnClaimButtonClicked() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { OnGunTutFreeClaimed(); }});
}
