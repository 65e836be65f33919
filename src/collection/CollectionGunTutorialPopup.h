// CollectionGunTutorialPopup.h: leads a new collector's finger to his first free chest of guns.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Button;
class CollectionGunController;

class CollectionGunTutorialPopup : public BaseUIMenu {
  FIELDS(CollectionGunTutorialPopup)
  static constexpr const char* identifier = "Popup/CollectionGunTutorialPopup";
  static inline constinit Event<> OnGunTutFreeClaimed;
  Ref<Object> collectionChestView;  // lies over the free chest's button, and holds all that points there
  Ref<Button> btnClaim;

  static void Show(const Ref<CollectionGunController>& chest);
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnClaimButtonClicked();
  void HandleSafeChoice() override { OnClaimButtonClicked(); }

 private:
  Ref<CollectionGunController> chest;
};
