// Offers whose steps open one after another: what opens them, and what becomes of open ones when the offer ends.
#include "cards/CollectionManager.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/files/Files.h"
#include "liveops/EventFixture.h"
#include "offers/combo/OfferOnSalePackManager.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/endless/EventEndlessManager.h"
#include "offers/progress/OfferProgressPackManager.h"
#include "offers/promotion/OfferPromotionManager.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/store/EvaluateUserManager.h"

// Takes offers whose rewards open step by step through whole event windows and checks by the
// player's coins what was paid out. The fixture sets up reward tables; a test schedules a
// seven-day window whose config keys point at them, starts the game and signs in. Payments,
// videos, won levels or passing days then open steps, which are claimed through the offer's
// manager. MoveTo lets time pass in the running game, while NextWindow ends the offer and restarts
// into a later one, where what was still owed must show up in the balance.
struct Steps : EventPlayer {
  static constexpr auto URL = "ConfigURL";
  Steps() {
    // The amounts double from row to row, so a sum tells which rows were paid: 300 can come from
    // milestones 1 and 2 alone.
    files.Set(
        "bonus.csv",
        "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,price\n\n1,4,Coin,100,Item\n2,9,Coin,200,Item\n3,19,Coin,400,Item\n");
    // A stands here twice, and its second row must add nothing: the whole bundle is worth 100 +
    // 200 + 400 = 700, without the 7.
    files.Set(
        "progress.csv",
        "content,target,rewardType,amount,addType\n\nA,0,Coin,100,Item\nA,0,Coin,7,Item\nB,2,Coin,200,Item\nC,5,Coin,400,Item\n");
    files.Set("daily.csv", "id,type,amount,addType\n\n1,Coin,10,Item\n2,Coin,20,Item\n3,Coin,40,Item\n4,Coin,80,Item\n");
    files.Set("pack.csv", "type,amount,addType,adsChina\n\nCoin,1000,Item,18\n");
  }
  static std::string At(const char* file) { return std::string("https://files/") + file; }
  static int Coins() { return GameData::I->Coin(); }
  // Moves the test's clock and the server time together, without a restart, so the running game
  // has to notice the new day by itself.
  void MoveTo(int day) {
    now += day * DAY;
    TimeOnline::UpdateServerTime(now);
  }
  // The order counts: progress is saved while the old window is still the current one, then the
  // clock goes 28 days on, well past its seven days. The list is emptied first, so the restarted
  // game finds the new window alone.
  void NextWindow(const std::string& id, const std::string& type, const DynamicEventKeys& keys) {
    Save();
    now += 28 * DAY;
    list.data.clear();
    Schedule(id, type, 7, keys);
    StartAgain();
    SignIn();
  }
};

