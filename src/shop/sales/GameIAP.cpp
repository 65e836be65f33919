#include "shop/sales/GameIAP.h"

#include "collection/managers/CollectionManager.h"
#include "collection/records/GunConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/EventTracking.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/Notices.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingManager.h"
#include "shop/sales/Club.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/PurchasedSuccessPopup.h"
#include "shop/store/IAPWrapper.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"
#include "startup/config/AddRewards.h"
#include "startup/config/BoosterType.h"
#include "startup/config/CoinsOnTheWay.h"
#include "startup/config/ePrimitiveRewardType.h"
#include "startup/records/GameData.h"
#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(GameIAP::Order, info, sale, account, isOnItsWay)
FIELDS_OF(GameIAP::SaveData, orders, transactions, hasArrived, arrived)
FIELDS_OF(GameIAP)

static constexpr const char* SUCCESS_POPUP = PurchasedSuccessPopup::identifier;
static constexpr size_t MAX_ORDERS = 20;  // those that were never paid pile up

eIAPLiveOpsType GameIAP::GetIapLiveOpsType(const std::string& packageName, eDynamicEventType& eventType) {
  static const Map<std::string, eDynamicEventType> EVENTS = {{StarterBundle, eDynamicEventType::StarterPack},
                                                             {WeekendSale, eDynamicEventType::WeekendPack},
                                                             {MissionPass, eDynamicEventType::MissionPass}};
  eventType = EVENTS.Get(packageName, eDynamicEventType::None);
  if (eventType != eDynamicEventType::None) return eIAPLiveOpsType::EventOffer;
  return packageName == RemovePopupAds || packageName == RemovePopupAdsSale ? eIAPLiveOpsType::Offer : eIAPLiveOpsType::ShopPack;
}

bool GameIAP::CheckStarterDynamic(const std::string& packName) {
  const BaseDynamicEvent* starter = BaseDynamicEvent::Find(eDynamicEventType::StarterPack);
  return packName == StarterBundle && starter && starter->IsAvailable();
}

// ---- The order

namespace {
// A paid one, as the player's progress keeps it: by a few words, and the goods as numbers.
struct PaidOrder {
  std::string storeId;
  eDynamicEventType eventType = eDynamicEventType::None;
  std::string eventId;
  PackSale sale;

  std::vector<std::string> Write() const {
    std::vector<std::string> words = {storeId};
    if (eventType == eDynamicEventType::None && sale.rewards.empty()) return words;
    words.insert(words.end(), {NameOf(eventType), eventId, sale.content, std::to_string(int(sale.locationType)),
                               std::to_string(int(sale.reason))});
    for (const PrimitiveRewardInfo& each : sale.rewards) words.push_back(Write(each, ' '));
    for (const PrimitiveRewardInfo& each : sale.ready) words.push_back(Write(each, READY));
    return words;
  }

  static PaidOrder Read(const std::vector<std::string>& words) {
    constexpr size_t GOODS = 6;
    auto number = [](const std::string& word) { return int(Text::ToInt(word).value_or(0)); };
    PaidOrder order;
    if (!words.empty()) order.storeId = words[0];
    if (words.size() < GOODS) return order;
    order.eventType = Parse<eDynamicEventType>(words[1]).value_or(eDynamicEventType::None);
    order.eventId = words[2];
    order.sale.content = words[3];
    order.sale.locationType = eTLocationType(number(words[4]));
    order.sale.reason = eTEarnLocation(number(words[5]));
    for (size_t i = GOODS; i < words.size(); i++) {
      bool isReady = Text::Contains(words[i], std::string(1, READY));
      std::vector<std::string> numbers = Text::Split(words[i], isReady ? READY : ' ');
      if (numbers.size() < 3) continue;
      PrimitiveRewardInfo reward(ePrimitiveRewardType(number(numbers[0])), number(numbers[1]),
                                 ePrimitiveRewardAddType(number(numbers[2])));
      if (numbers.size() > 3) reward.SecondRewardType = ePrimitiveRewardType(number(numbers[3]));
      (isReady ? order.sale.ready : order.sale.rewards).push_back(reward);
    }
    return order;
  }

