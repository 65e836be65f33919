// GameIAP.h: the one way to buy packs.
//
//   GameIAP::PurchaseItem(pack, Do(this, [=](bool bought, const std::string&) { if (bought) ShowRewards(); }), identifier,
//                         eDynamicEventType::Endless, eIAPLiveOpsType::Offer,
//                         {.content = row.id, .rewards = row.rewards, .reason = eTEarnLocation::endless});
//
// What the player saw is kept as an order before the store is asked, and given as soon as it is paid, in this run or a later
// one: by GrantPack of the event's manager, whose OnPackBought sets the mark, or else as the PackSale says. The pack's own
// reward lines count only when the sale names no rewards; "RemoveAds" always does. So the callback of a purchase only shows,
// with GlobalRewards::ShowGiven: it never gives, counts or marks anything. It comes after a popup has thanked the player, never in
// a later run. Always pass one: a payment without is taken for one of an earlier run, without tracking. What such a payment has
// brought is shown at home.
//
// A payment is confirmed to the store only when its goods are saved. Killed at any moment before, the store reports it again,
// and the goods are given once.
#pragma once
#include "framework/core/ISaveData.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IapBuyLiveOpsInfo.h"
#include "shop/store/PackSale.h"
#include "menus/widgets/GlobalRewards.h"

class CoinsOnTheWay;
struct PaidGoods;

struct IapConfigExt {
  FIELDS(IapConfigExt)
  std::string Key;  // name of a pack
  int Count = 0;    // of ads
};

class GameIAP : public IAPManager, public ISaveData {
  FIELDS(GameIAP)
  static constexpr InstanceOf<GameIAP> I{};
  static GameIAP* FindInstance() { return static_cast<GameIAP*>(IAPManager::FindInstance()); }

  // ---- Packs by name
  static constexpr const char *WeekendSale = "Weekend Sale", *StarterBundle = "Starter Bundle", *PopBundle = "Pop Bundle",
                              *GreateBundle = "Greate Bundle", *MightyBundle = "Mighty Bundle", *SuperiorBundle = "Superior Bundle",
                              *LegendaryBundle = "Legendary Bundle", *RemovePopupAds = "Remove Pop-up-Ads",
                              *CoinPack1 = "Coin Pack 1", *CoinPack2 = "Coin Pack 2", *CoinPack3 = "Coin Pack 3",
                              *CoinPack4 = "Coin Pack 4", *CoinPack5 = "Coin Pack 5", *CoinPack6 = "Coin Pack 6",
                              *RemovePopupAdsSale = "Remove Pop-up-Ads Sale", *PiggyBank = "Piggy Bank",
                              *SubScriptionWeek = "SubScription Week", *SubScriptionMonth = "SubScription Month",
                              *SubScriptionYear = "SubScription Year", *SubScriptionWeekDeal = "SubScription Week Deal",
                              *SubScriptionMonthDeal = "SubScription Month Deal", *SubScriptionYearDeal = "SubScription Year Deal",
                              *MissionPass = "Mission Pass", *NoelPack1 = "Noel Pack 1", *NoelPack2 = "Noel Pack 2",
                              *NoelPack3 = "Noel Pack 3", *LightingBundle = "Lighting Bundle", *DynamicBundle = "Dynamic Bundle",
                              *Endless1 = "Endless 1", *Endless2 = "Endless 2", *Endless3 = "Endless 3", *PickOne1 = "PickOne 1",
                              *PickOne2 = "PickOne 2", *PickOne3 = "PickOne 3", *PickOne = "PickOne {0}",
                              *PickOneAll = "Pick One All Bundle", *FestivalBundle = "Festival Bundle",
                              *DailyBonusAds = "Daily Bonus Ads", *TeamGiftOfferGold = "Team Gift Offer Gold",
                              *TeamGiftOfferSilver = "Team Gift Offer Silver", *TeamGiftOfferBrozen = "Team Gift Offer Brozen",
                              *MaxedOutPiggyBank = "Maxed Out", *RemoveAdsSpecial = "Remove Ads Special",
                              *RemoveAdsNormal = "Remove Ads Normal", *Cute7Days = "Cute 7 Days", *Noble7Days = "Noble 7 Days",
                              *Majestic7Days = "Majestic 7 Days", *AllInOne1 = "All In One 1", *AllInOne2 = "All In One 2",
                              *AllInOneBoth = "All In One Both", *LevelClear = "Level Clear Bundle",
                              *ProgressPack = "Progress Bundle", *DontGiveUp = "Dont Give Up Bundle",
                              *HardLevel = "Hard Level Bundle", *LuckyDraw = "Lucky Draw Bundle", *TeamPackOffer1 = "Team Pack 1",
                              *TeamPackOffer2 = "Team Pack 2", *SpecialOffer = "Conversion Offer";
  static constexpr const char* ArrayWelcomeBackPack[] = {"Welcome Back 1", "Welcome Back 2"};
  static constexpr const char* ArrayPromotionPack[] = {"Promotion Pack 1", "Promotion Pack 2"};
  static constexpr const char* ArrayPackDay[] = {"Pack Day 1", "Pack Day 2", "Pack Day 3", "Pack Day 4",
                                                 "Pack Day 5", "Pack Day 6", "Pack Day 7"};
  static constexpr const char* ArrayOnSalePack[] = {"Combo Pack 1", "Combo Pack 2", "Combo Pack 3"};
  static constexpr const char* ArrayEndless2Pack[] = {"Endless Small", "Endless Medium", "Endless Super"};

