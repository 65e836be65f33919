// GameIAP.Showing.cpp: what the player sees of a purchase: the thanks, goods that arrived later, and the question for a
// rating.
#include "shop/sales/GameIAP.h"

#include "config/AddRewards.h"
#include "config/CoinsOnTheWay.h"
#include "engine/animation/Tween.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/Notices.h"
#include "player/GameData.h"
#include "shop/sales/PurchasedSuccessPopup.h"
#include "shop/store/SubScriptionManager.h"

static constexpr const char* SUCCESS_POPUP = PurchasedSuccessPopup::identifier;

Task<> GameIAP::ShowSuccess(Answer answer, Thanks thanks) {
  if (BaseMenu::IsShow("BlockUI")) BaseMenu::Hide("BlockUI");
  CoreGameSoundExt::PlaySound("ClaimCash");
  MenuParams params = {Action<>(), thanks.cardsWait};
  if (!BaseMenu::IsShow(SUCCESS_POPUP)) co_await BaseMenu::ShowAndWait(SUCCESS_POPUP, params);
  coinsOnTheWay = std::move(thanks.coins);
  answer(true, thanks.packName);
  coinsOnTheWay = nullptr;  // A seller that shows no goods has not taken the coins: the coin counter shows them now.
}

void GameIAP::NoteArrived(const std::vector<PrimitiveRewardInfo>& goods) {
  saveData.hasArrived = true;
  AddRewards(saveData.arrived, goods);
}

void GameIAP::ForgetArrived() {
  saveData.hasArrived = false;
  saveData.arrived.clear();
  SetDataChanged();
}

Routine GameIAP::CRShowArrivedAtHome() {
  if (!I->saveData.hasArrived) co_return;
  co_await Home::CRWaitUntilFree();
  if (!I->saveData.hasArrived) co_return;
  I->saveData.hasArrived = false;
  GivenRewards goods{.infos = std::exchange(I->saveData.arrived, {})};
  I->SetDataChanged();
  const bool isNothingToShow = goods.IsEmpty();  // For instance a pass, or the end of the ads.
  if (isNothingToShow) BaseMenu::Show(SUCCESS_POPUP);
  else BaseChestRewardPopup::ShowGiven(goods, {.textTitle = "PurchasedSuccess_Name", .textInfo = "PaymentArrived_Name"});
}

// The home runs CRShowArrivedAtHome among its greetings. If the payment arrives after these, this routine shows the goods.
Routine GameIAP::CRShowArrivedNow() {
  co_await NextFrame();  // The home may begin its greetings in this frame.
  co_await Until([] { return !I->saveData.hasArrived || (AreaMenuMain::I && !AreaMenuMain::I->IsShowingPopups()); });
  co_await CRShowArrivedAtHome();
}

void GameIAP::CheckShowRatePopup(bool isDontShowRate, bool isDelay, Action<> callback) {
  constexpr float DELAY = 0.5f;  // seconds
  Action<> goOn = Do(I.Get(), [=] {
    if (isDelay) Tweens::DelayedCall(DELAY, callback);
    else callback();
  });
  if (!isDontShowRate || !GameData::I->CanShowRatingAfterIAP()) return goOn();
  GameData::I->SetShowRatingAfterIAP();
  RateUsPopup::Show(goOn);
}

// Asks for a rating when the player has seen all that the purchase brought, unless the seller asks by itself.
Routine GameIAP::CRCheckShowRating(bool isSubscription) {
  if (!GameData::I->CanShowRatingAfterIAP()) co_return;
  if (isSubscription) co_await Until([] { return SubScriptionManager::I->IsClaimRewardDaily; });
  auto isRewardShown = [] {
    for (const char* popup : {"Popup/CoinFlyPopup", "Popup/ItemRewardFlyPopup", SUCCESS_POPUP})
      if (BaseMenu::IsShow(popup)) return true;
    return false;
  };
  co_await Until([=] { return !isRewardShown(); });
  if (std::exchange(isDontShowRate, false)) co_return;
  co_await Until([] { return !CanvasManager::IsPopupShown(); });
  GameData::I->SetShowRatingAfterIAP();
  RateUsPopup::Show();
}
