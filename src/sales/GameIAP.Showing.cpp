// GameIAP.Showing.cpp: what the player sees of a purchase: the thanks, and goods that arrived later.
#include "sales/GameIAP.h"

#include "config/rewards/AddRewards.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "sales/PurchasedSuccessPopup.h"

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

// ---- Goods that have arrived later

void ArrivedGoods::NoteArrived(const std::vector<PrimitiveRewardInfo>& goods) {
  hasArrived = true;
  AddRewards(arrived, goods);
}
std::vector<PrimitiveRewardInfo> ArrivedGoods::TakeArrived() {
  hasArrived = false;
  return std::exchange(arrived, {});
}

void GameIAP::ForgetArrived() {
  saveData.TakeArrived();
  SetDataChanged();
}

Routine GameIAP::CRShowArrivedAtHome() {
  if (!I->saveData.hasArrived) co_return;
  co_await Home::CRWaitUntilFree();
  if (!I->saveData.hasArrived) co_return;
  GivenRewards goods{.infos = I->saveData.TakeArrived()};
  I->SetDataChanged();
  const bool isNothingToShow = goods.IsEmpty();  // For instance a pass, or the end of the ads.
  if (isNothingToShow) BaseMenu::Show(SUCCESS_POPUP);
  else BaseChestRewardPopup::ShowGiven(goods, {.textTitle = "PurchasedSuccess_Name", .textInfo = "PaymentArrived_Name"});
}

// The home runs CRShowArrivedAtHome among its greetings. If the payment arrives after these, this routine shows the goods.
Routine GameIAP::CRShowArrivedNow() {
  co_await NextFrame();  // The home may begin its greetings in this frame.
  co_await Until([] { return !I->saveData.hasArrived || (AreaMenuMain::I && !AreaMenuMain::I->greeting->IsRunning()); });
  co_await CRShowArrivedAtHome();
}