TEST_F(Steps, PurchasesOfTheseDaysOpenTheBonus) {
  DynamicEventKeys keys = {{{"RequireType", "IAP"}, {URL, At("bonus.csv")}}};
  Schedule("bonus-1", "PurchaseBonus", 7, keys);
  Start(100);
  Object::Create("Store")->Add<GameIAP>();
  // Looks the manager up at each use instead of keeping a pointer, which might not outlive the
  // restart in NextWindow.
  auto bonus = [] { return PurchaseBonusManager::I.Get(); };
  auto pay = [](float dollars) { EvaluateUserManager::I->SetTotalIAPValue(EvaluateUserManager::I->TotalIAPValue() + dollars); };
  pay(30);
  SignIn();
  EXPECT_FALSE(bonus()->IsAvailable()) << "the store hasn't told its currency";
  GameIAP::I->UpdatePrice(GameIAP::GetPack(GameIAP::CoinPack1)->StoreId(), 1.83, "EUR");
  IAPManager::EventOnIAPPackRefreshed();
  ASSERT_TRUE(bonus()->IsAvailable());
  EXPECT_EQ(bonus()->GetClaimableRewardCount(), 0) << "what he paid before opens nothing";
  EXPECT_TRUE(bonus()->DisplayMoney(9).ends_with(" EUR"));
  // 9.99 reaches the requirements 4 and 9, but not 19. Had the earlier 30 counted, 39.99 would
  // have opened all three.
  pay(9.99f);
  EXPECT_EQ(bonus()->GetUnclaimedMilestones(), (std::vector<int>{1, 2})) << "counted in dollars, whatever he pays with";

  int coins = Coins();
  // Milestone 1 pays its 100 at the first claim, the second claim adds nothing, and 3 is still
  // closed. Milestone 2 is left open on purpose, as the 200 owed later.
  for (int milestone : {1, 1, 3}) bonus()->ClaimPack(milestone);
  EXPECT_EQ(Coins(), coins + 100) << "once, and nothing that is closed";

  MoveTo(8);
  bonus()->CheckAvailable();
  EXPECT_FALSE(bonus()->IsAvailable());
  EXPECT_EQ(bonus()->GetClaimableRewardCount(), 0) << "its button goes";
  EXPECT_GT(bonus()->CountOwed(), 0);
  // Paid after the window has closed. If it counted, milestone 3 would open too, and the next
  // window would bring 600 instead of 200.
  pay(100);
  NextWindow("bonus-2", "PurchaseBonus", keys);
  EXPECT_EQ(Coins(), coins + 300) << "the next one gives what was open, and not what was paid in between";
  EXPECT_TRUE(bonus()->saveData.claimedMilestones.empty());
  EXPECT_EQ(CoinsIn(bonus()->TakeOwed().infos), 200) << "and the home shows it, once";
  EXPECT_EQ(bonus()->CountOwed(), 0);
}

TEST_F(Steps, VideosOpenTheBonusWhereTheyCount) {
  // Here requirementMoney is 0 and the last column holds the thresholds, 2 and 5 videos.
  files.Set(
      "videos.csv",
      "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,price\n\n1,0,Coin,100,Item,2\n2,0,Coin,200,Item,5\n");
  Schedule("bonus-1", "PurchaseBonus", 7, {{{"RequireType", "Ads"}, {URL, At("videos.csv")}}});
  Start(100);
  SignIn();
  // The total is raised before the event is sent, so that listeners already read the new number.
  auto watch = [](int videos) {
    EvaluateUserManager::I->mData.TotalAdsRewardView += videos;
    GameAds::OnWatchAdsSuccess();
  };
  EXPECT_FALSE(PurchaseBonusManager::I->IsAvailable()) << "who has never watched one is not asked";
  watch(3);
  ASSERT_TRUE(PurchaseBonusManager::I->IsAvailable());
  EXPECT_EQ(PurchaseBonusManager::I->GetUnclaimedMilestones(), std::vector<int>{1}) << "the very first ones count";
  watch(2);
  EXPECT_EQ(PurchaseBonusManager::I->GetUnclaimedMilestones(), (std::vector<int>{1, 2}));
}

TEST_F(Steps, WonLevelsUnpackTheBundleOnceItIsBought) {
  DynamicEventKeys keys = {{{"packageName", "Progress Bundle"}, {URL, At("progress.csv")}}};
  Schedule("progress-1", "OfferProgress", 7, keys);
  Start(100);
  SignIn();
  auto bundle = [] { return OfferProgressPackManager::I.Get(); };
  ASSERT_TRUE(bundle()->IsAvailable());
  int coins = Coins();
  for (int i = 0; i < 3; i++) bundle()->OnPreWin();
  EXPECT_TRUE(bundle()->Claim(0).IsEmpty()) << "not bought";
  bundle()->GrantPack({}, bundle()->CurrentEventId());
  EXPECT_EQ(bundle()->GetClaimableRewardCount(), 2) << "levels that were won before count, too";
  // B has been reached by three wins, yet step 1 is refused while step 0 is unclaimed. Then step 0
  // pays 100 once, and step 2 stays shut, as its target is 5.
  for (int step : {1, 0, 0, 2}) bundle()->Claim(step);
  EXPECT_EQ(Coins(), coins + 100) << "in their order, and once";
  // The id must be kept now, because NextWindow replaces the current one and a late payment names
  // the window it was made in.
  std::string sold = bundle()->CurrentEventId();

  NextWindow("progress-2", "OfferProgress", keys);
  EXPECT_EQ(Coins(), coins + 700) << "what he has won, and what was still in it: he has paid for it";
  EXPECT_FALSE(bundle()->isHaveBuyPack());
  bundle()->GrantPack({}, sold);
  EXPECT_EQ(Coins(), coins + 1400) << "paid so late that no level could count: all of it";
  EXPECT_FALSE(bundle()->isHaveBuyPack());
  // The first purchase unpacks the bundle and pays nothing yet; the second can't unpack it again,
  // so its 700 come at once.
  for (int i = 0; i < 2; i++) bundle()->GrantPack({}, bundle()->CurrentEventId());
  EXPECT_EQ(Coins(), coins + 2100) << "paid twice: one to unpack, one at once";
}

