// Segments and offers by rules, with the archive of the home server.
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "liveops/EventFixture.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/BaseLiveOpsEvent.h"
#include "liveops/rules/DefaultLiveOpsManager.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "offers/removeads/OfferRemoveAdsManager.h"
#include "support/TestServer.h"

// Plays the rules that decide which offer a player gets and when. The first two tests feed
// SegmentRules and LiveOpsEventData by hand; the others build on LiveOpsPlayer, which answers for
// the event list and the offer's table itself and leaves other requests to a TestServer. Begin
// loads the save, SignIn fetches lists and rules, and CanTrigger makes a running offer available,
// while Bed::Run gives requests time to finish. A restart is played by Save, Scene::CloseAll,
// clearing the tokens and Begin again, which shows what the save carries over.
TEST(SegmentRules, ConditionsMayBeMissingOrRefer) {
  const char* profile = R"({"objs":[{"gid":"p","name":"U","attrInt32GIDs":["n"],"attrBaseObjGIDs":["g"]}]})";
  const char* ints = R"({"objs":[{"gid":"n","name":"N","defaultVal":5}]})";
  // A group that holds itself.
  const char* groups = R"({"objs":[{"gid":"g","name":"G","attTypeGID":"t"}]})";
  const char* types = R"({"objs":[{"gid":"t","name":"T","attrInt32GIDs":["n"],"attrBaseObjGIDs":["g"]}]})";
  // Keys are paths through the names: U/N is the profile's own number, U/G/N the one inside its
  // group. Both are 5 by default, so "yes" holds and "no" fails, and "odd" fails for a cmpType
  // that isn't known.
  const char* compare =
      R"({"objs":[{"gid":"yes","key":"U/N","cmpVal":5,"cmpType":2},{"gid":"no","key":"U/G/N","cmpVal":5,"cmpType":4},
                           {"gid":"odd","key":"U/N","cmpVal":5,"cmpType":7}]})";
  const char* ands =
      R"({"objs":[{"gid":"and","condGIDs":["yes","yes"]},{"gid":"loop","condGIDs":["yes","loop"]},{"gid":"lost","condGIDs":["gone"]}]})";
  const char* ors = R"({"objs":[{"gid":"or","condGIDs":["no","and"]},{"gid":"lostOr","condGIDs":["gone","yes"]},{"gid":"any"}]})";
  struct Case {
    const char* conditions;
    bool isAnd, matches;
  };
  // A condition that can't be found counts by where it is named. Directly in a segment, "gone" is
  // passed over by an and, which matches, but doesn't fulfil an or. Inside another condition it
  // spoils the whole of it: "lostOr" fails although "yes" stands beside "gone". An empty list
  // matches, also for an or, and a condition that refers to itself fails instead of running for
  // ever.
  const Case cases[] = {
      {"", false, true},         {"\"yes\"", true, true},    {"\"no\"", true, false},        {"\"odd\"", false, false},
      {"\"gone\"", true, true},  {"\"gone\"", false, false}, {"\"no\",\"or\"", false, true}, {"\"and\",\"no\"", true, false},
      {"\"loop\"", true, false}, {"\"lost\"", true, false},  {"\"lostOr\"", true, false},    {"\"any\"", true, true}};
  for (const Case& test : cases) {
    std::string segment = std::string(R"({"objs":[{"gid":"s","name":"S","type":1,"isAnd":)") + (test.isAnd ? "true" : "false") +
                          ",\"condGIDs\":[" + test.conditions + "]}]}";
    SegmentRules rules;
    rules.Load({{"GProfileTemplate.json", profile},
                {"GAttributeInt32.json", ints},
                {"GAttributeBaseObj.json", groups},
                {"GBaseObjType.json", types},
                {"GConditionProfileInt32.json", compare},
                {"GConditionAnd.json", ands},
                {"GConditionOr.json", ors},
                {"GUserSegment.json", segment}});
    EXPECT_EQ(rules.GetCurrentSegmentByType(1), test.matches ? "S" : "") << test.conditions << " " << test.isAnd;
    rules.SetValInt32("U/Unknown", 3);
    // The sum is 0 for the unknown key, which doesn't keep the 3, and 5 for the default inside the
    // group.
    EXPECT_EQ(rules.GetValInt32("U/Unknown") + rules.GetValInt32("U/G/N"), 5);
  }
}

