/*
 * Fills a popup for one gun and turns a watched video or a payment into the choice of that gun.
 * Init takes the gun's number from the menu's parameters, and the buttons work with it later.
 * Videos and payments answer after a while, when the popup may be closed or show another gun, so
 * their callbacks keep the number they began with. Both end in CollectionGunController::ChooseGun,
 * which saves the choice and tells the list. The live picture belongs to GameManager and is
 * cleared in Pop.
 */
#include "collection/CollectionGunInfoPopup.h"

#include "collection/CollectionGunController.h"
#include "collection/CollectionGunSetView.h"
#include "collection/GunRawImageController.h"
#include "collection/records/GunConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/eDynamicEventType.h"
#include "menus/popups/TextFlyPopup.h"
#include "player/GameData.h"
#include "player/GunTrial.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionGunInfoPopup, gunNameText, progressText, priceText, rarityText, hintText, progressImage, rarityImage,
          gunPicture, tryNowButton, useButton, buyButton)
METHODS_OF(CollectionGunInfoPopup, OnClickTryNowButton, OnClickUseButton, OnClickBuyButton, OnClickGun)

void CollectionGunInfoPopup::Init(const MenuParams& initParams) {
  gunIndex = initParams.Get(0, -1);
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  // A missing parameter gives -1. If GunConfig has no gun for the number, the popup closes before
  // anything is filled in.
  if (!gun) return BaseMenu::Hide(identifier);
  gunNameText->SetText(gun->gunName);
  rarityText->SetTerm("GunRarity_" + NameOf(gun->gunRarity));
  rarityImage->SetColor(GunConfig::I->GetBackgroundColorByRarity(gun->gunRarity));
  CollectionGunSetView::ShowProgress(gunIndex, progressImage, progressText);
  priceText->SetText(GameIAP::GetDisplayPrice(gun->packageName));
  // This asks for any trial, not just one of this gun. While one is on, no second can begin: the
  // other button only shows a message.
  bool triesOther = GunTrial::I->IsOn();
  tryNowButton->SetActive(!triesOther);
  useButton->SetActive(triesOther);
  hintText->SetTerm(triesOther ? "GunTakeHomeHint_Name" : "TryGunHint_Name");
  // The picture is prepared for this gun before its texture is taken below.
  GameManager::I->UpdateGunRawImage(gunIndex);
  gunPicture->texture = GameManager::I->gunRawImageController->Picture();
}

void CollectionGunInfoPopup::Choose(bool isTry) {
  CollectionGunController::ChooseGun(gunIndex, isTry);
  BaseMenu::Hide(identifier);
}

void CollectionGunInfoPopup::OnClickTryNowButton() {
  auto answer = [this, gun = gunIndex](bool watched) {
    if (!watched) return;
    // The player has earned the gun even if the popup has gone or shows another one. In that case
    // the gun is chosen, but no popup is closed.
    if (gun == gunIndex && ActiveInTree()) Choose(true);
    else CollectionGunController::ChooseGun(gun, true);
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "Try Gun");
}

void CollectionGunInfoPopup::OnClickUseButton() { TextFlyPopup::Show({.term = "GunTriedAlready_Name"}); }

// The gun itself comes with the payment; this puts it into the player's hands.
void CollectionGunInfoPopup::OnClickBuyButton() {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  auto answer = [this, bought = gunIndex](bool success, const std::string&) {
    if (!success) return;
    CollectionGunController::ChooseGun(bought, false);
    // Hides the popup only if it still shows the bought gun.
    if (bought == gunIndex && ActiveInTree()) BaseMenu::Hide(identifier);
  };
  PackSale sale;
  sale.content = gun->gunName;
  sale.rewards = {PrimitiveRewardInfo::Gun(gunIndex)};
  sale.locationType = eTLocationType::collection;
  GameIAP::PurchaseItem(GameIAP::GetPack(gun->packageName), Action<bool, std::string>(Do(this, answer)), "AreaMenuCollection",
                        eDynamicEventType::None, eIAPLiveOpsType::EventOffer, sale);
}

void CollectionGunInfoPopup::OnClickGun() { GameManager::I->gunRawImageController->Cheer(); }
void CollectionGunInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionGunInfoPopup::Pop() {
  GameManager::I->ClearDataGunRawImage();
  BaseUIMenu::Pop();
}
