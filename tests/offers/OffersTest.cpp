// What no short visit to an offer shows: which cards are chosen, a week that was paid for, and what tables give for their price.
#include "cards/CollectionConfigs.h"
#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "liveops/EventFixture.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/allinone/OfferAllInOneManager.h"
#include "offers/combo/OfferOnSalePackManager.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/dontgiveup/OfferDontGiveUpManager.h"
#include "offers/endless/EventEndlessManager.h"
#include "offers/endless2/EventEndless2Manager.h"
#include "offers/levelclear/OfferLevelClearManager.h"
#include "offers/pickone/PickOneManager.h"
#include "offers/progress/OfferProgressPackManager.h"
#include "offers/promotion/OfferPromotionManager.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "offers/sevendays/Offer7DaysPackManger.h"
#include "offers/supersale/OfferSuperSaleManager.h"
#include "offers/welcomeback/OfferWelcomeBackManager.h"
#include "services/store/IAPPackages.h"
#include "support/TableRules.h"
#include "support/Tuned.h"

// The tests put offers into the event calendar, start the game with a signed-in player, and then
// move the server's time to see what the managers offer, remember and pay. ScheduleOffer serves a
// table and enters an event that refers to it, so it comes before the start. Tests that need a
// second window save, move now by 28 days, empty the calendar, schedule the successor and start
// again. The last two tests need no calendar: they read the tables and weigh their rewards against
// store prices, both counted in coins by Worth.
struct Offers : EventPlayer {
  // The table's name is used twice, for the served file and for the event's ConfigURL, so the
  // calendar points at what is served.
  void ScheduleOffer(const std::string& id, const std::string& type, const std::string& table, int days) {
    ServeTables({table});
    Schedule(id, type, days, {{{"ConfigURL", "https://files/" + table + ".csv"}}});
  }
};

TEST_F(Offers, ThePlayerMayPickTheBestCardsThatHeLacks) {
  ScheduleOffer("pick-1", "PickOne", "pickone", 4);
  Start();
  SignIn();
  ASSERT_TRUE(PickOneManager::I->IsAvailable());
  const std::vector<int> missing = {101, 104, 106, 107, 109};  // 1, 2, 3, 3 and 5 stars
  // The player gets every other card, which leaves just these five to choose from.
  for (const auto& [id, card] : CollectionSetCardConfig::I->cardDict)
    if (!std::ranges::count(missing, id)) CollectionManager::I->IncreaseCardQuantity(id);
  ASSERT_TRUE(PickOneManager::I->TryPrepareCardsForPacks());
  // The three with the most stars are taken: 5, 3 and 3. The one with five stars stands last, and
  // 101 and 104, with 1 and 2 stars, are left out.
  EXPECT_EQ(PickOneManager::I->saveData.cachedCardIds, (std::vector<int>{107, 106, 109}));
  // He now owns 109, so a fresh choice would drop it. Preparing again must keep the cached choice.
  CollectionManager::I->IncreaseCardQuantity(109);
  ASSERT_TRUE(PickOneManager::I->TryPrepareCardsForPacks());
  EXPECT_EQ(PickOneManager::I->saveData.cachedCardIds.back(), 109) << "it stays as it was shown";
}

TEST_F(Offers, VideosThatWereWatchedForAPackCountInTheNextWindow) {
  ScheduleOffer("pick-1", "PickOne", "pickone", 4);
  ScheduleOffer("ladder-1", "Endless2", "endless2", 4);
  Start(100);
  SignIn();
  constexpr int PRICE = 3;
  // The price is three videos, so the first one is counted but buys nothing, and the result is
  // false.
  for (const char* pack : {"0", PickOneManager::ALL}) EXPECT_FALSE(PickOneManager::I->CountVideoFor(pack, PRICE)) << pack;
  // The free step is taken first, so the ladder has progress that the next window must not
  // inherit.
  EventEndless2Manager::I->OnPackBought({.content = "FREE_1"});
  EXPECT_FALSE(EventEndless2Manager::I->CountVideoFor("IAP_3", PRICE));
  Save();
  // The first windows lasted 4 days, so 28 days later both are over. The list is emptied as well,
  // which leaves only the new events in the calendar.
  now += 28 * DAY;
  list.data.clear();
  ScheduleOffer("pick-2", "PickOne", "pickone", 4);
  ScheduleOffer("ladder-2", "Endless2", "endless2", 4);
  StartAgain();
  SignIn();
  ASSERT_TRUE(PickOneManager::I->CurrentEventId().starts_with("pick-2"));
  for (const char* pack : {"0", PickOneManager::ALL}) EXPECT_EQ(PickOneManager::I->VideosFor(pack), 1) << pack;
  ASSERT_TRUE(EventEndless2Manager::I->CurrentEventId().starts_with("ladder-2"));
  EXPECT_EQ(EventEndless2Manager::I->VideosFor("IAP_3"), 1);
  // The watched video has come along, but the steps taken have not: the new ladder begins at its
  // foot.
  EXPECT_EQ(EventEndless2Manager::I->Taken(), 0);
}