TEST(LiveOpsRules, ConditionsOfOffers) {
  struct Case {
    const char* condition;
    int number;
    bool met;
  };
  // The player's number is the left side wherever the operator stands: "10,<" and "<,10" both ask
  // whether 9 is below 10. "3n" takes multiples of 3, so 6 but not 7, and "/0" takes 0 without
  // dividing by it. What can't be read is never met: "=10", ">= 10" with its space and a bare "10"
  // all refuse 10.
  const Case cases[] = {{">=10", 10, true}, {"10,<", 9, true}, {"<,10", 9, true}, {"<,10", 10, false}, {"3n", 6, true},
                        {"3n", 7, false},   {"/0", 0, true},   {"/0", 4, false},  {"=10", 10, false},  {">= 10", 10, false},
                        {"10", 10, false},  {"==,7", 7, true}, {"", 1, false}};
  for (const Case& test : cases)
    EXPECT_EQ(LiveOpsEventData::CheckNumberCompareCondition(test.condition, test.number), test.met)
        << test.condition << " " << test.number;

  GOfferSettings row;
  row.Type = "removeads";
  row.OpeningDate = "2025-03-01";
  row.CloseDate = "2025-04-01 12:00:00";
  // Case counts here: "Weekend" ends in mode 0, "weekend" in mode 2. Digits after "daily" become
  // the value, 7 for "daily7"; with "dailyX" there is no number to read and the value is 1.
  for (auto [cycle, mode, value] : {std::tuple("Weekend", 0, 1), {"weekend", 2, 1}, {"daily7", 1, 7}, {"dailyX", 1, 1}}) {
    row.RepeatCycle = cycle;
    std::optional<LiveOpsEventData> rule = LiveOpsEventData::FromSettings(row);
    EXPECT_EQ(int(rule->timeMode), mode) << cycle;
    EXPECT_EQ(rule->timeValue, value) << cycle;
  }
  row.CloseDate = "soon";
  EXPECT_ANY_THROW(LiveOpsEventData::FromSettings(row));
  // CloseDate is still "soon", yet this call returns nothing instead of throwing: the type is
  // looked at before the dates.
  row.Type = "NoSuchOffer";
  EXPECT_FALSE(LiveOpsEventData::FromSettings(row));
}

// A player with one scheduled offer, RemoveAds. The fake reads `list` and `table` at the moment of
// a request, so a test changes what the next download brings by changing these members.
struct LiveOpsPlayer : EventPlayer {
  TestServer server{{.clock = [this] { return now; }}};
  // The empty second line is the row for remarks that tables have under their header; data begins
  // with the third.
  std::string table = "content,rewardType,amount,addType,packageName\n\nnormal,Bomb,1,Item,\n";

  LiveOpsPlayer() {
    auto own = [this](const HttpRequest& request) -> HttpReply {
      // Stamped at each request, so that the list agrees with `now` even if a test has moved it.
      list.serverTime = now;
      return {eHttpEnd::Reply, 200, request.address.find("/eventlist") != std::string::npos ? Json::Write(list) : table};
    };
    Http::SetFake([this, own, home = server.Network()](const HttpRequest& request) {
      // Only these two addresses are answered here. Sign-in, rules and reports must reach the
      // TestServer, or there would be no archive and no record of requests.
      bool mine = request.address.find("/eventlist") != std::string::npos || request.address.ends_with("mine.csv");
      return mine ? own(request) : home(request);
    });
    Schedule("2_RemoveAds", "RemoveAds", 3, {{{"ConfigURL", "https://files/mine.csv"}}});
  }
  // Starts the game with 50 levels won. The managers register what they save before Load, so that
  // it has somewhere to go, and RefreshLocalData comes after it, to work with what was loaded.
  // Tests call this again for a second start.
  void Begin() {
    Start(50);
    DynamicLiveOpsManager::I->RegisterSaveData();
    DynamicLiveOpsManager::I->CheckRegisterLiveOpsList();
    LiveOpsTrackingManager::I->RegisterSaveData();
    SaveGameManager::I->Load();
    DynamicLiveOpsManager::I->RefreshLocalData(false, false);
  }
  // Asks the server directly for a guest, not through Http, and puts the token in place before the
  // two updates, whose requests need it. The two seconds at the end let their answers arrive.
  void SignIn() {
    HomeServer::Reply reply = server.Handle({"POST", "/user-guest/create"});
    // 14 is the length of the searched text, accessToken":" with its quotes, so `at` is the first
    // character of the token; the next quote ends it.
    size_t at = reply.body.find("accessToken\":\"") + 14;
    AuthenManager::SetGameAccessToken(eUserAuthenType::Guest, reply.body.substr(at, reply.body.find('"', at) - at));
    DynamicLiveOpsManager::I->UpdateDynamicLiveOps();
    DynamicEventManager::I->UpdateDynamicEvent();
    Bed::Run(2);
  }
  static OfferRemoveAdsManager& Offer() { return *OfferRemoveAdsManager::I; }
};

