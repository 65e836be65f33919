// CollectionGunInfoPopup.cpp: shows a gun, and lets the player try or buy it.
#include "collection/guns/CollectionGunInfoPopup.h"

#include "collection/guns/CollectionGunController.h"
#include "collection/guns/CollectionGunSetView.h"
#include "collection/guns/GunRawImageController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/times/GunTrial.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionGunInfoPopup, gunNameText, progressText, rarityText, hintText, progressImage, rarityImage, gunPicture,
          tryNowButton, useButton, pack)
METHODS_OF(CollectionGunInfoPopup, OnClickTryNowButton, OnClickUseButton, OnClickGun)

void CollectionGunInfoPopup::Init(const MenuParams& initParams) {
  // Without a parameter the number is -1. If the table has no such gun, the popup closes before
  // anything is filled in.
  gunIndex = initParams.Get(0, -1);
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun) return BaseMenu::Hide(identifier);
  gunNameText->SetText(gun->gunName);
  rarityText->SetTerm("GunRarity_" + NameOf(gun->gunRarity));
  rarityImage->SetColor(GunConfig::I->GetBackgroundColorByRarity(gun->gunRarity));
  CollectionGunSetView::ShowProgress(gunIndex, progressImage, progressText);
  Sell(*gun);
  // This asks for a trial of any gun, not just of this one. While one is on, no second can be
  // started from here, and the hint changes to match.
  const bool isTryingAlready = GunTrial::I->IsOn();
  tryNowButton->SetActive(!isTryingAlready);
  useButton->SetActive(isTryingAlready);
  hintText->SetTerm(isTryingAlready ? "GunTakeHomeHint_Name" : "TryGunHint_Name");
  // The moving picture belongs to GameManager, not to the popup. It is switched to this gun before
  // its texture is taken, and Pop clears it.
  GameManager::I->UpdateGunRawImage(gunIndex);
  gunPicture->texture = GameManager::I->gunRawImageController->Picture();
}

// The player has got this gun, to keep it or to try it. The popup closes, unless it shows another gun by now.
void CollectionGunInfoPopup::CloseFor(int chosenGun) {
  if (chosenGun == gunIndex && ActiveInTree()) BaseMenu::Hide(identifier);
}

void CollectionGunInfoPopup::OnClickTryNowButton() {
  // The number is copied at the tap. The popup may show another gun when the video ends, and the
  // trial must still go to the gun it was watched for.
  auto answer = [this, gun = gunIndex](bool isWatched) {
    // A video that wasn't watched to its reward changes nothing, and the popup stays open.
    if (!isWatched) return;
    CollectionGunController::TryGun(gun);
    CloseFor(gun);
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "Try Gun");
}

// Only explains, and changes neither the trial nor the chosen gun.
void CollectionGunInfoPopup::OnClickUseButton() { TextFlyPopup::Show({.term = "GunTriedAlready_Name"}); }

// Fills the pack card with an offer whose only reward is this gun. The callback keeps the gun's
// number instead of reading `gunIndex`, which a later Init may have changed.
void CollectionGunInfoPopup::Sell(const GunInfor& gun) {
  PackOffer offer{.pack = GameIAP::GetPack(gun.packageName), .location = "AreaMenuCollection"};
  offer.sale.content = gun.gunName;
  offer.sale.rewards = {PrimitiveRewardInfo::Gun(gun.gunIndex)};
  offer.sale.locationType = eTLocationType::collection;
  // The player has got the gun when this is called, and now plays with it, too.
  pack->onPaid = Do(this, [this, boughtGun = gun.gunIndex] {
    // The gun is chosen only if GameData really counts it as unlocked. CloseFor runs in both
    // cases.
    if (GameData::I->IsUnlockGun(boughtGun)) CollectionGunController::ChooseGun(boughtGun);
    CloseFor(boughtGun);
  });
  pack->SetOffer(offer);
}

// Plays the state named in the controller's gunAnimationName, which is "Cheer" unless it is set
// otherwise.
void CollectionGunInfoPopup::OnClickGun() { GameManager::I->gunRawImageController->Cheer(); }
void CollectionGunInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void CollectionGunInfoPopup::Pop() {
  // Gives up the gun's picture as the popup goes, the counterpart of UpdateGunRawImage in Init.
  GameManager::I->ClearDataGunRawImage();
  BaseUIMenu::Pop();
}