TEST_F(Offers, AWeekThatWasPaidForIsGiven) {
  ScheduleOffer("week-1", "Offer7DaysPack", "sevendays", 8);
  Start(100);
  SignIn();
  auto week = [] { return Offer7DaysPackManger::I.Get(); };
  ASSERT_TRUE(week()->IsAvailable());
  PackSale sale;
  sale.content = "Noble";
  week()->GrantPack(sale, week()->CurrentEventId());
  // The coins are read after the grant, so what the pack gives at once is already in them and only
  // daily parts show up as a difference.
  const int coins = GameData::I->Coin(), daily = Tuned::Number("sevendays.csv/Noble,Daily,Coin");
  // The column given is a running total since the purchase, not the gain of one visit. On day 4 it
  // is 2 parts, one from day 1 and one from today, though days 2 and 3 went by without a visit.
  struct {
    int day, given;
    const char* why;
  } const visits[] = {{0, 0, "the first day has its own"},
                      {1, daily, ""},
                      {1, daily, "once a day"},
                      {4, 2 * daily, "one part, however long he was away"}};
  for (const auto& visit : visits) {
    // The day is added to a now that stays put, so the visits are offsets from the same start and
    // do not add up.
    TimeOnline::UpdateServerTime(now + visit.day * DAY);
    week()->ClaimDay();
    EXPECT_EQ(GameData::I->Coin(), coins + visit.given) << "day " << visit.day << ": " << visit.why;
  }
  // This is one video of 60 towards another pack. It is looked for again in the next window.
  EXPECT_FALSE(week()->CountVideoFor("Majestic", 60));
  Save();
  now += 28 * DAY;
  list.data.clear();
  ScheduleOffer("week-2", "Offer7DaysPack", "sevendays", 8);
  StartAgain();
  SignIn();
  // Two parts were claimed, on days 1 and 4. Days 2 and 3 were missed and 5 and 6 were still to
  // come, so 2 + 2 + 2 = 6, paid without another claim.
  EXPECT_EQ(GameData::I->Coin(), coins + 6 * daily) << "the next one pays the two days that are left, and the two that he missed";
  // The old purchase must be cleared once it is settled, or the new week would count as paid for.
  EXPECT_EQ(week()->saveData.offerType, eOffer7DaysType::None);
  EXPECT_EQ(week()->VideosFor("Majestic"), 1) << "where videos pay, he goes on with the next pack";
}

TEST_F(Offers, TheGreetingAfterALongAbsenceWaitsUntilItCanCome) {
  ScheduleOffer("back-1", "WelcomeBack", "welcomeback", 8);
  Start(100);
  SignIn();
  OfferWelcomeBackManager& back = *OfferWelcomeBackManager::I;
  ASSERT_TRUE(back.IsAvailable());
  // The last date is set 30 days back, so the player counts as having been away.
  back.saveData.saveDateWelcomeBackPack = now - 30 * DAY;
  // It passes through the home's start as a real visit does, and only then asks whether the
  // greeting is due.
  auto comesHomeOn = [&](int day) {
    TimeOnline::UpdateServerTime(now + day * DAY);
    Home::OnStartPass();
    return back.HasBeenAway();
  };
  EXPECT_TRUE(comesHomeOn(0));
  // His last visit was just a day ago, but the greeting is still owed. Coming home alone must not
  // use it up; only SetDateNow does.
  EXPECT_TRUE(comesHomeOn(1)) << "the game was closed before the greeting";
  back.SetDateNow();
  EXPECT_FALSE(comesHomeOn(2)) << "it has come";
}