TEST_F(LiveOpsPlayer, AnOfferWaitsForItsTrigger) {
  Begin();
  EXPECT_EQ(UserSegment::Payment(), eUserPaySegment::Ads);
  SignIn();
  EXPECT_EQ(UserSegment::Payment(), eUserPaySegment::New) << "by the rules of the archive";
  EXPECT_EQ(Offer().EventStatus(), eEventStatus::Running);
  // Running means that the calendar has the event and it is ready. It can be sold only after a
  // trigger that its rule names, here enterMainMenu and not the popup before a level.
  EXPECT_FALSE(Offer().IsAvailable());

  EXPECT_TRUE(DynamicLiveOpsManager::I->CanTrigger("enterPopup/PrePlayPopup", -1).empty());
  ASSERT_EQ(DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1).size(), 1u);
  EXPECT_TRUE(Offer().IsAvailable());
  EXPECT_EQ(Offer().Duration(), 7200);
  // Tells the rules that the offer was shown. This uses up the trigger for the day, while the
  // offer itself stays available.
  DynamicLiveOpsManager::I->OnLiveOpsEventShowStartup(eDynamicEventType::RemoveAds);
  EXPECT_TRUE(DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1).empty()) << "once a day";

  // Without a network the rules and the offer go on; tomorrow it begins anew.
  std::string run = Offer().CurrentEventId();
  Save();
  Scene::CloseAll();
  AuthenManager::ClearGameAccessTokens();
  Http::SetOffline(true);
  Begin();
  Bed::Run(1);
  EXPECT_EQ(Offer().CurrentEventId(), run);
  EXPECT_TRUE(Offer().IsAvailable());
  // A new day needs both: the time, by which the new run is dated, and the call that tells the
  // game of the change.
  TimeOnline::UpdateServerTime(now + DAY);
  GameData::OnDayPlayedChanged(2);
  Bed::Run(1);
  EXPECT_NE(Offer().CurrentEventId(), run);
  EXPECT_FALSE(Offer().IsAvailable());

  // A run whose level the player hasn't reached is followed by another one.
  run = Offer().CurrentEventId();
  for (int runs = 0; runs < 2; runs++) Offer().BeginAnew();
  EXPECT_EQ(Offer().Record().lastEventId, run);
}

// A designer has misspelt a column, and mends it.
TEST_F(LiveOpsPlayer, AnOfferGoesOnWithItsLastTable) {
  Begin();
  SignIn();
  DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
  const std::string last = table, run = Offer().CurrentEventId();
  for (const std::string& edited : {Text::Replace(last, "rewardType", "rewardTyp"), last + "normal,Coin,1,Item,\n"}) {
    table = edited;
    // The new version is what makes the game fetch the edited table. It goes from 1 to 2 for the
    // misspelt table and to 3 for the mended one.
    list.data[0].ver++;
    Save();
    Scene::CloseAll();
    AuthenManager::ClearGameAccessTokens();
    Begin();
    SignIn();
    DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
    Bed::Run(1);
    EXPECT_TRUE(Offer().IsAvailable()) << edited;
    EXPECT_EQ(Offer().CurrentEventId(), run);
    // The misspelt table is one letter shorter than the last good one, which tells the two cases
    // apart. It is refused, so the offer keeps version 1 and its run; the longer table is taken,
    // and version 3 comes into the same run.
    EXPECT_EQ(Offer().EventInfo->ver, edited.size() < last.size() ? 1 : 3);
  }
}