 private:
  static constexpr char READY = ',';  // between its numbers; older games pass such words over
  static std::string Write(const PrimitiveRewardInfo& reward, char between) {
    std::string word = std::to_string(int(reward.Type));
    for (int number : {reward.Amount, int(reward.AddType)}) word += between + std::to_string(number);
    return reward.SecondRewardType ? word + between + std::to_string(int(*reward.SecondRewardType)) : word;
  }
};
}  // namespace

static void Report(eDynamicEventType eventType, const PackSale& sale, const std::string& name) {
  for (const std::string& part : sale.parts) EventTracking::TrackEventBuy(eventType, part);
  if (sale.parts.empty()) EventTracking::TrackEventBuy(eventType, name);
}

// None: a guest's. Until the account has agreed with this device, that may still hold somebody else's progress; and what is given before
// would be a difference that has to be settled.
static std::string AccountHere() {
  std::string account = AuthenManager::I->GetSocialId();
  bool isAgreed = !OnlineManager::I->ProfileHash().empty() && OnlineManager::I->Data.AgreedAccount == account;
  return isAgreed ? account : "";
}

static bool IsHis(const GameIAP::Order& order) { return order.account.empty() || order.account == AccountHere(); }

void GameIAP::PurchaseItem(const PackageInfo* packInfo, Answer callback, const std::string& location, eDynamicEventType eventType,
                           eIAPLiveOpsType type, const PackSale& sale) {
  if (packInfo && I && std::ranges::count(I->pending, packInfo->StoreId())) TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  if (!packInfo || !I || I->waiting.Contains(packInfo->StoreId()) || !GameManager::CheckNetwork()) return callback(false, "");
  Order order;
  order.info.type = type;
  order.info.packageName = packInfo->PackageName;
  order.info.packageId = packInfo->StoreId();
  order.info.eventId = type == eIAPLiveOpsType::ShopPack ? "shop" : DynamicEventManager::GetBaseEventId(eventType);
  order.info.eventType = eventType;
  order.info.location = location;
  LiveOpsTrackingManager::I->GetLiveOps_TrackingInfo(order.info.liveOpsTrackingInfo, true, true);
  order.sale = sale;
  order.account = AccountHere();

  std::vector<Order>& orders = I->saveData.orders;
  if (orders.size() >= MAX_ORDERS) orders.erase(orders.begin());
  orders.push_back(order);
  I->SetDataChanged();
  if (!SaveGameManager::I->Save()) {  // what can't be kept must not be paid
    I->TakeOrder(packInfo->StoreId());
    return callback(false, "");
  }
  I->waiting.Set(packInfo->StoreId(), callback);
  GameManager::PauseAds = true;
  I->AskStore(packInfo->PackageName, location);
}

// The newest one of whoever plays, else of somebody else. A payment that nobody has asked for in this run is first of all for an order that
// the store has promised one for: others may have been given up. It may be known already.
GameIAP::Order* GameIAP::FindOrder(const std::string& storeId, const std::string& transactionId) {
  bool isLate = !transactionId.empty() && !waiting.Contains(storeId);
  auto rank = [=](const Order& order) { return 2 * (isLate && order.isOnItsWay) + IsHis(order); };
  Order* found = nullptr;
  for (Order& order : saveData.orders) {
    if (order.info.packageId != storeId) continue;
    if (!order.info.transactionId.empty() && order.info.transactionId == transactionId) return &order;
    if (order.info.transactionId.empty() && (!found || rank(order) >= rank(*found))) found = &order;
  }
  return found;
}