TEST_F(Offers, TheNextDaysSaleComesAtMidnight) {
  ScheduleOffer("sale-1", "SuperSale", "supersale", 7);
  Start(100);
  SignIn();
  ASSERT_TRUE(OfferSuperSaleManager::I->IsAvailable());
  OfferSuperSaleManager& sale = *OfferSuperSaleManager::I;
  EXPECT_EQ(sale.IndexToday(), 0);
  // One of twelve videos is counted for the first day's pack, which does not buy it.
  EXPECT_FALSE(sale.CountVideoFor(sale.currentPackToday(), 12));
  TimeOnline::UpdateServerTime(now + DAY);
  // The game is not started again here: the manager has to notice the new day while time runs.
  Bed::Run(2);
  EXPECT_EQ(sale.IndexToday(), 1) << "also in a running game";
  // The pack on sale is a different one now, yet the video from yesterday is found under its name.
  EXPECT_EQ(sale.VideosFor(sale.currentPackToday()), 1) << "it counts for whichever pack is on sale";
}

TEST_F(Offers, EachTwentiethLevelIsCelebratedOnceForThreeHours) {
  ScheduleOffer("clear-1", "OfferLevelClear", "levelclear", 8);
  Start(100);
  SignIn();
  // Minutes are counted from the start, not from the visit before. Level 100 opens 180 minutes at
  // minute 0, so 179 is inside and 181 is outside, and winning it again at 179 adds nothing. Level
  // 120 opens a new window at 181, which lasts until 361: level 80 still finds it at 182 and no
  // longer at 362.
  struct {
    int level, minutes;
    bool isThere;
    const char* why;
  } const visits[] = {{99, 0, false, ""},
                      {100, 0, true, ""},
                      {100, 179, true, "won once more"},
                      {100, 181, false, "which gives no new time"},
                      {120, 181, true, ""},
                      {80, 182, true, "an older one has the time that is left"},
                      {80, 362, false, ""}};
  for (const auto& visit : visits) {
    TimeOnline::UpdateServerTime(now + visit.minutes * 60);
    Bed::Run(1.5);
    EXPECT_EQ(OfferLevelClearManager::I->CheckShowPopup(visit.level), visit.isThere)
        << visit.level << ", minute " << visit.minutes << " " << visit.why;
  }
}

TEST_F(Offers, HelpIsSoldFiveTimesAndCountsGivingUp) {
  ScheduleOffer("help-1", "OfferDontGiveUp", "dontgiveup", 28);
  Start(100);
  SignIn();
  // An empty set of remote values leaves the offer with its defaults, which the first counts below
  // rely on.
  GameRemoteConfig::I->SetData("{}");
  auto help = [] { return OfferDontGiveUpManager::I.Get(); };
  // The result is the number of the question that got a yes. The loop asks at most eight times, so
  // 9 means that all eight were refused.
  auto timesUntilOffered = [&] {
    OfferTurn::BeginLevel();
    int times = 1;
    while (times < 9 && !help()->CheckShowPopup()) times++;
    return times;
  };
  EXPECT_EQ(timesUntilOffered(), 2);
  EXPECT_EQ(timesUntilOffered(), 9) << "once a day";
  TimeOnline::UpdateServerTime(now + DAY);
  // Refused questions keep the count going. The first offer came at question 2 and eight refusals
  // followed, so this is question 11, and the next offer is at 14. Both fit a rhythm of three that
  // starts at 2: 2, 5, 8, 11, 14.
  EXPECT_EQ(timesUntilOffered(), 1) << "they were counted all the same";
  TimeOnline::UpdateServerTime(now + 2 * DAY);
  EXPECT_EQ(timesUntilOffered(), 3);
  // With -1 there is no rhythm to wait for, and the first question of the day is enough.
  GameRemoteConfig::I->SetData(R"({"loseOfferLoopTime":-1})");
  TimeOnline::UpdateServerTime(now + 3 * DAY);
  EXPECT_EQ(timesUntilOffered(), 1) << "after each defeat";
  PackSale sale = help()->Offer("").sale;
  // Availability is asked before each purchase and once more after the last, so both a limit that
  // is too low and one that is too high would show.
  for (int bought = 0; bought < OfferDontGiveUpManager::maxBuy; bought++) {
    EXPECT_TRUE(help()->IsAvailable()) << bought;
    help()->GrantPack(sale, help()->CurrentEventId());
  }
  EXPECT_FALSE(help()->IsAvailable());
}