// The last line of its kind has left the calendar, so the list of such offers is empty.
TEST_F(LiveOpsPlayer, AnOfferThatWasTakenOffIsSoldNoMore) {
  Begin();
  SignIn();
  DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
  ASSERT_TRUE(Offer().IsAvailable());
  // Plays a whole new start, with or without a network, triggers the offer and says whether it can
  // be bought.
  auto startAgain = [this](bool isOnline) {
    Save();
    Scene::CloseAll();
    AuthenManager::ClearGameAccessTokens();
    Http::SetOffline(!isOnline);
    Begin();
    if (isOnline) SignIn();
    Bed::Run(1);
    DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
    return Offer().IsAvailable();
  };
  EXPECT_TRUE(startAgain(false)) << "without a network the last list holds";
  list.data.clear();
  EXPECT_FALSE(startAgain(true));
  // The empty list must have been saved as well. If it were taken for a failed download, the older
  // list would bring the offer back here.
  EXPECT_FALSE(startAgain(false)) << "nor does it come back without a network";
}

TEST_F(LiveOpsPlayer, WhatIsBoughtOnceMakesRoomForTheNext) {
  Schedule("7_RemoveAds", "RemoveAds", 3, {{{"ConfigURL", "https://files/mine.csv"}}});
  Begin();
  SignIn();
  DynamicLiveOpsManager& offers = *DynamicLiveOpsManager::I;
  // Both rules are for the same kind of event, and their OfferId is the number that begins the id
  // in the calendar. That is why 7_RemoveAds is scheduled before Begin. Rule 2 is marked "once",
  // so a purchase takes it out and leaves the kind to rule 7.
  const char* table = "OfferId,OfferName,Type,URL,OpeningDate,CloseDate,IAPEnd,OneTime,RepeatCycle\n"
                      "2,RemoveAds,RemoveAds,x,2024-01-01,2037-12-31,1,once,daily\n"
                      "7,RemoveAds,RemoveAds,x,2024-02-01,2037-12-31,0,,daily\n";
  LiveOpsAPIsImpl::I->SetData({{"data/GOfferSettings.csv", table}});
  // SetData only puts the table in place; this call makes the manager read its rules anew.
  DynamicLiveOpsManager::OnLiveOpsUpdated(eDynamicLiveOpsType::Default, true);
  ASSERT_EQ(offers.CanTrigger("enterMainMenu", -1).size(), 1u);
  // The id of a run is the id in the calendar followed by the day it began, so runs of a daily
  // offer can be told apart.
  EXPECT_EQ(Offer().CurrentEventId(), "2_RemoveAds2025-03-12");
  offers.OnLiveOpsEventPurchase(eDynamicEventType::RemoveAds, Offer().CurrentEventId());
  ASSERT_EQ(offers.CanTrigger("enterMainMenu", -1).size(), 1u);
  EXPECT_EQ(Offer().CurrentEventId(), "7_RemoveAds2025-03-12");

  // Newer tables of a running offer are read at once.
  list.data.back().ver = 2;
  // The list is handed over directly, with no new start, while the offer of rule 7 is on sale.
  offers.OnAllEventDownloaded(list.data);
  Bed::Run(1);
  EXPECT_EQ(Offer().EventInfo->ver, 2);
  EXPECT_TRUE(Offer().IsAvailable());
}

// The rule that draws what it shows, and the one that it has drawn.
TEST_F(LiveOpsPlayer, WhatWasDrawnAndBoughtComesOnceFromEither) {
  Begin();
  SignIn();
  DynamicLiveOpsManager& offers = *DynamicLiveOpsManager::I;
  // Rule 9 has no URL of its own and names rule 2 as what it draws. Only rule 9 is marked "once",
  // and the purchase is reported for the run that was shown. So it must count for the rule that
  // drew it, and rule 2 must not come by itself afterwards.
  const char* table =
      "OfferId,OfferName,Type,URL,OpeningDate,CloseDate,IAPEnd,OneTime,Previous,RandomOffer,OfferIdRad,Rate,RepeatCycle\n"
      "2,RemoveAds,RemoveAds,x,2024-01-01,2037-12-31,1,,9,0,,,daily\n"
      "9,Draws,RemoveAds,,2024-01-01,2037-12-31,1,once,0,1,2,100,daily\n";
  LiveOpsAPIsImpl::I->SetData({{"data/GOfferSettings.csv", table}});
  DynamicLiveOpsManager::OnLiveOpsUpdated(eDynamicLiveOpsType::Default, true);
  ASSERT_EQ(offers.CanTrigger("enterMainMenu", -1).size(), 1u);
  offers.OnLiveOpsEventPurchase(eDynamicEventType::RemoveAds, Offer().CurrentEventId());
  EXPECT_TRUE(offers.CanTrigger("enterMainMenu", -1).empty());
}

