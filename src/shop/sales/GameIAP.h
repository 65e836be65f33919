// GameIAP.h: the one way to buy packs. Orders stand in its .cpp file, giving and showing have files of their own.
//
//   GameIAP::PurchaseItem(pack, Do(this, [=](bool bought, const std::string&) { if (bought) ShowRewards(); }), identifier,
//                         eDynamicEventType::Endless, eIAPLiveOpsType::Offer,
//                         {.content = row.id, .rewards = row.rewards, .reason = eTEarnLocation::endless});
//
// - What the player saw is kept as an order before the store is asked, which takes its name along, and tells it with the payment.
//   It is given as soon as it is paid, in this run or later.
// - GrantPack of the event's manager gives it, and calls OnPackBought for the mark.
//   Without an event the PackSale says what to give.
// - The pack's own reward lines count only when the sale names no rewards; "RemoveAds" always counts.
// - The callback of a purchase comes after a popup has thanked the player. It only shows what was given, with
//   GlobalRewards::ShowGiven, and never gives, counts or marks anything.
// - Always pass a callback. A payment without one counts as one of an earlier run: it isn't tracked, and the home shows its goods.
// - A payment is confirmed to the store only when its goods are saved. If the game is killed before, the store reports it again,
//   and the goods are given once.
// - While another account plays on this device, a payment is neither given nor confirmed.
#pragma once
#include "framework/core/ISaveData.h"
#include "menus/widgets/GlobalRewards.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IapBuyLiveOpsInfo.h"
#include "shop/store/PackSale.h"
#include "shop/store/Payment.h"

class CoinsOnTheWay;
enum class eUserAuthenType : int;
struct PaidGoods;

class GameIAP : public IAPManager, public ISaveData {
  FIELDS(GameIAP)
  static constexpr InstanceOf<GameIAP> I{};
  static GameIAP* FindInstance() { return static_cast<GameIAP*>(IAPManager::FindInstance()); }

  // ---- Buying
  // The answer: bought or not, and the pack's name or the reason. Without a network a popup says so; of a payment that takes
  // its time the player is told, also when he asks for the pack again meanwhile.
  static void PurchaseItem(const PackageInfo* packInfo, Action<bool, std::string> callback, const std::string& location,
                           eDynamicEventType eventType, eIAPLiveOpsType type, const PackSale& sale = {});
  // Gives a pack that was paid in another way, with coins or watched ads, in the frame in which it was paid.
  static void UnlockPack(const PackageInfo& pack, const PackSale& sale = {}, eDynamicEventType eventType = {});
  // The same for what the store does not sell, coins and gifts.
  static void GiveSale(const PackSale& sale, eDynamicEventType eventType);
  // The coins of the purchase whose callback is running: counters don't show them yet. GlobalRewards::ShowGiven lets them land.
  static std::shared_ptr<CoinsOnTheWay> TakeCoins() { return std::exchange(coinsOnTheWay, {}); }
  static inline std::string PaidBy;  // the transaction whose goods are being given; none when they were paid in another way
  static inline constinit Event<const std::string&, const IapBuyLiveOpsInfo&> OnPurchaseSuccess;  // paid and given; the pack's name

  static inline bool isDontShowRate = false;  // the seller asks for a rating itself, by CheckShowRatePopup
  static void CheckShowRatePopup(bool isDontShowRate, bool isDelay, Action<> callback);
  static inline bool AlreadyRefreshFirstTime = true;

  // Where a pack of this name belongs when the shop sells it.
  static eIAPLiveOpsType GetIapLiveOpsType(const std::string& packageName, eDynamicEventType& eventType);
  static bool CheckStarterDynamic(const std::string& packName);