TEST_F(Offers, OneADayComesAroundLevels) {
  Start(100);
  SignIn();
  using enum eDynamicEventType;
  EXPECT_TRUE(OfferTurn::TakeAtLevel(HardLevel));
  for (int level = 0; level < 3; level++) {
    // A new level must not renew the turn that the hard level's offer has taken for the day; only
    // the next date does.
    OfferTurn::BeginLevel();
    EXPECT_FALSE(OfferTurn::TakeAtLevel(OfferLevelClear)) << "of all kinds together";
  }
  TimeOnline::UpdateServerTime(now + DAY);
  EXPECT_TRUE(OfferTurn::TakeAtLevel(OfferLevelClear));
}

// ---- Tables

// In coins, for one thing, pack of cards, or 15 minutes.
static double Worth(const std::vector<PrimitiveRewardInfo>& rewards) {
  using enum ePrimitiveRewardType;
  static const Map<ePrimitiveRewardType, double> WORTH = {{Coin, 1}, {Silver, 100}, {Gold, 200}, {Diamond, 400}};
  double worth = 0;
  for (const PrimitiveRewardInfo& reward : rewards) {
    // Timed rewards hold seconds: 3600 / 900 * 180 makes an hour worth 720 coins. They are sorted
    // out first, because a timed booster is also of a booster type and its seconds would otherwise
    // be converted like a number of pieces.
    if (IsAddTime(reward.AddType)) worth += reward.Amount / 900. * 180;
    else if (!IsBoosterType(reward.Type)) worth += reward.Amount * WORTH.At(reward.Type);
    else
      worth += ConfigConvertBoosterToCoin::ConvertBoosterToCoin(ConvertToBoosterType(reward.Type), reward.AddType, reward.Amount,
                                                                GameConfig::I->configConvertBoosterToCoin->records);
  }
  return worth;
}