// Also when it ends later.
TEST_F(LiveOpsPlayer, OfTwoThatAreDueTheSmallerDisplayOrderGreets) {
  Schedule("3_OfferTravelDeal", "OfferTravelDeal", 3, {{{"ConfigURL", "https://files/mine.csv"}}});
  Begin();
  SignIn();
  // Both steps get the same priority, so that nothing but DisplayOrder is left to decide between
  // them.
  for (auto [step, offer] : {std::pair(eHomeStep::OfferRemoveAds, eDynamicEventType::RemoveAds),
                             {eHomeStep::OfferTravelDeal, eDynamicEventType::OfferTravelDeal}})
    Home::SetStep(step, {.run = [] { return Routine(); }, .priority = [] {
      return int(OfferTurn::NEW);
    }, .kind = eHomeKind::Offer, .offer = offer, .byRules = true});
  for (const char* order : {"12", "21"}) {
    std::string table = "OfferId,OfferName,Type,URL,OpeningDate,CloseDate,Duration,DisplayOrder,RepeatCycle\n"
                        "2,RemoveAds,RemoveAds,x,2024-01-01,2037-12-31,3600,A,daily\n"
                        "3,OfferTravelDeal,OfferTravelDeal,x,2024-01-01,2037-12-31,7200,B,daily\n";
    // Puts the two digits in the place of A and B. "12" gives RemoveAds 1 and the travel deal 2,
    // so RemoveAds greets; "21" turns it round, and the travel deal greets although it lasts 7200
    // seconds and not 3600.
    table[table.find(",A,") + 1] = order[0], table[table.find(",B,") + 1] = order[1];
    LiveOpsAPIsImpl::I->SetData({{"data/GOfferSettings.csv", table}});
    DynamicLiveOpsManager::OnLiveOpsUpdated(eDynamicLiveOpsType::Default, true);
    BaseDynamicEvent::Find(eDynamicEventType::OfferTravelDeal)->SetEventStatus(eEventStatus::Running);  // its pictures are here
    OfferTurn::BeginPass();
    EXPECT_EQ(OfferTurn::Choose(), order[0] == '1' ? eHomeStep::OfferRemoveAds : eHomeStep::OfferTravelDeal) << order;
  }
}

TEST_F(LiveOpsPlayer, AKindThatWasOutOfPlayGoesOnWithItsNext) {
  Schedule("7_RemoveAds", "RemoveAds", 3, {{{"ConfigURL", "https://files/mine.csv"}}});
  Begin();
  SignIn();
  // Loads two rules that follow each other, 2 with Next 7 and 7 with Next 2, both with the given
  // condition on levels, and returns a copy of the state that the kind is in then.
  auto comes = [](const char* levels) {
    const std::string dates = ",RemoveAds,RemoveAds,x,2024-01-01,2037-12-31,", end = std::string(",daily,") + levels + "\n";
    LiveOpsAPIsImpl::I->SetData(
        {{"data/GOfferSettings.csv", "OfferId,OfferName,Type,URL,OpeningDate,CloseDate,Previous,Next,RepeatCycle,"
                                     "LevelProgression\n2" +
                                         dates + "0,7" + end + "7" + dates + "2,2" + end}});
    DynamicLiveOpsManager::OnLiveOpsUpdated(eDynamicLiveOpsType::Default, true);
    return DynamicLiveOpsManager::I->Data.liveopsEventData.activeEventDict[eDynamicEventType::RemoveAds];
  };
  EXPECT_EQ(comes("").eventId, 2);
  EXPECT_TRUE(comes("<10").isEnd) << "he has won 50 levels";
  // The break in between counts as the end of rule 2. Its Next is 7, so the kind goes on there and
  // doesn't begin again with 2.
  EXPECT_EQ(comes("").eventId, 7);
}