std::optional<GameIAP::Order> GameIAP::TakeOrder(const std::string& storeId, const std::string& transactionId) {
  Order* found = FindOrder(storeId, transactionId);
  if (!found) return std::nullopt;
  Order order = *found;
  saveData.orders.erase(saveData.orders.begin() + (found - saveData.orders.data()));
  SetDataChanged();
  return order;
}

// Neither given nor confirmed until he plays, so the store tells of it again.
bool GameIAP::IsOfAnother(const Payment& payment) {
  Order* order = payment.restored ? nullptr : FindOrder(payment.storeId, payment.transactionId);
  if (!order || IsHis(*order)) return false;
  if (order->info.transactionId.empty()) SetDataChanged();
  order->info.transactionId = payment.transactionId;
  return true;
}

void GameIAP::ForgetAccount() {
  for (Order& order : saveData.orders)
    if (IsHis(order)) order.account.clear();
  SetDataChanged();
  OnPlayerChanged();
}

// All records are forgotten already: this one alone begins the new file.
void GameIAP::KeepOrdersOfOthers() {
  std::erase_if(saveData.orders, &IsHis);
  saveData = {.orders = std::move(saveData.orders)};
  if (saveData.orders.empty()) return;
  RegisterSaveData();
  SetDataChanged();
  SaveGameManager::I->Save();
}

void GameIAP::OnPlayerChanged() { std::ranges::move(std::exchange(paidByOthers, {}), std::back_inserter(cachePurchasePack)); }

// Who plays next may ask for the same packs. A payment that is on its way comes like one of an earlier run.
void GameIAP::OnUserTypeChanged(eUserAuthenType type) {
  OnPlayerChanged();
  if (type != eUserAuthenType::Guest) return;
  for (const std::string& storeId : std::exchange(pending, {})) waiting.Remove(storeId);
}

// ---- The store's answer

void GameIAP::OnPurchaseFailedEvent(const std::string& storeId, const std::string& message) {
  GameManager::PauseAds = false;
  StopLoading();
  if (!waiting.Contains(storeId)) return;
  Answer answer = waiting.Get(storeId);
  waiting.Remove(storeId);
  std::erase(pending, storeId);
  TakeOrder(storeId);
  // Perhaps somebody else has bought it on this device: then it is his, too, and costs nothing.
  bool isOwned = message == IAPBaseWrapper::OWNED && RestorePurchase();
  TextFlyPopup::Show({.term = isOwned ? "OwnedAlready_Name" : "NothingPaid_Name"});
  answer(false, message);
}

// The order waits for it, and so do the thanks; the seller does not.
void GameIAP::OnPurchasePendingEvent(const std::string& storeId) {
  GameManager::PauseAds = false;
  StopLoading();
  if (!waiting.Contains(storeId) || std::ranges::count(pending, storeId)) return;
  pending.push_back(storeId);
  if (Order* order = FindOrder(storeId)) order->isOnItsWay = true;
  SetDataChanged();
  SaveGameManager::I->Save();
  Answer answer = waiting.Get(storeId);
  waiting.Set(storeId, Answer(Do(this, [](bool, const std::string&) {})));
  TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  answer(false, "pending");
}

void GameIAP::OnPurchaseSucceededEvent(const std::string& storeId, const std::string& transactionId, bool restored) {
  GameManager::PauseAds = false;
  cachePurchasePack.push_back({storeId, transactionId, restored});
}