TEST_F(Steps, TheLastBundleBringsTheChestHoweverLateItIsPaid) {
  files.Set("combo.csv",
            "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\nB,Coin,1,Item,1\nBonus,Coin,100,Item,0\n");
  DynamicEventKeys keys = {{{URL, At("combo.csv")}}};
  Schedule("combo-1", "ComboPack", 7, keys);
  Start(100);
  SignIn();
  auto combo = [] { return OfferOnSalePackManager::I.Get(); };
  ASSERT_TRUE(combo()->IsAvailable());
  int coins = Coins();
  std::string sold = combo()->CurrentEventId();
  NextWindow("combo-2", "ComboPack", keys);
  ASSERT_NE(combo()->CurrentEventId(), sold);
  // The coin of A itself doesn't appear in the sum: GrantPack is expected to add what a purchase
  // sets free, here the Bonus row once A and B are both there.
  combo()->GrantPack({.content = "A"}, sold);
  EXPECT_EQ(Coins(), coins) << "one is missing";
  for (int i = 0; i < 2; i++) combo()->GrantPack({.content = "B"}, sold);
  EXPECT_EQ(Coins(), coins + 100) << "once";
  EXPECT_FALSE(combo()->GetClaimed("B")) << "the new window sells it";
}

TEST_F(Steps, GiftsThatAPaidPackHasOpenedOutliveTheirOffer) {
  // Pack A opens the gifts G and H, while B opens none. H has two rows, so the card 109 comes
  // along with its 200 coins.
  files.Set("gifts.csv",
            "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nA,true,Coin,1,Item,-1\nB,true,Coin,1,Item,-1\n"
            "G,false,Coin,100,Item,-1\nH,false,Coin,200,Item,-1\nH,false,,,,109\n");
  // Packs are named by index from zero, so "2" is milestone 3, a paid one. It opens the free steps
  // up to the next paid one: 100 + 200.
  files.Set(
      "train.csv",
      "milestone,reward1Type,reward1Amount,reward1AddType,payType,payAdditionalInfo,chinaAdsCount\n\n1,Coin,7,Item,Free\n2,Coin,7,Item,Free\n"
      "3,Coin,1,Item,IAP,Endless 1\n4,Coin,100,Item,Free\n5,Coin,200,Item,Free\n6,Coin,1,Item,IAP,Endless 2\n7,Coin,7,Item,Free\n");
  files.Set(
      "ladder.csv",
      "content,amountContent,title,rewardType,amount,addType,adsChina\n\nFREE_1,,,Coin,7,Item,0\nIAP_1,Endless Small,,Coin,1,Item,0\n"
      "FREE_2,,,Coin,100,Item,0\nFREE_3,,,Coin,200,Item,0\nADS_1,2,,Coin,1,Item,0\nFREE_4,,,Coin,7,Item,0\n");
  // In the first row A has opened G and H and G is taken, so the next window gives H's 200. A
  // second A, paid late, brings both again: 300. Free steps that no paid pack has opened are lost,
  // hence the zeros.
  struct {
    const char *type, *table;
    std::vector<const char*> taken;
    int given;
    const char* late;  // paid in the next window
    int lateGiven;
  } const offers[] = {{"PromotionPack", "gifts.csv", {"A", "G"}, 200, "A", 300},
                      {"PromotionPack", "gifts.csv", {"B"}, 0, "B", 0},
                      {"Endless", "train.csv", {"0", "1", "2", "3"}, 200, "2", 300},
                      {"Endless", "train.csv", {"0"}, 0, "5", 7},
                      {"Endless2", "ladder.csv", {"FREE_1", "IAP_1", "FREE_2"}, 200, "IAP_1", 300},
                      {"Endless2", "ladder.csv", {"FREE_1"}, 0, "ADS_1", 7}};
  Start(100);
  int window = 0;
  for (const auto& offer : offers) {
    SCOPED_TRACE(std::string(offer.type) + " " + offer.taken.back());
    DynamicEventKeys keys = {{{"Theme_Type", "Default"}, {URL, At(offer.table)}}};
    auto manager = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(offer.type)); };
    NextWindow("window-" + std::to_string(++window), offer.type, keys);
    ASSERT_TRUE(manager()->IsAvailable());
    std::string sold = manager()->CurrentEventId();
    for (const char* pack : offer.taken) manager()->GrantPack({.content = pack}, sold);
    // Read after the packs are taken, so that the difference shows what the change of window alone
    // has brought.
    int coins = Coins();
    NextWindow("window-" + std::to_string(++window), offer.type, keys);
    EXPECT_EQ(Coins(), coins + offer.given);
    manager()->GrantPack({.content = offer.late}, sold);
    EXPECT_EQ(Coins(), coins + offer.given + offer.lateGiven) << "nobody could open them any more";
  }
  EXPECT_TRUE(CollectionManager::I->HasCard(109));

  // Another pack stands first by now, or an older game has noted the purchase.
  NextWindow("promotion", "PromotionPack", {{{"Theme_Type", "Default"}, {URL, At("gifts.csv")}}});
  OfferPromotionManager& promotion = *OfferPromotionManager::I;
  promotion.GrantPack({.content = "A"}, promotion.CurrentEventId());
  // The opened gifts must not depend on which pack is first in the list now.
  std::ranges::swap(promotion.listConfig[0], promotion.listConfig[1]);
  EXPECT_EQ(promotion.CountOpen(), 2);
  // Without the saved flag, the noted purchase of A has to be enough to tell that both gifts are
  // open.
  promotion.saveData.areGiftsOpen.reset();
  EXPECT_EQ(promotion.CountOpen(), 2);
}