// Adds 7_RemoveAds to the calendar beside the fixture's own 2_RemoveAds, but BeginWithRule loads a
// rule for 7 alone.
struct LateOffer : LiveOpsPlayer {
  LateOffer() { Schedule("7_RemoveAds", "RemoveAds", 3, {{{"ConfigURL", "https://files/mine.csv"}}}); }
  // For two hours, for players before level 60. `chance`: so many of 10,000 players get it.
  void BeginWithRule(int chance) {
    Begin();
    SignIn();
    // The same chance goes into all four ActivitySeg columns, so it doesn't matter which of these
    // groups the player falls into.
    LiveOpsAPIsImpl::I->SetData(
        {{"data/GOfferSettings.csv",
          Text::Format("OfferId,OfferName,Type,URL,OpeningDate,CloseDate,Duration,RepeatCycle,LevelProgression,ActivitySegCheck,"
                       "ActivitySeg1,ActivitySeg2,ActivitySeg3,ActivitySeg4\n"
                       "7,RemoveAds,RemoveAds,x,2024-01-01,2037-12-31,7200,daily,<60,1,{0},{0},{0},{0}\n",
                       chance)}});
    DynamicLiveOpsManager::OnLiveOpsUpdated(eDynamicLiveOpsType::Default, true);
  }
  // The player comes home so many hours after ten in the morning.
  bool ComesAfter(double hours) {
    TimeOnline::UpdateServerTime(now + int64_t(hours * 3600));
    DynamicLiveOpsManager::I->UpdateLiveOpsEvents();
    Bed::Run(1);  // A new run reads its table.
    DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
    return Offer().IsAvailable();
  }
};

