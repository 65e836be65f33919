// CollectionGunInfoPopup.h: shows a gun that the player doesn't have yet, with a moving picture. The player can buy the
// gun, or watch a video to try it for some levels.
#pragma once
#include "framework/menus/BaseMenu.h"

struct GunInfor;
class Button;
class Image;
class Label;
class PackCard;
class RawImage;

class CollectionGunInfoPopup : public BaseUIMenu {
  FIELDS(CollectionGunInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionGunInfoPopup";
  Ref<Label> gunNameText, progressText, rarityText, hintText;
  Ref<Image> progressImage, rarityImage;
  Ref<RawImage> gunPicture;
  Ref<Button> tryNowButton, useButton;  // `useButton` is shown while the player tries a gun already.
  Ref<PackCard> pack;                   // Sells the gun.

  static void Show(int gunIndex) { BaseMenu::Show(identifier, {gunIndex}); }
  void Init(const MenuParams& initParams) override;
  void OnClickTryNowButton();
  void OnClickUseButton();
  void OnClickGun();
  void HandleSafeChoice() override;
  void Pop() override;

 private:
  void Sell(const GunInfor& gun);
  void CloseFor(int chosenGun);
  int gunIndex = -1;
};
