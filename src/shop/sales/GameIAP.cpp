#include "shop/sales/GameIAP.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "online/api/OnlineManager.h"
#include "shop/sales/Club.h"
#include "shop/store/IAPWrapper.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(GameIAP::Order, name, info, sale, account)
FIELDS_OF(GameIAP::SaveData, orders, transactions, hasArrived, arrived)
FIELDS_OF(GameIAP)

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

// None: a guest's. Until the account has agreed with this device, that may still hold somebody else's progress; and what is given
// before would be a difference that has to be settled.
static std::string AccountHere() {
  std::string account = AuthenManager::I->GetSocialId();
  return OnlineManager::I->HasAgreedWith(account) ? account : "";
}

static bool IsHis(const GameIAP::Order& order) { return order.account.empty() || order.account == AccountHere(); }

// No other one was ever called so.
static std::string NameOfOrder() {
  static int ordered = 0;
  return Text::Format("{0}-{1}", DateTime::UnixNow(), ++ordered);
}

// Nobody pays twice for a game without ads: a pack that has brought it, or is about to, stands for all others that would.
const PackageInfo* GameIAP::AsOwned(const PackageInfo* pack) const {
  auto removesAds = [](const PackageInfo& each) { return GoodsOf(each, {}).removesAds; };
  if (!removesAds(*pack)) return pack;
  for (const PackageRef& other : ListAllPacks())
    if (removesAds(*other) && (BuyerOf(other->StoreId()) || IsBoughtPackage(other->StoreId()))) return other.get();
  return pack;
}

void GameIAP::PurchaseItem(const PackageInfo* packInfo, Answer callback, const std::string& location, eDynamicEventType eventType,
                           eIAPLiveOpsType type, const PackSale& sale) {
  if (!packInfo || !I) return callback(false, "");
  packInfo = I->AsOwned(packInfo);
  const Buyer* buyer = I->BuyerOf(packInfo->StoreId());
  if (buyer && buyer->paysLater) TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  if (buyer || !GameManager::CheckNetwork()) return callback(false, "");
  Order order;
  order.name = NameOfOrder();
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
  I->waiting.Set(order.name, {order.info.packageId, callback});
  I->SendOrder(order.name, packInfo->PackageName, location);
}

// What can't be kept must not be paid.
Task<> GameIAP::SendOrder(std::string order, std::string packName, std::string location) {
  bool saved = co_await SaveGameManager::I->SaveFirst();
  if (saved) {
    GameManager::PauseAds = true;
    AskStore(packName, order, location);
    co_return;
  }
  DropOrder(order);
  Answer answer = waiting.Get(order).answer;
  waiting.Remove(order);
  answer(false, "");
}

const GameIAP::Buyer* GameIAP::BuyerOf(const std::string& storeId) const {
  for (const auto& [order, buyer] : waiting)
    if (buyer.storeId == storeId) return &buyer;
  return nullptr;
}

// By its name. Those of older games have none and go by the pack: the newest one of whoever plays, else of somebody else.
GameIAP::Order* GameIAP::FindOrder(const Payment& payment) {
  Order* found = nullptr;
  for (Order& order : saveData.orders) {
    if (order.name != payment.order || (order.name.empty() && order.info.packageId != payment.storeId)) continue;
    if (!found || IsHis(order) || !IsHis(*found)) found = &order;
  }
  return found;
}

std::optional<GameIAP::Order> GameIAP::TakeOrder(const Payment& payment) {
  Order* found = FindOrder(payment);
  if (!found) return std::nullopt;
  Order order = *found;
  saveData.orders.erase(saveData.orders.begin() + (found - saveData.orders.data()));
  SetDataChanged();
  return order;
}

void GameIAP::DropOrder(const std::string& name) {
  if (std::erase_if(saveData.orders, [&](const Order& order) { return order.name == name; })) SetDataChanged();
}

// Neither given nor confirmed until he plays, so the store tells of it again.
bool GameIAP::IsOfAnother(const Payment& payment) {
  const Order* order = payment.restored ? nullptr : FindOrder(payment);
  return order && !IsHis(*order);
}

void GameIAP::OnAgreed() {
  for (Order& order : saveData.orders)
    if (order.account.empty()) order.account = AccountHere();
  SetDataChanged();
  OnPlayerChanged();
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

// Who plays next may ask for the same packs. A payment that is on its way comes like one of an earlier run. But who is signed out
// while he looks at the store's page is still there, with the progress that he buys for.
void GameIAP::OnUserTypeChanged(eUserAuthenType type) {
  OnPlayerChanged();
  if (type != eUserAuthenType::Guest) return;
  for (Order& order : saveData.orders)
    if (const Buyer* buyer = waiting.Find(order.name); buyer && !buyer->paysLater) order.account.clear();
  for (const auto& [order, buyer] : Map(waiting))
    if (buyer.paysLater) waiting.Remove(order);
  SetDataChanged();
}

// ---- The store's answer

void GameIAP::OnPurchaseFailedEvent(const std::string& order, const std::string& message) {
  GameManager::PauseAds = false;
  StopLoading();
  DropOrder(order);
  if (!waiting.Contains(order)) return;
  Answer answer = waiting.Get(order).answer;
  waiting.Remove(order);
  // Perhaps somebody else has bought it on this device: then it is his, too, and costs nothing.
  bool isOwned = message == IAPBaseWrapper::OWNED && RestorePurchase();
  TextFlyPopup::Show({.term = isOwned ? "OwnedAlready_Name" : "NothingPaid_Name"});
  answer(false, message);
}

// The order waits for it, and so do the thanks; the seller does not.
void GameIAP::OnPurchasePendingEvent(const std::string& order) {
  GameManager::PauseAds = false;
  StopLoading();
  Buyer* buyer = waiting.Find(order);
  if (!buyer || std::exchange(buyer->paysLater, true)) return;
  Answer answer = std::exchange(buyer->answer, Answer(Do(this, [](bool, const std::string&) {})));
  TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  answer(false, "pending");
}

void GameIAP::OnPurchaseSucceededEvent(const Payment& payment) {
  GameManager::PauseAds = false;
  cachePurchasePack.push_back(payment);
}

void GameIAP::Update() {
  if (!cachePurchasePack.empty() && isLoaded && !isDelivering && !DataConflict::IsAsking()) Deliver();
}

Task<> GameIAP::Deliver() {
  std::vector<Payment> payments;
  std::vector<Action<>> shows;
  for (const Payment& payment : std::exchange(cachePurchasePack, {})) {
    bool isOfAnother = IsOfAnother(payment);
    (isOfAnother ? paidByOthers : payments).push_back(payment);
    if (!isOfAnother) shows.push_back(Complete(payment));
  }
  if (payments.empty()) co_return;
  isDelivering = true;  // what comes meanwhile isn't saved with these
  bool saved = co_await SaveGameManager::I->SaveFirst();
  isDelivering = false;
  StopLoading();
  if (saved) {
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