TEST_F(LateOffer, LastsAsLongAsItSaid) {
  BeginWithRule(10'000);
  EXPECT_TRUE(ComesAfter(13)) << "an hour before midnight";
  // From here on the player no longer fits "<60". The run began at 23:00 and has two hours, so at
  // 0:54 it is still on and at 1:06 it is over. No new daily run follows, since 70 levels rule
  // that out.
  GameData::I->SetMaxLevelPlayed(70);
  EXPECT_TRUE(ComesAfter(14.9)) << "neither midnight nor won levels end it";
  EXPECT_FALSE(ComesAfter(15.1));
}

TEST_F(LateOffer, IsDrawnOnceForEachRun) {
  BeginWithRule(1'000);
  // 1,000 of 10,000 is one in ten. If each visit drew again, sixty misses in a row would have a
  // chance of 0.9 to the 60th, about 0.2%. The test counts on the single draw of this run being a
  // miss.
  for (int i = 0; i < 60; i++) ASSERT_FALSE(ComesAfter(0)) << i;
}

TEST_F(LiveOpsPlayer, AClockThatWasAheadKeepsNoOfferAway) {
  // Keeps the event in the calendar on day 300 too; otherwise the clock that is ahead would find
  // no offer.
  list.data[0].toDate += 400 * DAY;
  Begin();
  SignIn();
  auto dayBegins = [this](int days) {
    TimeOnline::UpdateServerTime(now + days * DAY);
    GameData::OnDayPlayedChanged(days);
    Bed::Run(1);
    return Offer().CurrentEventId();
  };
  EXPECT_EQ(dayBegins(300), "2_RemoveAds2026-01-06");
  dayBegins(0);
  // The run dated 300 days later must not hold back earlier days: once the clock is right again,
  // the next day gets its own run, 2025-03-13 and not 2026-01-06.
  EXPECT_EQ(dayBegins(1), "2_RemoveAds2025-03-13");
}

TEST_F(LiveOpsPlayer, ScoresTellOfHabits) {
  Begin();
  constexpr int64_t DAY = 86400, NOW = 100 * DAY;
  const DefaultLiveOpsManager& habits = *DefaultLiveOpsManager::I;
  LiveOpsUserProfile& profile = DynamicLiveOpsManager::I->SegData();
  struct Case {
    int64_t days;
    int payment, video;
  };
  // The two scores run against each other: the longer ago, the lower the one for payments and the
  // higher the one for videos. The half day puts each time well inside its day, so Case 3 is three
  // and a half days ago and counts as 3.
  for (const Case& test : {Case{0, 5, 0}, {1, 4, 1}, {3, 4, 2}, {7, 3, 3}, {14, 2, 4}, {15, 1, 5}}) {
    profile.lastPayTime = profile.lastWatchRVTime = NOW - test.days * DAY - DAY / 2;
    EXPECT_EQ(habits.GetProfile_Recency(NOW), test.payment) << test.days;
    EXPECT_EQ(habits.GetProfile_RewardAdsRecency(NOW), test.video) << test.days;
  }
  // 0 stands for never, and scores 0 in both instead of counting as very long ago.
  profile.lastPayTime = profile.lastWatchRVTime = 0;
  EXPECT_EQ(habits.GetProfile_Recency(NOW) + habits.GetProfile_RewardAdsRecency(NOW), 0);
  profile.maxPricePay = 20;
  EXPECT_EQ(habits.GetProfile_MaxOnePay(), 2);
  profile.firstPlayTime = NOW - 31 * DAY;
  profile.monthPayCount = 1;
  profile.lastMonthPayCount = 4;
  EXPECT_EQ(habits.GetProfile_Frequency(NOW), 3);
}

TEST_F(LiveOpsPlayer, ReportsArriveInOrder) {
  Begin();
  SignIn();
  std::vector<UserLiveOpsLogBodyData>& queue = LiveOpsTrackingManager::I->Data.QueueLogs;
  Bed::Run(10);
  EXPECT_TRUE(queue.empty()) << "the sign-in, and what events report";
  // Reports of the start are out of the way by now, so what is counted below comes from the 45
  // posts alone.
  size_t before = server.Requests().size();
  server.Next("/tracking/userlogs", {.http = 500});
  for (int i = 0; i < 45; i++) LiveOpsTrackingManager::I->PostLog_EventUser("e" + std::to_string(i), "", {"a", "b"}, "");
  EXPECT_EQ(queue.size(), 45u);
  Bed::Run(10);
  EXPECT_TRUE(queue.empty());
  std::vector<size_t> sizes;
  for (size_t i = before; i < server.Requests().size(); i++) {
    const std::string body = server.Requests()[i].body;
    size_t count = 0;
    // Each report has one logName in the body, so this counts the reports in a request.
    for (size_t at = body.find("logName"); at != std::string::npos; at = body.find("logName", at + 1)) count++;
    sizes.push_back(count);
  }
  // The first report goes out alone, gets the 500 and is sent again by itself. The 44 that queued
  // up meanwhile follow in packs of at most 20: 20, 20 and 4.
  EXPECT_EQ(sizes, std::vector<size_t>({1, 1, 20, 20, 4})) << "the first at once, and again";
  server.Next("/tracking/userlogs", {.status = 4});
  LiveOpsTrackingManager::I->PostLog_EventUser("x", "", {}, "");
  Bed::Run(2);
  EXPECT_TRUE(queue.empty()) << "what the server can't read is not sent for ever";
  server.Next("/tracking/userlogs", {.status = 4});
  LiveOpsTrackingManager::I->PostLog_EventUser("x", "", {}, "");
  LiveOpsTrackingManager::I->PostLog_TeamGift("gift", "pack", "");
  Bed::Run(2);
  EXPECT_TRUE(queue.empty());
  const std::string last = server.Requests().back().body;
  EXPECT_TRUE(last.find("gift") != std::string::npos && last.find("\"x\"") == std::string::npos)
      << "the gift isn't dropped with the report before it: " << last;

  // Mates wait for a gift, whenever it is told: also in the sender's last moment, or without a network.
  for (double pause : {4.3, 4.8, 5.3, 5.8}) {
    for (double wait : {pause, 1.0}) {
      LiveOpsTrackingManager::I->PostLog_TeamGift("gift", "pack", "");
      Bed::Run(wait);
    }
    EXPECT_TRUE(queue.empty()) << pause;
    Bed::Run(7);
  }
  Http::SetOffline(true);
  Bed::Run(2);
  LiveOpsTrackingManager::I->PostLog_TeamGift("gift", "pack", "");
  Http::SetOffline(false);
  Bed::Run(3);
  EXPECT_TRUE(queue.empty()) << "the network is back";

  AuthenManager::ClearGameAccessTokens();  // as after a start without a network
  LiveOpsTrackingManager::I->PostLog_TeamGift("gift", "pack", "");
  Bed::Run(2);
  // Without a token the gift has to wait in the queue; it is neither sent nor dropped before the
  // sign-in.
  EXPECT_FALSE(queue.empty());
  SignIn();
  Bed::Run(5);
  EXPECT_TRUE(queue.empty()) << "he is logged in";
}
