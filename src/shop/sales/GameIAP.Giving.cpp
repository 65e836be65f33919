// GameIAP.Giving.cpp: gives the goods of a pack, once for each payment, and notes and reports the purchase.
#include "shop/sales/GameIAP.h"

#include "collection/managers/CollectionManager.h"
#include "collection/records/GunConfig.h"
#include "config/BoosterType.h"
#include "config/CoinsOnTheWay.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/EventTracking.h"
#include "liveops/eDynamicEventType.h"
#include "online/accounts/AccountCopy.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingManager.h"
#include "shop/sales/Club.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/PaidOrder.h"
#include "startup/GameManager.h"

// What the numbers in PaidGoods::amounts count, in the order of eResourceType: coins, then each booster.
static std::vector<ePrimitiveRewardType> KindsOfAmounts() {
  std::vector<ePrimitiveRewardType> kinds = {ePrimitiveRewardType::Coin};
  for (BoosterType booster : AllBoosters()) kinds.push_back(ConvertToPrimitiveType(booster));
  return kinds;
}

// Notes the payment for the player's other devices. Older games there can't read the order: they give the amounts.
static void NoteForOtherDevices(PaidGoods paid) {
  const std::vector<ePrimitiveRewardType> kinds = KindsOfAmounts();
  // GoodsOf reads the old amounts if there is no order, so it comes before they are counted anew.
  const std::vector<PrimitiveRewardInfo> goods = GameIAP::GoodsOf(paid);
  paid.amounts.assign(kinds.size(), 0);
  for (const PrimitiveRewardInfo& each : goods)
    for (size_t i = 0; i < kinds.size(); i++)
      if (each.Type == kinds[i] && IsAddItem(each.AddType)) paid.amounts[i] = Saturated(int64_t(paid.amounts[i]) + each.Amount);
  AccountCopy::I->NotePaidGoods(paid);
}

// Reports a sale to the statistics of events. A pack that puts several together is reported as its parts.
static void ReportEventSale(eDynamicEventType eventType, const PackSale& sale, const std::string& name) {
  for (const std::string& part : sale.parts) EventTracking::TrackEventBuy(eventType, part);
  if (sale.parts.empty()) EventTracking::TrackEventBuy(eventType, name);
}

static std::vector<PrimitiveRewardInfo> PriceInCoins(const std::string& packageName) {
  PackageRef pack = GameIAP::I->DefaultPackages().Get(packageName);
  if (!pack) return {};
  return {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, int(IAPPackages::I->CoinsFor(pack->Price)))};
}

// What to give for a payment whose order was lost, so that nobody knows what the player saw: the pack's own lines, or, if
// it has none, the coins that its price would buy.
static PackSale SaleWithoutOrder(const PackageInfo& pack) {
  PackSale sale;
  if (GameIAP::RewardsOf(pack).empty()) sale.rewards = PriceInCoins(pack.PackageName);
  return sale;
}

// While this object exists, PaidBy names the payment whose goods are being given. The reports of events read it.
class GameIAP::PaidByScope {
 public:
  explicit PaidByScope(const std::string& transactionId) { paidBy = transactionId; }
  ~PaidByScope() { paidBy.clear(); }
  PaidByScope(const PaidByScope&) = delete;
};

// How the purchase is reported. Without an order it counts as one in the shop.
static IapBuyLiveOpsInfo InfoOfPurchase(const Payment& payment, const PackageInfo& pack, const std::optional<GameIAP::Order>& order,
                                        bool isSellerWaiting) {
  IapBuyLiveOpsInfo info;
  info.type = eIAPLiveOpsType::ShopPack;
  if (order) info = order->info;
  info.packageName = pack.PackageName;
  info.packageId = payment.storeId;
  info.transactionId = payment.transactionId;
  info.isCanTrackIAP = isSellerWaiting;
  return info;
}

// Reports the purchase, and counts it in the player's record under `groupName`.
static void ReportAndCount(const IapBuyLiveOpsInfo& info, const PackSale& sale, const std::string& groupName) {
  if (info.isCanTrackIAP) TrackingManager::I->TrackIAPPurchase(info.packageId, info.transactionId, info.location);
  ReportEventSale(info.eventType, sale, info.packageName);
  GameData::I->PurchasePackage(groupName);
}

// The game can be set so that every purchase, except a subscription, removes the ads.
static bool MustPurchaseRemoveAds() {
  const bool doesAnyPackRemoveAds = GameManager::I->getRemoveAdsWhenBuyAnyPackage;
  return doesAnyPackRemoveAds && !GameAds::IsAdsRemovedSaveData();
}

static size_t WaitingCardPacks() { return CollectionManager::I->saveData.waitingPacks.size(); }

