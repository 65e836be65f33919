// GameIAP.Giving.cpp: gives the goods of a pack, once for each payment, and notes and reports the purchase.
#include "sales/GameIAP.h"

#include "cards/CollectionManager.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "online/accounts/AccountCopy.h"
#include "player/GameData.h"
#include "sales/Club.h"
#include "sales/GameAds.h"
#include "sales/PaidOrder.h"
#include "services/analytics/Earnings.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingManager.h"
#include "startup/GameManager.h"

// Notes the payment in the progress, so that the player's other devices give its goods, too.
static void NoteForOtherDevices(PaidGoods paid) {
  GameIAP::SetAmounts(paid);
  AccountCopy::I->NotePaidGoods(paid);
}

// The game can be set so that every purchase, except a subscription, removes the ads.
static bool MustPurchaseRemoveAds() {
  const bool doesAnyPackRemoveAds = GameManager::I->getRemoveAdsWhenBuyAnyPackage;
  return doesAnyPackRemoveAds && !GameAds::IsAdsRemovedSaveData();
}

// Deliver saves when this function has returned: the end of the order, the note of the payment, and the goods belong into the
// same save.
Action<> GameIAP::Complete(const Payment& payment) {
  // If the game was killed before it could confirm the payment, the store reports the payment again.
  const bool isGivenAlready = std::ranges::count(saveData.transactions, payment.transactionId) > 0;
  if (isGivenAlready) return {};

  const PackageInfo* pack = PackageIdentifierToPackageInfo(payment.storeId, false);
  lastPackId = pack ? payment.storeId : "unknown";
  if (!pack) {
    const Answer answer = payment.restored ? Answer() : waiting.Get(payment.order).answer;
    return Do(this, [=] { answer(false, "unknow package id"); });
  }
  // Asked before anything is given, because the goods change what the player owns.
  const bool wasAgreed = AccountCopy::I->OwnsWhatWasAgreed();
  const std::optional<Purchase> purchase = EndOrder(payment, *pack);
  if (!purchase) {
    if (GoodsOf(*pack, {}).removesAds) RemoveAds();
    return {};
  }
  const Thanks thanks = GivePurchase(*purchase);
  const IapBuyLiveOpsInfo& info = purchase->info;
  if (info.isCanTrackIAP) TrackingManager::I->TrackIAPPurchase(info.packageId, info.transactionId, info.location);
  ReportEventSale(info.eventType, purchase->sale, info.packageName);
  GameData::I->PurchasePackage(thanks.packName);
  if (!pack->IsSubscription()) {
    if (MustPurchaseRemoveAds()) RemoveAds();
    const PaidOrder paidOrder = {payment.storeId, info.eventType, info.eventId, purchase->sale};
    NoteForOtherDevices({.transactionId = payment.transactionId, .order = paidOrder.Write()});
    // The player's other devices get all that this purchase has brought by themselves, so it makes no difference to the copy.
    if (wasAgreed) AccountCopy::I->CountAsAgreed();
  }
  crCheckShowRating.Stop();
  crCheckShowRating = StartRoutine(CRCheckShowRating(pack->IsSubscription()));
  OnPurchaseSuccess(thanks.packName, info);  // Listeners find the goods given, and the purchase counted.
  if (!purchase->orderOfRun) return {};
  return Do(this, [this, answer = purchase->orderOfRun->answer, thanks] { ShowSuccess(answer, thanks); });
}

std::optional<GameIAP::Purchase> GameIAP::EndOrder(const Payment& payment, const PackageInfo& pack) {
  std::optional<PackOrder> order;
  std::optional<OrderOfRun> orderOfRun;
  // A restored payment leaves the orders alone: one of the same pack may still be waiting for a payment of its own.
  if (!payment.restored) {
    const OrderOfRun* found = waiting.Find(payment.order);
    if (found) orderOfRun = *found;
    waiting.Remove(payment.order);
    order = saveData.Take(payment);
    saveData.transactions.push_back(payment.transactionId);
  }
  SetDataChanged();
  const bool isOwnedFromBefore = !order && pack.Type != eProductType::Consumable;
  if (isOwnedFromBefore) return std::nullopt;  // Bought on another device, or before the game was installed anew.

  IapBuyLiveOpsInfo info;
  info.type = eIAPLiveOpsType::ShopPack;
  if (order) info = order->info;
  info.packageName = pack.PackageName;
  info.packageId = payment.storeId;
  info.transactionId = payment.transactionId;
  info.isCanTrackIAP = orderOfRun.has_value();
  return Purchase{pack, order ? order->sale : SaleWithoutOrder(pack), info, orderOfRun};
}

static size_t WaitingCardPacks() { return CollectionManager::I->saveData.waitingPacks.size(); }

GameIAP::Thanks GameIAP::GivePurchase(const Purchase& purchase) {
  const auto& [pack, sale, info, orderOfRun] = purchase;
  if (info.type == eIAPLiveOpsType::Subscription) Club::OnPaid(pack);
  // The coin counter shows the coins only after the thanks, so it has to know of them before the player gets them.
  Thanks thanks{.packName = GroupName(pack), .coins = std::make_shared<CoinsOnTheWay>()};
  if (orderOfRun) thanks.coins->Add(GoodsOf(pack, sale).coins);
  const size_t cardPacksBefore = WaitingCardPacks();

  Earnings earned;
  {
    const PaidByScope scope(info.transactionId);
    GivePack(pack, sale, info.eventType, info.eventId);
  }
  thanks.cardsWait = !CollectionManager::I->IsUnlocked() && WaitingCardPacks() > cardPacksBefore;
  // Goods that the sale would have opened at once were given by the event itself if the payment came too late. No seller
  // shows those.
  const bool hasEventGivenMore = !sale.ready.empty() && !earned.infos.empty();
  if (!orderOfRun || hasEventGivenMore) saveData.NoteArrived(earned.infos);
  return thanks;
}

void GameIAP::GiveAgain(const PaidGoods& paid) {
  const PaidOrder order = PaidOrder::Read(paid.order);
  const PackageInfo* pack = GetPackById(order.storeId);
  if (pack && pack->IsSubscription()) return;
  Earnings earned;
  {
    const PaidByScope scope(paid.transactionId);
    if (pack) GivePack(*pack, order.sale, order.eventType, order.eventId);
    else PrimitiveRewardInfo::ClaimAll(RewardsOf(paid), eTLocationType::shop, eTEarnLocation::shop);
  }
  saveData.NoteArrived(earned.infos);
  if (MustPurchaseRemoveAds()) RemoveAds();
  NoteForOtherDevices(paid);
}
