// GameIAP.cpp: the orders. They are saved before the store is asked, and wait for its answer: paid, failed, or paid later.
#include "sales/GameIAP.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "sales/Club.h"
#include "services/store/IAPWrapper.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(GameIAP::SaveData, orders, transactions, hasArrived, arrived)
FIELDS_OF(GameIAP)

eIAPLiveOpsType GameIAP::GetIapLiveOpsType(const std::string& packageName, eDynamicEventType& eventType) {
  static const Map<std::string, eDynamicEventType> EVENTS = {{StarterBundle, eDynamicEventType::StarterPack},
                                                             {WeekendSale, eDynamicEventType::WeekendPack},
                                                             {MissionPass, eDynamicEventType::MissionPass}};
  eventType = EVENTS.Get(packageName, eDynamicEventType::None);
  if (eventType != eDynamicEventType::None) return eIAPLiveOpsType::EventOffer;
  const bool removesAds = packageName == RemovePopupAds || packageName == RemovePopupAdsSale;
  return removesAds ? eIAPLiveOpsType::Offer : eIAPLiveOpsType::ShopPack;
}

bool GameIAP::CheckStarterDynamic(const std::string& packName) {
  const BaseDynamicEvent* starter = BaseDynamicEvent::Find(eDynamicEventType::StarterPack);
  return packName == StarterBundle && starter && starter->IsAvailable();
}

// ---- The order

// A name that no other order on this device has ever had.
static std::string NewOrderName() {
  static int ordersInThisRun = 0;
  ordersInThisRun++;
  return Text::Format("{0}-{1}", DateTime::UnixNow(), ordersInThisRun);
}

// Several packs remove the ads, but nobody should pay for that twice. If the player owns one of them, or has ordered it,
// that pack takes the place of `pack`: an owned pack costs nothing, and an ordered one can't be ordered again.
const PackageInfo* GameIAP::AsOwned(const PackageInfo* pack) const {
  const auto removesAds = [](const PackageInfo& each) { return GoodsOf(each, {}).removesAds; };
  if (!removesAds(*pack)) return pack;
  for (const PackageRef& other : ListAllPacks()) {
    const bool isTaken = FindOrderOfRun(other->StoreId()) || IsBoughtPackage(other->StoreId());
    if (removesAds(*other) && isTaken) return other.get();
  }
  return pack;
}

static PackOrder MakeOrder(const PackageInfo& pack, const std::string& location, eDynamicEventType eventType, eIAPLiveOpsType type,
                           const PackSale& sale) {
  PackOrder order;
  order.name = NewOrderName();
  order.info.type = type;
  order.info.packageName = pack.PackageName;
  order.info.packageId = pack.StoreId();
  order.info.eventId = type == eIAPLiveOpsType::ShopPack ? "shop" : DynamicEventManager::GetBaseEventId(eventType);
  order.info.eventType = eventType;
  order.info.location = location;
  LiveOpsTrackingManager::I->GetLiveOps_TrackingInfo(order.info.liveOpsTrackingInfo, true, true);
  order.sale = sale;
  order.sale.team = TeamManager::TeamID();
  return order;
}

void GameIAP::PurchaseItem(const PackageInfo* packInfo, Answer callback, const std::string& location, eDynamicEventType eventType,
                           eIAPLiveOpsType type, const PackSale& sale) {
  if (!packInfo || !I) return callback(false, "");
  const PackageInfo& pack = *I->AsOwned(packInfo);
  const OrderOfRun* earlierOrder = I->FindOrderOfRun(pack.StoreId());
  if (earlierOrder && earlierOrder->paysLater) TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  if (earlierOrder || !GameManager::CheckNetwork()) return callback(false, "");

  const PackOrder order = MakeOrder(pack, location, eventType, type, sale);
  I->saveData.Add(order);
  I->SetDataChanged();
  I->waiting.Set(order.name, {.storeId = pack.StoreId(), .answer = callback});
  I->SendOrder(order.name, pack.PackageName, location);
}

// Asks the store only when the order is saved. Without the order, nobody would know later what the player has paid for.
Task<> GameIAP::SendOrder(std::string order, std::string packName, std::string location) {
  const bool isSaved = co_await SaveGameManager::I->SaveFirst();
  if (isSaved) {
    GameManager::PauseAds = true;
    AskStore(packName, order, location);
    co_return;
  }
  DropOrder(order);
  Answer answer = waiting.Get(order).answer;
  waiting.Remove(order);
  answer(false, "");
}