TEST_F(Steps, EachDayOpensAVideoAlsoInARunningGame) {
  DynamicEventKeys keys = {{{"packageName", "Daily Bonus Ads"}, {URL, At("daily.csv")}, {"ConfigPackURL", At("pack.csv")}}};
  Schedule("daily-1", "DailyBonusAds", 7, keys);
  Start(100);
  SignIn();
  auto daily = [] { return EventDailyAdsBonusManager::I.Get(); };
  ASSERT_TRUE(daily()->IsAvailable());
  int coins = Coins();
  // Step 1 is refused before step 0, a repeated 0 pays nothing, then 1 follows: 10 + 20. Step 2
  // has to wait for the next day.
  for (int step : {1, 0, 0, 1, 2}) daily()->Claim(step);
  EXPECT_EQ(Coins(), coins + 30) << "two on the first day, in their order";
  MoveTo(1);
  // Gives the running game time to notice the new day; there is no restart or sign-in before the
  // check.
  Bed::Run(2);
  EXPECT_EQ(daily()->indexData(), 3) << "midnight has passed while he plays";
  EXPECT_EQ(daily()->GetClaimableRewardCount(), 1);
  StartAgain();
  SignIn();
  EXPECT_EQ(daily()->indexData(), 3) << "the same day";

  // Notes a purchase in the middle of the window: it must not close the offer that is already
  // running, but it does keep the next one away.
  GameData::I->Data.PurchaseData.Set("Coin Pack 1", 1);
  daily()->CheckAvailable();
  EXPECT_TRUE(daily()->IsAvailable()) << "who pays meanwhile keeps it";
  NextWindow("daily-2", "DailyBonusAds", keys);
  EXPECT_FALSE(daily()->IsAvailable()) << "who has paid before never sees it";
}