// Deliver saves when this function has returned: the end of the order, the note of the payment, and the goods belong into the
// same save.
Action<> GameIAP::Complete(const Payment& payment) {
  // If the game was killed before it could confirm the payment, the store reports the payment again.
  const bool isGivenAlready = std::ranges::count(saveData.transactions, payment.transactionId) > 0;
  if (isGivenAlready) return {};

  // EndOrder forgets the seller, so its answer is taken before.
  const Answer answer = payment.restored ? Answer() : waiting.Get(payment.order).answer;
  const bool isSellerWaiting = bool(answer);  // False for restored payments, and for those of an earlier run.
  const PackageInfo* pack = PackageIdentifierToPackageInfo(payment.storeId, false);
  lastPackId = pack ? payment.storeId : "unknown";
  if (!pack) return Do(this, [=] { answer(false, "unknow package id"); });

  // Asked before anything is given, because the goods change what the player owns.
  const bool wasAgreed = AccountCopy::I->OwnsWhatWasAgreed();
  const std::optional<Order> order = EndOrder(payment);
  const bool isOwnedFromBefore = !order && pack->Type != eProductType::Consumable;
  if (isOwnedFromBefore) {  // Bought on another device, or before the game was installed anew.
    if (GoodsOf(*pack, {}).removesAds) RemoveAds();
    return {};
  }

  const IapBuyLiveOpsInfo info = InfoOfPurchase(payment, *pack, order, isSellerWaiting);
  if (info.type == eIAPLiveOpsType::Subscription) Club::OnPaid(*pack);
  const PackSale sale = order ? order->sale : SaleWithoutOrder(*pack);
  // The coin counter shows the coins only after the thanks, so it has to know of them before the player gets them.
  auto coins = std::make_shared<CoinsOnTheWay>();
  if (isSellerWaiting) coins->Add(GoodsOf(*pack, sale).coins);
  const size_t cardPacksBefore = WaitingCardPacks();
  GivePurchase(*pack, sale, info, isSellerWaiting);
  const bool cardsWait = !CollectionManager::I->IsUnlocked() && WaitingCardPacks() > cardPacksBefore;

  const std::string name = GroupName(*pack);
  ReportAndCount(info, sale, name);
  if (!pack->IsSubscription()) {
    if (MustPurchaseRemoveAds()) RemoveAds();
    const PaidOrder paidOrder = {payment.storeId, info.eventType, info.eventId, sale};
    NoteForOtherDevices({.transactionId = payment.transactionId, .order = paidOrder.Write()});
    // The player's other devices get all that this purchase has brought by themselves, so it makes no difference to the copy.
    if (wasAgreed) AccountCopy::I->CountAsAgreed();
  }
  crCheckShowRating.Stop();
  crCheckShowRating = StartRoutine(CRCheckShowRating(pack->IsSubscription()));
  OnPurchaseSuccess(name, info);  // Listeners find the goods given, and the purchase counted.
  return answer ? Action<>(Do(this, [=, this] { ShowSuccess(answer, name, coins, cardsWait); })) : Action<>();
}

std::optional<GameIAP::Order> GameIAP::EndOrder(const Payment& payment) {
  // A restored payment leaves the orders alone: one of the same pack may still be waiting for a payment of its own.
  std::optional<Order> order;
  if (!payment.restored) {
    order = TakeOrder(payment);
    waiting.Remove(payment.order);
    saveData.transactions.push_back(payment.transactionId);
  }
  SetDataChanged();
  return order;
}

void GameIAP::GivePurchase(const PackageInfo& pack, const PackSale& sale, const IapBuyLiveOpsInfo& info, bool isSellerWaiting) {
  ExportResourceManager::Earnings earned;
  {
    const PaidByScope scope(info.transactionId);
    Give(pack, sale, info.eventType, info.eventId);
  }
  // Goods that the sale would have opened at once were given by the event itself if the payment came too late. No seller
  // shows those.
  const bool hasEventGivenMore = !sale.ready.empty() && !earned.infos.empty();
  if (!isSellerWaiting || hasEventGivenMore) NoteArrived(earned.infos);
}

GameIAP::Goods GameIAP::GoodsOf(const PackageInfo& pack, const PackSale& sale) {
  Goods goods;
  goods.removesAds = std::ranges::any_of(pack.Rewards, [](const RewardInfo& line) { return line.Name == "RemoveAds"; });
  // What a subscription brings is given by Club.
  if (sale.rewards.empty() && !pack.IsSubscription()) goods.own = RewardsOf(pack);
  goods.coins = Saturated(int64_t(CoinsIn(PrimitiveRewardInfo::CheckListConvertToCoin(sale.rewards))) + CoinsIn(goods.own));
  return goods;
}