TEST_F(Offers, HoldWhatTheirPriceIsWorth) {
  Start();
  // The second argument is there only for its type, from which Row is deduced. It spares the
  // callers the clumsy syntax for naming a template argument of a lambda.
  auto rows = []<class Row>(const char* table, Row) { return DynamicEventConfigHandler::ConvertCsvToData<Row>(Table(table)); };
  // The list is taken by value, so rows can be erased here without touching the caller's. cards,
  // for one, is passed as a named list.
  auto of = [](auto list, auto wanted) {
    std::erase_if(list, [&](const auto& row) { return !wanted(row); });
    return GetRewards(list);
  };
  auto all = [](const auto&) { return true; };
  std::vector<PrimitiveRewardInfo> endless, pickOne;
  for (const auto& row : rows("endless", EventEndlessManager::PackInfo()))
    std::ranges::copy(row.Rewards(), std::back_inserter(endless));
  for (const auto& row : rows("pickone", PickOneManager::PackInfo())) std::ranges::copy(row.Rewards(), std::back_inserter(pickOne));
  auto cards = rows("promotion", ConfigOfferPromotion());
  // Only rows with a negative cardId are weighed for this offer.
  std::vector<PrimitiveRewardInfo> promotion = of(cards, [](const auto& row) { return row.cardId < 0; });
  std::vector<PrimitiveRewardInfo> week = of(rows("sevendays", Offer7DaysPackConfig()), [](const auto& row) {
    return row.offerType == eOffer7DaysType::Noble && row.offerRewardType == eOffer7DaysRewardType::Now;
  });
  std::vector<PrimitiveRewardInfo> day = of(rows("sevendays", Offer7DaysPackConfig()), [](const auto& row) {
    return row.offerType == eOffer7DaysType::Noble && row.offerRewardType == eOffer7DaysRewardType::Daily;
  });
  // The week is worth what Noble gives at once plus its daily part maxDaily times, as if no day
  // were lost.
  for (int i = 0; i < Offer7DaysPackManger::maxDaily; i++) std::ranges::copy(day, std::back_inserter(week));
  auto noAds = [&](const char* pack) {
    return of(rows("removeads", ConfigOfferRemoveAdsRecord()), [=](const auto& row) { return row.packageName == pack; });
  };
  auto dayOf = [&](const char* pack) {
    return of(rows("supersale", ConfigOfferSuperSaleRecord()), [=](const auto& row) { return row.content == pack; });
  };

  std::vector<PrimitiveRewardInfo> daily;
  for (const auto& row : rows("dailyads_pack", ConfigEventDailyAdsBonusPackRecord())) daily.push_back(row.Reward());

  struct {
    const char* what;
    std::vector<PrimitiveRewardInfo> rewards;
    std::vector<const char*> packs;  // of the store, which together bring them
    // This is the intended worth of the rewards divided by the price of all the packs named, both
    // in coins.
    double times;
  } const offers[] = {
      {"the train", endless, {"Endless 1", "Endless 2", "Endless 3"}, 2.5},
      {"the ladder",
       of(rows("endless2", ConfigEventEndless2Record()), all),
       {"Endless Small", "Endless Medium", "Endless Super"},
       2.5},
      {"pick one, all", pickOne, {"Pick One All Bundle"}, 3},
      {"bonus gifts", promotion, {"Promotion Pack 1", "Promotion Pack 2"}, 3},
      {"combo", of(rows("combo", ConfigOfferOnSalePackRecord()), all), {"Combo Pack 1", "Combo Pack 2", "Combo Pack 3"}, 3},
      {"all in one", of(rows("allinone", OfferAllInOneConfig()), all), {"All In One Both"}, 3},
      {"super sale, first day", dayOf("Pack Day 1"), {"Pack Day 1"}, 2},
      {"super sale, last day", dayOf("Pack Day 7"), {"Pack Day 7"}, 3},
      {"seven days", week, {"Noble 7 Days"}, 3},
      {"daily cinema", daily, {"Daily Bonus Ads"}, 2},
      {"progress", of(rows("progress", OfferProgressPackConfig()), all), {"Progress Bundle"}, 3},
      {"progress, at once",
       of(rows("progress", OfferProgressPackConfig()), [](const auto& row) { return row.target == 0; }),
       {"Progress Bundle"},
       1},
      {"welcome back", of(rows("welcomeback", ConfigOfferWelcomeBackRecord()), all), {"Welcome Back 1", "Welcome Back 2"}, 3},
      {"don't give up", of(rows("dontgiveup", EventItemInfoWithReward()), all), {"Dont Give Up Bundle"}, 2.5},
      {"hard level", of(rows("hardlevel", EventItemInfoWithReward()), all), {"Hard Level Bundle"}, 2.5},
      {"level clear", of(rows("levelclear", EventItemInfoWithReward()), all), {"Level Clear Bundle"}, 2.5},
      {"travel deal", of(rows("traveldeal", EventItemInfoWithReward()), all), {"Conversion Offer"}, 3},
      {"no ads, small", noAds("Remove Ads Normal"), {"Remove Ads Normal"}, 1},
      {"no ads, large", noAds("Remove Ads Special"), {"Remove Ads Special"}, 1},
  };
  for (const auto& offer : offers) {
    double price = 0;
    for (const char* name : offer.packs)
      for (const PackageInfo& pack : IAPPackages::I->CurrentData())
        if (pack.PackageName == name) price += IAPPackages::I->CoinsFor(pack.Price);
    // A name that matches no store package adds nothing to the price. This stops the test before
    // such a zero is divided by.
    ASSERT_GT(price, 0) << offer.what;
    double times = Worth(offer.rewards) / price;  // it is tuned often
    // The band is wide, from half the intended value to twice it: an offer meant to give 3 times
    // its price passes between 1.5 and 6.
    EXPECT_GT(times, offer.times / 2) << offer.what;
    EXPECT_LT(times, offer.times * 2) << offer.what;
    int coins = CoinsIn(offer.rewards);
    // At most 55 % may be plain coins: of rewards worth 2000, no more than 1100.
    EXPECT_LE(coins, Worth(offer.rewards) * 0.55) << offer.what << " holds mostly coins";
  }
}

// A row brings 15 % of what was paid since the one before it.
TEST_F(Offers, TheBonusIsAPartOfWhatWasPaid) {
  Start();
  // Both run on across the rows: worth adds up the bonuses so far, and price keeps the last
  // threshold, so the thresholds must rise strictly.
  double worth = 0, price = 0;
  for (const auto& row : DynamicEventConfigHandler::ConvertCsvToData<PurchaseBonusManager::PackInfo>(Table("bonus"))) {
    EXPECT_GT(row.requirementMoney, price);
    price = row.requirementMoney;
    worth += Worth(row.RewardInfos());
    // Only the middle rows are held to the share; the first small sums and those from 19.99 on are
    // left out. For a threshold of 5, all bonuses up to that row are compared with the coins for
    // 5.99 and must come to between 12 % and 18 %.
    if (price > 3 && price < 19.99) {
      EXPECT_NEAR(worth / IAPPackages::I->CoinsFor(price + 0.99), 0.15, 0.03) << row.milestone;
    }
  }
}
