// GameIAP.h: the one way to buy packs. It keeps what the player has ordered, asks the store, gives what was paid, and
// thanks the player. GameIAP.cpp keeps the orders, GameIAP.Giving.cpp ends them when they are paid, and GameIAP.Showing.cpp
// shows what they have brought.
//
//   order    What the player saw when they tapped "buy". It is saved before the store is asked.
//   payment  What the store says has been paid. It names its order.
//   seller   The screen that has called PurchaseItem, and waits for the answer.
//
//   GameIAP::PurchaseItem(pack, Do(this, [=](bool bought, const std::string&) { if (bought) ShowRewards(); }), identifier,
//                         eDynamicEventType::Endless, eIAPLiveOpsType::Offer,
//                         {.content = row.id, .rewards = row.rewards, .reason = eTEarnLocation::endless});
//
// - An order is given as soon as it is paid, in this run of the game or in a later one.
// - PackGiver gives the goods. The pack's own reward lines count only when the sale names no rewards; "RemoveAds" always
//   counts.
// - The callback of a purchase comes after a popup has thanked the player. It only shows what was given, with
//   GlobalRewards::ShowGiven, and never gives, counts or marks anything.
// - If the payment comes in a later run, no seller waits for it any more. Then the home shows the goods.
// - A payment is confirmed to the store only when its goods are saved. If the game is killed before, the store reports it
//   again, and the goods are given once.
// - While another account plays on this device, a payment is neither given nor confirmed.
#pragma once
#include "framework/core/ISaveData.h"
#include "menus/rewards/GlobalRewards.h"
#include "sales/OrderBook.h"
#include "sales/PackGiver.h"
#include "sales/PurchaseRating.h"
#include "services/store/IAPManager.h"
#include "services/store/Payment.h"

class CoinsOnTheWay;
enum class eUserAuthenType : int;

// Goods that were given, but that no seller has shown. The home will show them.
struct ArrivedGoods {
  bool hasArrived = false;
  std::vector<PrimitiveRewardInfo> arrived;  // empty for a pass, or for the end of the ads

  void NoteArrived(const std::vector<PrimitiveRewardInfo>& goods);
  std::vector<PrimitiveRewardInfo> TakeArrived();  // They are shown now, or forgotten.
};

class GameIAP : public IAPManager, public PackGiver, public PurchaseRating, public ISaveData {
  FIELDS(GameIAP)
  static constexpr InstanceOf<GameIAP> I{};
  static GameIAP* FindInstance() { return static_cast<GameIAP*>(IAPManager::FindInstance()); }

  // ---- Buying
  // `callback` gets true and the pack's name, or false and the reason. The player is told if there is no network, and if
  // the payment takes its time, also when they ask for the same pack again meanwhile.
  static void PurchaseItem(const PackageInfo* packInfo, Action<bool, std::string> callback, const std::string& location,
                           eDynamicEventType eventType, eIAPLiveOpsType type, const PackSale& sale = {});
  // Hands over the coins of the purchase whose callback is running. The coin counter doesn't show them yet;
  // GlobalRewards::ShowGiven lets them land.
  static std::shared_ptr<CoinsOnTheWay> TakeCoins() { return std::exchange(coinsOnTheWay, {}); }
  // A pack was paid and given. The first parameter is its name.
  static inline constinit Event<const std::string&, const IapBuyLiveOpsInfo&> OnPurchaseSuccess;

  // How a pack that the shop sells is reported. `eventType` becomes the event to which it belongs, or None.
  static eIAPLiveOpsType GetIapLiveOpsType(const std::string& packageName, eDynamicEventType& eventType);
  // Whether this is the starter bundle, and its event runs.
  static bool CheckStarterDynamic(const std::string& packName);

  // ---- Who plays on this device
  // Gives the goods of a payment that the player has made in another progress. This is no new sale. Subscriptions are left
  // out, because the store reports those to each device.
  void GiveAgain(const PaidGoods& paid);
  // Another progress takes the place of this one. Goods that had arrived, and weren't shown yet, disappear with the old
  // progress, or are given again in the new one.
  void ForgetArrived();
  // The account has taken over the progress on this device, and with it all that a guest has ordered there.
  void OnAgreed();
  // The servers don't know the account on this device any more. Nobody can sign in with it again, so its orders go to
  // whoever plays on.
  void ForgetAccount();
  // Another player may be signed in now: looks again at the payments that were put aside for others.
  void OnPlayerChanged();
  // The player deletes their data. Orders of others on this device stay.
  void KeepOrdersOfOthers();

  void Awake() override;
  void Update() override;
  void OnIAPPackRefreshed() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { isLoaded = true; }
  void RegisterSaveData() override;

  struct SaveData : OrderBook, ArrivedGoods {
    FIELDS(SaveData)
    std::vector<std::string> transactions;  // Payments that are given, but not yet confirmed to the store.
  } saveData;

 private:
  using Answer = Action<bool, std::string>;
  // An order of this run of the game.
  struct OrderOfRun {
    std::string storeId;
    Answer answer;           // what the seller waits for
    bool paysLater = false;  // The payment takes its time. The player has been told, and the seller has had its answer.
  };
  // A payment that has come, with all that is needed to give its goods.
  struct Purchase {
    const PackageInfo& pack;  // of the catalogue, which lives as long as the game
    PackSale sale;
    IapBuyLiveOpsInfo info;
    std::optional<OrderOfRun> orderOfRun;  // none if it was ordered in an earlier run, or on another device
  };
  // What the player is shown for it.
  struct Thanks {
    std::string packName;
    std::shared_ptr<CoinsOnTheWay> coins;
    bool cardsWait = false;  // It has brought packs of cards, and the player can't open the collection yet.
  };

  void OnPurchaseSucceededEvent(const Payment& payment) override;
  void OnPurchaseFailedEvent(const std::string& order, const std::string& message) override;
  void OnPurchasePendingEvent(const std::string& order) override;
  void OnUserTypeChanged(eUserAuthenType type);
  const OrderOfRun* FindOrderOfRun(const std::string& storeId) const;
  Task<> SendOrder(std::string order, std::string packName, std::string location);
  Task<> Deliver();
  const PackageInfo* AsOwned(const PackageInfo* pack) const;
  void DropOrder(const std::string& name);
  // Gives the goods of a payment. Returns what to call when they are saved: it thanks the player, or does nothing.
  Action<> Complete(const Payment& payment);
  // Ends the order that was paid, and notes the payment as given. None if the player owns the pack from before.
  std::optional<Purchase> EndOrder(const Payment& payment, const PackageInfo& pack);
  Thanks GivePurchase(const Purchase& purchase);
  static Routine CRShowArrivedAtHome();
  static Routine CRShowArrivedNow();
  Task<> ShowSuccess(Answer answer, Thanks thanks);

  bool isLoaded = false;                                       // All saved records have been read.
  Task<bool> saving;                                           // Of the goods that were given last.
  std::vector<Payment> cachePurchasePack;                      // Payments whose goods are still to be given.
  std::vector<Payment> paidByOthers;                           // Payments of other accounts, put aside until OnPlayerChanged.
  Map<std::string, OrderOfRun> waiting;  // The orders of this run that aren't paid yet, by their names.
  static inline std::shared_ptr<CoinsOnTheWay> coinsOnTheWay;  // See TakeCoins.
  RoutineHandle crCheckShowRating;
};
