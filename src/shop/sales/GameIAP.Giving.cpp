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
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingManager.h"
#include "shop/sales/Club.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/PaidOrder.h"
#include "startup/GameManager.h"

// By eResourceType.
static std::vector<ePrimitiveRewardType> KindsOfAmounts() {
  std::vector<ePrimitiveRewardType> kinds = {ePrimitiveRewardType::Coin};
  for (BoosterType booster : AllBoosters()) kinds.push_back(ConvertToPrimitiveType(booster));
  return kinds;
}

// Older games on his other devices can read and give the amounts alone.
static void Note(PaidGoods paid, bool asAgreed) {
  const std::vector<ePrimitiveRewardType> kinds = KindsOfAmounts();
  const std::vector<PrimitiveRewardInfo> goods = GameIAP::GoodsOf(paid);  // perhaps by its amounts
  paid.amounts.assign(kinds.size(), 0);
  for (const PrimitiveRewardInfo& each : goods)
    for (size_t i = 0; i < kinds.size(); i++)
      if (each.Type == kinds[i] && IsAddItem(each.AddType)) paid.amounts[i] = Saturated(int64_t(paid.amounts[i]) + each.Amount);
  OnlineManager::I->NotePaidGoods(paid, asAgreed);
}

static void Report(eDynamicEventType eventType, const PackSale& sale, const std::string& name) {
  for (const std::string& part : sale.parts) EventTracking::TrackEventBuy(eventType, part);
  if (sale.parts.empty()) EventTracking::TrackEventBuy(eventType, name);
}

static std::vector<PrimitiveRewardInfo> PriceInCoins(const std::string& packageName) {
  PackageRef pack = GameIAP::I->DefaultPackages().Get(packageName);
  if (!pack) return {};
  return {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, int(IAPPackages::I->CoinsFor(pack->Price)))};
}

Action<> GameIAP::Complete(const Payment& payment) {
  if (std::ranges::count(saveData.transactions, payment.transactionId) > 0) return {};  // killed before it was confirmed
  Answer answer = payment.restored ? Answer() : waiting.Get(payment.order).answer;
  const PackageInfo* pack = PackageIdentifierToPackageInfo(payment.storeId, false);
  lastPackId = pack ? payment.storeId : "unknown";
  if (!pack) return Do(this, [=] { answer(false, "unknow package id"); });
  bool asAgreed = OnlineManager::I->OwnsWhatWasAgreed();

  std::optional<Order> order;
  if (!payment.restored) {  // else somebody may still wait for its other goods
    order = TakeOrder(payment);
    waiting.Remove(payment.order);
    saveData.transactions.push_back(payment.transactionId);
  }
  SetDataChanged();
  if (!order && pack->Type != eProductType::Consumable) {
    if (GoodsOf(*pack, {}).removesAds) RemoveAds();  // bought on another device, or before the game was installed anew
    return {};
  }
  IapBuyLiveOpsInfo info;
  info.type = eIAPLiveOpsType::ShopPack;
  if (order) info = order->info;
  info.packageName = pack->PackageName;
  info.packageId = payment.storeId;
  info.transactionId = payment.transactionId;
  info.isCanTrackIAP = bool(answer);  // payments of an earlier run are none of this run's events
  if (info.type == eIAPLiveOpsType::Subscription) Club::OnPaid(*pack);
  PackSale sale = order ? order->sale : PackSale();
  if (!order && RewardsOf(*pack).empty())
    sale.rewards = PriceInCoins(pack->PackageName);  // lost with a save: nobody knows what he saw
  auto coins = std::make_shared<CoinsOnTheWay>();
  if (answer) coins->Add(GoodsOf(*pack, sale).coins);  // the counter waits for the thanks
  const CollectionManager& collection = *CollectionManager::I;
  size_t packsBefore = collection.saveData.waitingPacks.size();
  {
    ExportResourceManager::Earnings earned;
    PaidBy = payment.transactionId;
    Give(*pack, sale, info.eventType, info.eventId);
    PaidBy.clear();
    bool isUnseen = !answer || (!sale.ready.empty() && !earned.infos.empty());  // no seller shows what he had to take himself
    if (isUnseen) NoteArrived(earned.infos);
  }
  bool cardsWait = !collection.IsUnlocked() && collection.saveData.waitingPacks.size() > packsBefore;

  std::string name = GroupName(*pack);
  if (info.isCanTrackIAP) TrackingManager::I->TrackIAPPurchase(payment.storeId, payment.transactionId, info.location);
  Report(info.eventType, sale, pack->PackageName);
  GameData::I->PurchasePackage(name);
  if (GameManager::I->getRemoveAdsWhenBuyAnyPackage && !pack->IsSubscription() && !GameAds::IsAdsRemovedSaveData()) RemoveAds();
  if (!pack->IsSubscription())
    Note({payment.transactionId, {}, "", PaidOrder{payment.storeId, info.eventType, info.eventId, sale}.Write()}, asAgreed);
  crCheckShowRating.Stop();
  crCheckShowRating = StartRoutine(CRCheckShowRating(pack->IsSubscription()));
  OnPurchaseSuccess(name, info);
  return answer ? Action<>(Do(this, [=, this] { ShowSuccess(answer, name, coins, cardsWait); })) : Action<>();
}

GameIAP::Goods GameIAP::GoodsOf(const PackageInfo& pack, const PackSale& sale) {
  Goods goods;
  goods.removesAds = std::ranges::any_of(pack.Rewards, [](const RewardInfo& line) { return line.Name == "RemoveAds"; });
  // A subscription gives its own by Club.
  if (sale.rewards.empty() && !pack.IsSubscription()) goods.own = RewardsOf(pack);
  goods.coins = Saturated(int64_t(CoinsIn(PrimitiveRewardInfo::CheckListConvertToCoin(sale.rewards))) + CoinsIn(goods.own));
  return goods;
}

// Chests may have completed a gun while its payment was on the way: then he gets its price in coins.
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
    PaidBy = paid.transactionId;
    if (pack) Give(*pack, order.sale, order.eventType, order.eventId);
    else PrimitiveRewardInfo::ClaimAll(GoodsOf(paid), eTLocationType::shop, eTEarnLocation::shop);
    PaidBy.clear();
    NoteArrived(earned.infos);
  }
  Note(paid, false);
}

void GameIAP::GiveSale(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId) {
  BaseDynamicEvent* event = eventType == eDynamicEventType::None ? nullptr : BaseDynamicEvent::Find(eventType);
  if (event) Guarded("GrantPack", [&] { event->GrantPack(sale, eventId); });
  else sale.Claim();
}

void GameIAP::GiveSale(const PackSale& sale, eDynamicEventType eventType) {
  GiveSale(sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  Report(eventType, sale, sale.packName.empty() ? sale.content : sale.packName);
}

void GameIAP::UnlockPack(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType) {
  // By videos, where it has a price in money.
  ExportResourceManager::Detail price({.priceType = sale.priceType == ePriceType::IAP ? ePriceType::Ads : sale.priceType});
  Give(pack, sale, eventType, DynamicEventManager::GetBaseEventId(eventType));
  Report(eventType, sale, pack.PackageName);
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