  // None when the store does not sell it.
  static const PackageInfo* GetPack(const std::string& packageName);
  // Tables may name packs that this store doesn't have.
  static const PackageInfo* GetPackOr(const std::string& packageName, const std::string& usual) {
    const PackageInfo* pack = GetPack(packageName);
    return pack ? pack : GetPack(usual);
  }
  static const PackageInfo* GetPackById(const std::string& storeId);
  static const std::vector<PackageRef>& ListAllPacks();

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

  // ---- Prices
  static std::string GetDisplayPrice(const std::string& packageName);
  static std::string GetDisplayPrice(const PackageInfo& info);
  static std::string GetDisplayPrice(const std::string& currency, float amount);
  static double GetPriceConvert(const PackageInfo& info);  // in the reference currency

  // ---- Packs that watched ads can buy, and how many
  static bool IsIAPOfferAds(const std::string& packName);
  static int VideoPrice(const PackageInfo* pack);  // in videos; 0: it isn't sold for them
  static void UpdateIapConfigExt(const Map<std::string, int>& adsCounts);
  static void InitPack();
  static inline std::vector<::IapConfigExt> IapConfigExt;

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
    IapBuyLiveOpsInfo info;
    PackSale sale;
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
  struct Payment {
    std::string storeId, transactionId;
    bool restored;
  };

  void OnPurchaseSucceededEvent(const std::string& storeId, const std::string& transactionId, bool restored) override;
  void OnPurchaseFailedEvent(const std::string& storeId, const std::string& message) override;
  void OnPurchasePendingEvent(const std::string& storeId) override;
  std::optional<Order> TakeOrder(const std::string& storeId);
  // Gives what was paid; what the player is told when all is saved.
  Action<> Complete(const Payment& payment);
  static void Give(const PackageInfo& pack, const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static void GiveSale(const PackSale& sale, eDynamicEventType eventType, const std::string& eventId);
  static void RemoveAds();
  void NoteArrived(const std::vector<PrimitiveRewardInfo>& goods);
  static Routine CRShowArrivedAtHome();  // once
  Task<> ShowSuccess(Answer answer, std::string packName, std::shared_ptr<CoinsOnTheWay> coins, bool cardsWait);
  Routine CRCheckShowRating(bool isSubscription);

  bool isLoaded = false;
  std::vector<PackageRef> listAllPacks;
  std::vector<Payment> cachePurchasePack;  // paid, and still to be given
  Map<std::string, Answer> waiting;  // by store id: asked for in this run
  std::vector<std::string> pending;  // of these, payments that take their time
  static inline std::shared_ptr<CoinsOnTheWay> coinsOnTheWay;
  RoutineHandle crCheckShowRating;
};