void GameIAP::Update() {
  if (cachePurchasePack.empty() || !isLoaded || SavedRecords::IsClosed()) return;
  auto others = std::ranges::stable_partition(cachePurchasePack, [this](const Payment& each) { return !IsOfAnother(each); });
  std::ranges::move(others, std::back_inserter(paidByOthers));
  cachePurchasePack.erase(others.begin(), others.end());
  std::vector<Payment> payments = std::exchange(cachePurchasePack, {});
  if (payments.empty()) return;
  StopLoading();
  std::vector<Action<>> shows;
  for (const Payment& payment : payments) shows.push_back(Complete(payment));
  if (SaveGameManager::I->Save()) {
    for (const std::string& transactionId : std::exchange(saveData.transactions, {})) billingSystem->Confirm(transactionId);
    SetDataChanged();
  }
  // What was paid outlives this device. A subscription has told the cloud already.
  auto isSubscription = [this](const Payment& payment) {
    const PackageInfo* pack = PackageIdentifierToPackageInfo(payment.storeId, false);
    return pack && pack->IsSubscription();
  };
  if (!std::ranges::all_of(payments, isSubscription)) OnlineManager::I->PostProfileBackup();
  OnIAPPackRefreshed();
  for (const Action<>& show : shows) show();
  if (saveData.hasArrived) StartRoutine(CRShowArrivedNow());
}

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

Action<> GameIAP::Complete(const Payment& payment) {
  if (std::ranges::count(saveData.transactions, payment.transactionId) > 0) return {};  // killed before it was confirmed
  Answer answer = waiting.Get(payment.storeId);
  const PackageInfo* pack = PackageIdentifierToPackageInfo(payment.storeId, false);
  lastPackId = pack ? payment.storeId : "unknown";
  if (!pack) return Do(this, [=] { answer(false, "unknow package id"); });
  bool asAgreed = OnlineManager::I->OwnsWhatWasAgreed();  // it saves, so it comes before all marks

  std::optional<Order> order = payment.restored ? std::nullopt : TakeOrder(payment.storeId, payment.transactionId);
  waiting.Remove(payment.storeId);
  std::erase(pending, payment.storeId);
  if (!payment.restored) saveData.transactions.push_back(payment.transactionId);  // else somebody else may wait for its other goods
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

// ---- Giving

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
    PackageRef pack = GameIAP::I->DefaultPackages().Get(GunConfig::I->GetGunInfor(reward.Amount)->packageName);
    if (pack) reward = PrimitiveRewardInfo(ePrimitiveRewardType::Coin, int(IAPPackages::I->CoinsFor(pack->Price)));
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

// ---- Showing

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

// ---- Its record

void GameIAP::Awake() {
  IAPManager::Awake();
  InitPack();
  AuthenManager::EventOnUserTypeChanged.Add(this, &GameIAP::OnUserTypeChanged);
  Home::SetStep(eHomeStep::ArrivedPayments, {.run = &CRShowArrivedAtHome});
  Club::HandInStep();
}

void GameIAP::OnIAPPackRefreshed() {
  AlreadyRefreshFirstTime = true;
  IAPManager::OnIAPPackRefreshed();
  SubScriptionManager::I->OnStoreReport();
}

std::string GameIAP::GetData() { return Json::Write(saveData); }

// Cards once had lists of their own.
struct OldSale {
  FIELDS(OldSale)
  std::vector<int> cards;
};
struct OldOrder {
  FIELDS(OldOrder)
  OldSale sale;
};
struct OldPayments {
  FIELDS(OldPayments)
  std::vector<OldOrder> orders;
  std::vector<int> arrivedCards;
};
FIELDS_OF(OldSale, cards)
FIELDS_OF(OldOrder, sale)
FIELDS_OF(OldPayments, orders, arrivedCards)

static void AddCards(std::vector<PrimitiveRewardInfo>& to, const std::vector<int>& cards) {
  std::ranges::transform(cards, std::back_inserter(to), &PrimitiveRewardInfo::Card);
}

void GameIAP::SetData(const std::string& data) {
  saveData = Json::ReadNew<SaveData>(data);
  auto old = Json::ReadNew<OldPayments>(data);
  for (size_t i = 0; i < old.orders.size(); i++) AddCards(saveData.orders[i].sale.rewards, old.orders[i].sale.cards);
  AddCards(saveData.arrived, old.arrivedCards);
}
void GameIAP::RegisterSaveData() { SavedRecords::RegisterDeviceData("GameIAPSave", this); }
