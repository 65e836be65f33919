// CollectionGunInfoPopup.h: a gun that the player does not have yet, alive: to be tried for a video, or bought.
#pragma once
#include "framework/ui/BaseMenu.h"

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
  Ref<Button> tryNowButton, useButton, buyButton;

  static void Show(int gunIndex) { BaseMenu::Show(identifier, {gunIndex}); }
  void Init(const MenuParams& initParams) override;
  void OnClickTryNowButton();
  void OnClickUseButton();
  void OnClickBuyButton();
  void OnClickGun();
  void HandleSafeChoice() override;
  void Pop() override;

 private:
  void Choose(bool isTry);
  int gunIndex = -1;
};