// The player may have completed a gun from chests while the payment for it was on its way. Then the price of the gun is
// given in coins.
static PackSale WithoutOwnedGuns(PackSale sale) {
  for (PrimitiveRewardInfo& reward : sale.rewards) {
    if (reward.Type != ePrimitiveRewardType::Gun || !GameData::I->IsUnlockGun(reward.Amount)) continue;
    std::vector<PrimitiveRewardInfo> price = PriceInCoins(GunConfig::I->GetGunInfor(reward.Amount)->packageName);
    if (!price.empty()) reward = price[0];
  }
  return sale;
}

void GameIAP::Give(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType, const std::string& eventId) {
  ExportResourceManager::Detail price({.priceType = ePriceType::IAP, .packName = pack.PackageName});
  Goods goods = GoodsOf(pack, sale);
  if (goods.removesAds) RemoveAds();
  for (const PrimitiveRewardInfo& line : goods.own) {
    if (IsCoinType(line.Type)) GameData::I->CoinEarn(line.Amount, eTLocationType::shop, eTEarnLocation::shop);
    else GameData::I->AddBooster(ConvertToBoosterType(line.Type), line.Amount, eTLocationType::shop, eTEarnLocation::buy_booster);
  }
  GiveSale(WithoutOwnedGuns(sale), eventType, eventId);
}

std::vector<PrimitiveRewardInfo> GameIAP::GoodsOf(const PaidGoods& paid) {
  PaidOrder order = PaidOrder::Read(paid.order);
  const PackageInfo* pack = GetPackById(order.storeId);
  if (!order.sale.rewards.empty()) return order.sale.rewards;
  if (pack) return RewardsOf(*pack);
  std::vector<PrimitiveRewardInfo> goods;
  const std::vector<ePrimitiveRewardType> kinds = KindsOfAmounts();
  for (size_t i = 0; i < std::min(paid.amounts.size(), kinds.size()); i++)
    if (paid.amounts[i] > 0) goods.emplace_back(kinds[i], paid.amounts[i]);
  return goods;
}

void GameIAP::GiveAgain(const PaidGoods& paid) {
  PaidOrder order = PaidOrder::Read(paid.order);
  const PackageInfo* pack = GetPackById(order.storeId);
  if (pack && pack->IsSubscription()) return;
  {
    ExportResourceManager::Earnings earned;
    {
      const PaidByScope scope(paid.transactionId);
      if (pack) Give(*pack, order.sale, order.eventType, order.eventId);
      else PrimitiveRewardInfo::ClaimAll(GoodsOf(paid), eTLocationType::shop, eTEarnLocation::shop);
    }
    NoteArrived(earned.infos);
  }
  if (MustPurchaseRemoveAds()) RemoveAds();
  NoteForOtherDevices(paid);
}

void GameIAP::GiveSale(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId) {
  BaseDynamicEvent* event = eventType == eDynamicEventType::None ? nullptr : BaseDynamicEvent::Find(eventType);
  if (event) Guarded("GrantPack", [&] { event->GrantPack(sale, eventId); });
  else sale.Claim();
}

void GameIAP::GiveSale(const PackSale& sale, eDynamicEventType eventType) {
  GiveSale(sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  ReportEventSale(eventType, sale, sale.packName.empty() ? sale.content : sale.packName);
}

void GameIAP::UnlockPack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType) {
  // No money was paid here. A pack that has a price in money was paid with videos.
  const ePriceType paidWith = sale.priceType == ePriceType::IAP ? ePriceType::Ads : sale.priceType;
  ExportResourceManager::Detail price({.priceType = paidWith});
  Give(pack, sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  ReportEventSale(eventType, sale, pack.PackageName);
}

bool GameIAP::IsBooster(const std::string& rewardName) { return RevertRewardNameToRewardInfor(rewardName, 1).has_value(); }

std::optional<PrimitiveRewardInfo> GameIAP::RevertRewardNameToRewardInfor(const std::string& rewardName, int rewardAmount) {
  auto type = Parse<ePrimitiveRewardType>(rewardName);
  BoosterType booster = type && IsBoosterType(*type) ? ConvertToBoosterType(*type) : BoosterType::None;
  return ::IsBooster(booster) ? std::optional(PrimitiveRewardInfo(ConvertToPrimitiveType(booster), rewardAmount)) : std::nullopt;
}

std::vector<PrimitiveRewardInfo> GameIAP::RewardsOf(const PackageInfo& pack) {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const RewardInfo& line : pack.Rewards) {
    if (line.Name == "Coin") rewards.emplace_back(ePrimitiveRewardType::Coin, line.Amount);
    if (auto booster = RevertRewardNameToRewardInfor(line.Name, line.Amount)) rewards.push_back(*booster);
  }
  return rewards;
}

void GameIAP::RemoveAds() {
  AdsManager::I->PurchaseRemoveAds();
  AdsManager::I->HideBanner();
  GameAds::OnRemoveAdsChanged();
}