  // ---- Reward lines
  static bool IsBooster(const std::string& rewardName);
  // A pack's own lines, as records.
  static std::vector<PrimitiveRewardInfo> RewardsOf(const PackageInfo& pack);
  // All that a pack brings when it is sold so.
  struct Goods {
    bool removesAds = false;
    std::vector<PrimitiveRewardInfo> own;  // the pack's lines, where the sale names no rewards
    int coins = 0;  // in all of it
  };
  static Goods GoodsOf(const PackageInfo& pack, const PackSale& sale);
  static std::vector<PrimitiveRewardInfo> GoodsOf(const PaidGoods& paid);
  // A payment of the player's other progress: its goods are his here, too. No new sale, and no subscription: the store reports
  // those to each device.
  void GiveAgain(const PaidGoods& paid);
  // Another progress takes the place of this one: what had arrived in it, and wasn't shown yet, is gone with it, or is given again.
  void ForgetArrived();
  // The progress here is the account's now, and so is what a guest has ordered in it.
  void OnAgreed();
  // The servers don't know the account here any more. Nobody can sign in with it again, so whoever plays on gets what it has ordered.
  void ForgetAccount();
  // Another one plays: what he has paid for is given.
  void OnPlayerChanged();
  // He deletes his data. What others have ordered on this device still comes to them.
  void KeepOrdersOfOthers();
  static std::optional<PrimitiveRewardInfo> RevertRewardNameToRewardInfor(const std::string& rewardName, int rewardAmount);

  void Awake() override;
  void Update() override;
  void OnIAPPackRefreshed() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { isLoaded = true; }
  void RegisterSaveData() override;

  // A pack that was asked for, and not yet paid.
  struct Order {
    FIELDS(Order)
    std::string name;  // older games gave them none
    IapBuyLiveOpsInfo info;
    PackSale sale;
    std::string account;  // whose progress was played; none: a guest's, until he has signed in
  };
  struct SaveData {
    FIELDS(SaveData)
    std::vector<Order> orders;  // the newest last
    std::vector<std::string> transactions;  // given, but not yet confirmed
    bool hasArrived = false;  // a payment of an earlier run, of which the player doesn't know yet
    std::vector<PrimitiveRewardInfo> arrived;  // what such payments gave
  } saveData;

 private:
  using Answer = Action<bool, std::string>;
  // Who has ordered something in this run.
  struct Buyer {
    std::string storeId;
    Answer answer;
    bool paysLater = false;  // he knows, and the seller is free again
  };

  void OnPurchaseSucceededEvent(const Payment& payment) override;
  void OnPurchaseFailedEvent(const std::string& order, const std::string& message) override;
  void OnPurchasePendingEvent(const std::string& order) override;
  void OnUserTypeChanged(eUserAuthenType type);
  const Buyer* BuyerOf(const std::string& storeId) const;
  Task<> SendOrder(std::string order, std::string packName, std::string location);
  Task<> Deliver();
  const PackageInfo* AsOwned(const PackageInfo* pack) const;
  Order* FindOrder(const Payment& payment);
  std::optional<Order> TakeOrder(const Payment& payment);
  void DropOrder(const std::string& name);
  bool IsOfAnother(const Payment& payment);
  // Gives what was paid; what the player is told when all is saved.
  Action<> Complete(const Payment& payment);
  static void Give(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static void GiveSale(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static void RemoveAds();
  void NoteArrived(const std::vector<PrimitiveRewardInfo>& goods);
  static Routine CRShowArrivedAtHome();  // once
  static Routine CRShowArrivedNow();
  Task<> ShowSuccess(Answer answer, std::string packName, std::shared_ptr<CoinsOnTheWay> coins, bool cardsWait);
  Routine CRCheckShowRating(bool isSubscription);

  bool isLoaded = false, isDelivering = false;
  std::vector<Payment> cachePurchasePack;  // paid, and still to be given
  std::vector<Payment> paidByOthers;  // these wait until somebody else plays
  Map<std::string, Buyer> waiting;  // by order
  static inline std::shared_ptr<CoinsOnTheWay> coinsOnTheWay;
  RoutineHandle crCheckShowRating;
};