const GameIAP::OrderOfRun* GameIAP::FindOrderOfRun(const std::string& storeId) const {
  for (const auto& [name, order] : waiting)
    if (order.storeId == storeId) return &order;
  return nullptr;
}

void GameIAP::DropOrder(const std::string& name) {
  if (saveData.Drop(name)) SetDataChanged();
}

// ---- Who plays on this device

void GameIAP::OnAgreed() {
  saveData.GiveToAccount();
  SetDataChanged();
  OnPlayerChanged();
}

void GameIAP::ForgetAccount() {
  saveData.GiveToGuest();
  SetDataChanged();
  OnPlayerChanged();
}

// The caller has already removed all records from the file. If others have orders here, this record is the first in the new
// file.
void GameIAP::KeepOrdersOfOthers() {
  saveData.DropOwn();
  SaveData onlyOrders;
  onlyOrders.orders = saveData.orders;
  saveData = onlyOrders;
  if (saveData.orders.empty()) return;
  RegisterSaveData();
  SetDataChanged();
  SaveGameManager::I->Save();
}

void GameIAP::OnPlayerChanged() {
  // Deliver puts those aside again that still belong to others.
  cachePurchasePack.insert(cachePurchasePack.end(), paidByOthers.begin(), paidByOthers.end());
  paidByOthers.clear();
}

void GameIAP::OnUserTypeChanged(eUserAuthenType type) {
  OnPlayerChanged();
  const bool isSignedOut = type == eUserAuthenType::Guest;
  if (!isSignedOut) return;
  const Map<std::string, OrderOfRun> before = waiting;
  for (const auto& [name, order] : before) {
    // A payment that takes its time no longer keeps the next player from buying the same pack. It will arrive like one of an
    // earlier run. Otherwise the store's page is still open: the same player goes on as a guest, and buys for the progress on
    // this device.
    if (order.paysLater) waiting.Remove(name);
    else saveData.GiveToGuest(name);
  }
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
  // If the pack was bought on this device before, perhaps by another player, restoring brings it to this one at no cost.
  const bool isRestored = message == IAPBaseWrapper::OWNED && RestorePurchase();
  TextFlyPopup::Show({.term = isRestored ? "OwnedAlready_Name" : "NothingPaid_Name"});
  answer(false, message);
}

// The payment takes its time. The seller gets its answer now; the player is thanked when the payment has come.
void GameIAP::OnPurchasePendingEvent(const std::string& order) {
  GameManager::PauseAds = false;
  StopLoading();
  OrderOfRun* orderOfRun = waiting.Find(order);
  if (!orderOfRun || orderOfRun->paysLater) return;
  orderOfRun->paysLater = true;
  const Answer answer = std::exchange(orderOfRun->answer, {});
  TextFlyPopup::Show({.term = "PaymentOnItsWay_Name"});
  answer(false, "pending");
}

void GameIAP::OnPurchaseSucceededEvent(const Payment& payment) {
  GameManager::PauseAds = false;
  cachePurchasePack.push_back(payment);
}

void GameIAP::Update() {
  if (!cachePurchasePack.empty() && isLoaded && saving.Done() && !DataConflict::IsAsking()) Deliver();
}

// Gives the goods of all payments, saves them, confirms the payments to the store, and then shows the goods.
Task<> GameIAP::Deliver() {
  std::vector<Payment> payments;
  std::vector<Action<>> shows;
  for (const Payment& payment : std::exchange(cachePurchasePack, {})) {
    if (saveData.IsOfAnother(payment)) {
      paidByOthers.push_back(payment);
      continue;
    }
    payments.push_back(payment);
    shows.push_back(Complete(payment));
  }
  if (payments.empty()) co_return;

  // Payments that come from now on wait for the next call: this save may not hold their goods.
  saving = SaveGameManager::I->SaveFirst();
  const bool isSaved = co_await saving;
  StopLoading();
  if (isSaved) {
    for (const std::string& transactionId : std::exchange(saveData.transactions, {})) billingSystem->Confirm(transactionId);
    SetDataChanged();
  }
  // The account's copy in the cloud gets the goods at once, in case this device is lost. For a subscription, that copy has
  // been sent already.
  const auto isSubscription = [this](const Payment& payment) {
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
  IAPManager::OnIAPPackRefreshed();
  SubScriptionManager::I->OnStoreReport();
}

std::string GameIAP::GetData() { return Json::Write(saveData); }

// In records of games from before 25 December 2026, the numbers of cards stand in lists of their own. SetData adds them to the
// rewards.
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
