// CollectionGunTutorialPopup.h: a finger points at the player's first free gun chest. A tap anywhere opens the chest.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Button;
class CollectionGunController;

class CollectionGunTutorialPopup : public BaseUIMenu {
  FIELDS(CollectionGunTutorialPopup)
  static constexpr const char* identifier = "Popup/CollectionGunTutorialPopup";
  static inline constinit Event<> OnGunTutFreeClaimed;  // The player has tapped. CollectionGunController opens the chest.
  Ref<Object> collectionChestView;  // Lies over the button of the free chest, and holds the pointing finger.
  Ref<Button> btnClaim;

  static void Show(const Ref<CollectionGunController>& chest);
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnClaimButtonClicked();
  void HandleSafeChoice() override { OnClaimButtonClicked(); }

 private:
  Ref<CollectionGunController> chest;
};
