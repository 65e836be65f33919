// CollectionGunInfoPopup.h: shows a gun that the player doesn't have yet, with a moving picture. The player can buy the
// gun, or watch a video to try it for some levels.
#pragma once
#include "framework/menus/BaseMenu.h"

class Button;
class Image;
class Label;
class RawImage;

class CollectionGunInfoPopup : public BaseUIMenu {
  FIELDS(CollectionGunInfoPopup)
  static constexpr const char* identifier = "Popup/CollectionGunInfoPopup";
  Ref<Label> gunNameText, progressText, priceText, rarityText, hintText;
  Ref<Image> progressImage, rarityImage;
  Ref<RawImage> gunPicture;
  Ref<Button> tryNowButton, useButton, buyButton;  // `useButton` is shown while the player tries a gun already.

  static void Show(int gunIndex) { BaseMenu::Show(identifier, {gunIndex}); }
  void Init(const MenuParams& initParams) override;
  void OnClickTryNowButton();
  void OnClickUseButton();
  void OnClickBuyButton();
  void OnClickGun();
  void HandleSafeChoice() override;
  void Pop() override;

 private:
  void CloseFor(int chosenGun);
  int gunIndex = -1;
};
