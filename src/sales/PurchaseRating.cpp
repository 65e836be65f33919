// PurchaseRating.cpp: waits for the right moment to ask for a rating.
#include "sales/PurchaseRating.h"

#include "engine/tweens/Tween.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/popups/Notices.h"
#include "player/GameData.h"
#include "sales/GameIAP.h"
#include "sales/PurchasedSuccessPopup.h"
#include "services/store/SubScriptionManager.h"

void PurchaseRating::CheckShowRatePopup(bool isDontShowRate, bool isDelay, Action<> callback) {
  constexpr float DELAY = 0.5f;  // seconds
  Action<> goOn = Do(GameIAP::I.Get(), [=] {
    if (isDelay) Tweens::DelayedCall(DELAY, callback);
    else callback();
  });
  if (!isDontShowRate || !GameData::I->CanShowRatingAfterIAP()) return goOn();
  GameData::I->SetShowRatingAfterIAP();
  RateUsPopup::Show(goOn);
}

// Asks for a rating when the player has seen all that the purchase brought, unless the seller asks by itself.
Routine PurchaseRating::CRCheckShowRating(bool isSubscription) {
  if (!GameData::I->CanShowRatingAfterIAP()) co_return;
  if (isSubscription) co_await Until([] { return SubScriptionManager::I->IsClaimRewardDaily; });
  auto isRewardShown = [] {
    for (const char* popup : {"Popup/CoinFlyPopup", "Popup/ItemRewardFlyPopup", PurchasedSuccessPopup::identifier})
      if (BaseMenu::IsShow(popup)) return true;
    return false;
  };
  co_await Until([=] { return !isRewardShown(); });
  if (std::exchange(isDontShowRate, false)) co_return;
  co_await Until([] { return !CanvasManager::IsPopupShown(); });
  GameData::I->SetShowRatingAfterIAP();
  RateUsPopup::Show();
}
