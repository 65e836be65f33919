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

Task<> GameIAP::ShowSuccess(Answer answer, std::string packName, std::shared_ptr<CoinsOnTheWay> coins, bool cardsWait) {
  if (BaseMenu::IsShow("BlockUI")) BaseMenu::Hide("BlockUI");
  CoreGameSoundExt::PlaySound("ClaimCash");
  MenuParams thanks = {Action<>(), cardsWait};
  if (!BaseMenu::IsShow(SUCCESS_POPUP)) co_await BaseMenu::ShowAndWait(SUCCESS_POPUP, thanks);
  coinsOnTheWay = std::move(coins);
  answer(true, packName);
  coinsOnTheWay = nullptr;  // a seller without a show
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
  if (goods.IsEmpty()) BaseMenu::Show(SUCCESS_POPUP);  // a pass, or no more ads
  else BaseChestRewardPopup::ShowGiven(goods, {.textTitle = "PurchasedSuccess_Name", .textInfo = "PaymentArrived_Name"});
}

// He may be at home already, where nothing greets any more.
Routine GameIAP::CRShowArrivedNow() {
  co_await NextFrame();  // the home is about to greet
  co_await Until([] { return !I->saveData.hasArrived || (AreaMenuMain::I && !AreaMenuMain::I->IsShowingPopups()); });
  co_await CRShowArrivedAtHome();
}

void GameIAP::CheckShowRatePopup(bool isDontShowRate, bool isDelay, Action<> callback) {
  Action<> goOn = Do(I.Get(), [=] {
    if (isDelay) Tweens::DelayedCall(0.5f, callback);
    else callback();
  });
  if (!isDontShowRate || !GameData::I->CanShowRatingAfterIAP()) return goOn();
  GameData::I->SetShowRatingAfterIAP();
  RateUsPopup::Show(goOn);
}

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
