// A designer edits the table of an event or offer that runs. Whatever the designer does, players keep what they have, lose nothing
// that they have reached, and get nothing twice or without end.
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "events/challenge/ChallengeManager.h"
#include "events/chestchase/ChestChaseManager.h"
#include "events/contest/WeeklyContestManager.h"
#include "events/duckrace/DuckRaceManager.h"
#include "events/festival/EventFestivalManager.h"
#include "events/items/EventCollectItemManager.h"
#include "events/missionpass/MissionPassManager.h"
#include "events/quest/QuestManager.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "level/balls/BallStyle.h"
#include "level/session/LevelEvents.h"
#include "liveops/EventFixture.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/DynamicEventConfigHandler.h"
#include "liveops/tables/EventFiles.h"
#include "menus/widgets/GlobalInfo.h"
#include "offers/combo/OfferOnSalePackManager.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/discount/DiscountPackManager.h"
#include "offers/endless/EventEndlessManager.h"
#include "offers/endless2/EventEndless2Manager.h"
#include "offers/progress/OfferProgressPackManager.h"
#include "offers/promotion/OfferPromotionManager.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"
#include "offers/sevendays/Offer7DaysPackManger.h"
#include "offers/supersale/OfferSuperSaleManager.h"
#include "offers/welcomeback/OfferWelcomeBackManager.h"
#include "player/levels/PuzzleState.h"
#include "sales/GameAds.h"
#include "services/store/EvaluateUserManager.h"
#include "social/league/UserLeagueManager.h"

// A player whose events read their steps from steps.csv, which the tests rewrite between starts of
// the game. Open puts the event in the calendar, Edit writes its steps and starts the game again,
// and then the test takes prizes through the event's own manager. What was paid is read mainly
// from the difference in coins, so a step pays a known amount and coins are noted before the part
// that counts.
struct EditedTable : EventPlayer {
  // One with steps. In its rows `{0}` is the name of a step, and `{1}` its place, from 1 on.
  struct Ladder {
    // With the step "6" in third place, the row "{0},1,Coin,7,Item" becomes "6,1,Coin,7,Item", and
    // "{1},0.{0},Coin,7,Item" becomes "3,0.6,Coin,7,Item". So a new name changes the first cell in
    // one table and a later cell in another.
    const char *type, *columns, *row;
    // Some tests use a Ladder just to describe a table and leave this empty. Calling an empty
    // std::function throws, so those ladders must go to Edit alone.
    std::function<bool()> takeOne;  // by the player's own way; false when nothing is there to take
    std::function<void()> win = [] {};  // the way to the next step
    // Left empty where the event has no such mark to check. Otherwise the event's data must
    // contain this name followed by :true once the four whole steps are paid.
    std::string finished = "";  // the mark by which last week's game, on another device, knows that the player has finished
  };
  // A suffix for the name of a step. Edit cuts it off before it fills in the row, and then empties
  // the amount: "6" with this suffix gives "6,1,Coin,,Item" for a win streak. It works just for
  // rows that contain "Coin,7"; others would keep their amount.
  static constexpr const char* EMPTY = " without its amount";
  static int Coins() { return GameData::I->Coin(); }
  static bool Gives(const GivenRewards& given) { return !given.IsEmpty(); }

  // Taken() serves as the index of the next pack: with two taken, packs[2] is granted, which is
  // the third. The size is compared first, so a table cut to fewer packs than the player has taken
  // ends in false and not in a read past the end.
  template <class Manager>
  static bool TakeNextPack() {
    Manager& offer = *Manager::I;
    std::vector<PackOffer> packs = offer.PacksOf(offer.CurrentEventId());
    if (!offer.IsAvailable() || size_t(offer.Taken()) >= packs.size()) return false;
    offer.GrantPack(packs[size_t(offer.Taken())].sale, offer.CurrentEventId());
    return true;
  }
  // The list is asked for again on each call, so the first open milestone is claimed each time and
  // a claimed one should have left the list by the next call.
  static bool TakeBonus() {
    PurchaseBonusManager& bonus = *PurchaseBonusManager::I;
    std::vector<int> open = bonus.GetUnclaimedMilestones();
    return !open.empty() && Gives(bonus.ClaimPack(open[0]));
  }
  // The loop runs over a copy of the list, because Claim works on the same manager and may change
  // the list while the loop goes through it. Steps that give nothing are passed over; the first
  // that gives something ends the search, so that one call takes one step at most.
  static bool TakeStreakStep() {
    EventWinStreakManager& streak = *EventWinStreakManager::I;
    for (const ValueClaimInfo& step : std::vector(streak.saveData.listCheckClaimed))
      if (Gives(streak.Claim(step.content))) return true;
    return false;
  }

  // The total is raised and marked as changed before the game is told of the video, so that
  // whatever OnWatchAdsSuccess sets off already finds the new count.
  static void WatchVideo() {
    EvaluateUserManager::I->mData.TotalAdsRewardView++;
    EvaluateUserManager::I->SetDataChanged();
    GameAds::OnWatchAdsSuccess();
  }
  // One entry for each kind of event with steps, with a reward of 7 coins a step. Each win is made
  // to be worth one step: a festival win brings 10 balls for rows that ask for 10, a streak win
  // adds 1 for rows that ask for 1, and the price in a purchase bonus is the step's place, so that
  // one more video reaches one more row. Endless and Endless2 need no win, as their packs are
  // free.
  static std::vector<Ladder> Ladders() {
    return {
        {"Endless", "milestone,reward1Type,reward1Amount,reward1AddType,payType,payAdditionalInfo,chinaAdsCount",
         "{1},Coin,7,Item,Free,{0},0", &TakeNextPack<EventEndlessManager>, [] {}, "isComplete"},
        {"Endless2", "content,amountContent,title,rewardType,amount,addType,adsChina", "FREE_{0},,,Coin,7,Item,0",
         &TakeNextPack<EventEndless2Manager>},
        {"DailyBonusAds", "id,type,amount,addType", "{0},Coin,7,Item",
         [] { return Gives(EventDailyAdsBonusManager::I->Claim(EventDailyAdsBonusManager::I->Next())); },
         [] { EventDailyAdsBonusManager::I->saveData.indexData++; }},
        {"Festival", "milestone,amount,reward1Type,reward1Amount,reward1AddType", "{1},10,Coin,7,Item",
         [] { return Gives(EventFestivalManager::I->ClaimCompleted()); },
         [] {
      // Without a ball to gather there is nothing to win. This may happen while the last step is
      // full, so the win is left out then.
      if (EventFestivalManager::I->GatheredBall() == BallStyle::None) return;
      LevelEventCollect::SetCollect(eDynamicEventType::Festival, 10);
      EventFestivalManager::I->OnLevelWon(true);
    }, "isComplete"},
        {"PurchaseBonus", "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,price", "{0},0,Coin,7,Item,{1}",
         &TakeBonus, &WatchVideo, "isComplete"},
        {"Pinatas", "requireToken,hookPoint,rewardType,amount,addType", "{1},0.{0},Coin,7,Item",
         [] { return Gives(Pinatas().ClaimReady()); },
         [] {
      // The win is reported just while the event counts wins, as the loops in the tests go on
      // playing after the last step is reached.
      if (Pinatas().CountsWins()) Pinatas().OnLevelWon(true);
    }, "isHasRewardAllWhenEndEvent"},
        {"WinStreak", "content,levelRequired,rewardType,amount,addType", "{0},1,Coin,7,Item", &TakeStreakStep,
         [] {
      if (EventWinStreakManager::I->IsOn()) EventWinStreakManager::I->AddScore(1);
    }, "isHasRewardAllWhenEndEvent"},
    };
  }
  void StartWithLadders() {
    // One table with the columns of several kinds of event, since Open gives the same
    // ConfigPackURL to whatever it schedules. It must be in place before an event is opened.
    files.Set("pack.csv",
              "type,amount,addType,adsChina,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType,"
              "reward2SecondRewardType,chinaAdsCount\n\nCoin,1000,Item,18,Coin,1,Item,Coin,1,Item,Coin,1\n");
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Start(200);
    WatchVideo();
  }

  // The settings of events whose steps stand in steps.csv, and whose other tables are the real ones.
  static DynamicEventKeys JustSteps() { return {{{"ConfigURL", "https://files/steps.csv"}}}; }
  // The steps come from steps.csv, but festival_pack.csv has to be served by the test itself,
  // through ServeTables, before the event starts. PassSteps needs pass_chests.csv in the same way.
  static DynamicEventKeys FestivalSteps() {
    return {{{"Type", "Green"},
             {"Theme_Type", "ColorPop"},
             {"BG_Type", "ColorPop"},
             {"packageName", "Festival Bundle"},
             {"ConfigEventURL", "https://files/steps.csv"},
             {"ConfigPackURL", "https://files/festival_pack.csv"}}};
  }
  static DynamicEventKeys PassSteps() {
    return {{{"Season", "1"},
             {"Theme_Type", "XmasPass"},
             {"packageName", "Mission Pass"},
             {"ConfigEventURL", "https://files/steps.csv"},
             {"ConfigBoxURL", "https://files/pass_chests.csv"}}};
  }
  // Ends with the empty second line, so that rows can be added at once. In
  // "1,1,0,,Coin,10,Item,,Coin,20,Item" the score asked for is 1, the free side gives 10 and the
  // paid side 20, and both chest cells are empty.
  static constexpr const char* PASS_COLUMNS =
      "Milestone,LimitScore,ChinaAdsUnlockAmount,ChestFree,rewardFreeType,rewardFreeAmount,rewardFreeAddType,ChestPass,"
      "rewardPassType,rewardPassAmount,rewardPassAddType\n\n";
  // The amount is cleared after the win, so that it isn't left behind for a level that is won
  // later in the test.
  static void WinFestivalBalls(int amount) {
    LevelEventCollect::SetCollect(eDynamicEventType::Festival, amount);
    EventFestivalManager::I->OnLevelWon(true);
    LevelEventCollect::ClearCollectInfo();
  }
  // The pass is granted first, so that the paid side of the step is owed too. One point fills a
  // first row whose LimitScore is 1, and leaves a second row with 9 out of reach.
  static void BuyPassAndFillFirstStep() {
    MissionPassManager::I->GrantPack({}, MissionPassManager::I->CurrentEventId());
    MissionPassManager::I->AddScoreHasSetScoreNumber(1);
  }

  // Writes the header, an empty line and a row for each step, raises ver on the lines of the
  // calendar to mark them as edited, and starts the game again. The table has to be set before the
  // start, which is when the edited calendar is read. Managers should be looked up again
  // afterwards.
  void Edit(const Ladder& ladder, const std::vector<std::string>& steps) {
    std::string table = std::string(ladder.columns) + "\n\n";
    for (size_t i = 0; i < steps.size(); i++) {
      std::string row = Text::Format(ladder.row, Text::Replace(steps[i], EMPTY, ""), i + 1);
      table += (steps[i].ends_with(EMPTY) ? Text::Replace(row, "Coin,7", "Coin,") : row) + "\n";
    }
    files.Set("steps.csv", table);
    for (DynamicEventInfo& line : list.data) line.ver++;
    StartAgain();
    SignIn();
  }
  // Leaves this event alone in the calendar. The address goes under both ConfigURL and
  // ConfigEventURL, because some kinds of event name their steps by the one and some by the other.
  // Nothing is started here: the caller sets the table, then calls Edit or StartAgain and SignIn.
  // A new id gives an event without a past, whereas the same id would go on with the old record.
  void Open(const char* type, const std::string& id, const char* table) {
    list.data.clear();
    Schedule(id, type, 20,
             {{{"Type", "Green"},
               {"Theme_Type", std::string(type) == "Festival" ? "ColorPop" : "Default"},
               {"RequireType", "Ads"},
               {"ConfigURL", table},
               {"ConfigEventURL", table},
               {"ConfigPackURL", "https://files/pack.csv"}}});
  }
};

// Each ladder meets each edit as a new event: two steps are taken with the whole table, more with
// the edited one, and the rest after the table is whole again. A step must be paid once, whatever
// name or place it had in between.
TEST_F(EditedTable, EveryStepIsTakenOnce) {
  StartWithLadders();
  // The player takes two of four steps; then comes the edit, which is mended in the end.
  const std::vector<std::string> whole = {"2", "4", "6", "8"};
  // When 5 replaces 6, the steps 5 and 8 make four that evening, and the 6 that returns must not
  // pay again. When 5 is put in, five are paid and the mended table adds nothing. Without 6 there
  // are three, and 6 is paid once it is back. Cut to one step, the player keeps the two that were
  // taken and gets 6 and 8 later.
  const struct {
    const char* what;
    std::vector<std::string> steps;
    int thatEvening, all;  // how many steps the player has then, and in the end
  } edits[] = {{"renamed", {"2", "4", "5", "8"}, 4, 4},
               {"put in", {"2", "4", "5", "6", "8"}, 5, 5},
               {"taken out", {"2", "4", "8"}, 3, 4},
               {"one gives nothing", {"2", "4", std::string("6") + EMPTY, "8"}, 4, 4},  // the last good table stays in use
               {"cut short", {"2"}, 2, 4}};
  int number = 0;
  for (const Ladder& ladder : Ladders())
    for (const auto& edit : edits) {
      SCOPED_TRACE(std::string(ladder.type) + ", " + edit.what);
      // Looked up on each use and not kept, because Edit starts the game again between uses.
      auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(ladder.type)); };
      Open(ladder.type, Text::Format("line-{0}", ++number), "https://files/steps.csv");
      Edit(ladder, whole);
      ASSERT_TRUE(event()->IsAvailable());
      // The win of this ladder raises the index by one, so it has to begin from a known place for
      // two wins to open two steps.
      if (std::string(ladder.type) == "DailyBonusAds") EventDailyAdsBonusManager::I->saveData.indexData = 0;
      // Noted after the event has begun, so that coins paid at its start or for the event before
      // it don't count as steps.
      const int before = Coins();
      auto play = [&](int levels) {
        for (int i = 0; i < levels; i++) ladder.win();
        // Some wins write into saveData directly. The mark makes sure that this progress is saved
        // before the next Edit starts the game again.
        event()->SetDataChanged();
      };
      // Tries to take up to `most` steps, but answers how many have been paid since `before`, not
      // how many this call took: after two steps 14 / 7 is 2, and after two more 28 / 7 is 4. The
      // limit also ends the loop when an event would give without end, and the count then shows
      // it.
      auto take = [&](int most) {
        for (int i = 0; i < most && ladder.takeOne(); i++) {
        }
        return (Coins() - before) / 7;
      };
      play(2);
      EXPECT_EQ(take(2), 2);
      Edit(ladder, edit.steps);
      // Two wins came before, so three more make five, enough for the longest table, the one with
      // a step put in.
      play(3);
      EXPECT_EQ(take(20), edit.thatEvening);
      // The first start pays what the edit held back. The second has the same steps and must leave
      // the count as it was, with nothing left to claim.
      for (int start : {1, 2}) {
        Edit(ladder, whole);
        play(1);  // a festival counts nothing while the last step that it has is full
        EXPECT_EQ(take(20), edit.all) << "start " << start;
        EXPECT_EQ(event()->GetClaimableRewardCount(), 0) << "start " << start;
      }
      // Skipped for the edit that puts a step in, where five steps are paid and the whole table
      // has four, and for ladders that name no mark.
      if (!ladder.finished.empty() && edit.all == int(whole.size())) {
        EXPECT_TRUE(Text::Contains(event()->GetData(), "\"" + ladder.finished + "\":true")) << event()->GetData();
      }
    }
}

// Where videos pay for packs, the player has watched some for pack A, and a designer puts another pack before it.
TEST_F(EditedTable, VideosStayWithTheirPack) {
  Start(200);
  // Endless names a pack by its index, so A is "0" in the table A, B and "1" in B, A. Endless2
  // names it by its content, which stays "IAP_A" in both.
  const struct {
    Ladder ladder;
    const char *before, *after;  // how orders name pack A
  } sales[] = {
      {{"Endless", "milestone,reward1Type,reward1Amount,reward1AddType,payType,payAdditionalInfo,chinaAdsCount",
        "{1},Coin,7,Item,IAP,{0},9"},
       "0",
       "1"},
      {{"Endless2", "content,amountContent,title,rewardType,amount,addType,adsChina", "IAP_{0},{0},,Coin,7,Item,9"},
       "IAP_A",
       "IAP_A"},
  };
  for (const auto& sale : sales) {
    SCOPED_TRACE(sale.ladder.type);
    auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(sale.ladder.type)); };
    Open(sale.ladder.type, "sale", "https://files/steps.csv");
    Edit(sale.ladder, {"A", "B"});
    // One video of the nine that the pack costs, so it isn't paid yet and the count has to be
    // kept.
    EXPECT_FALSE(event()->CountVideoFor(sale.before, 9));
    Edit(sale.ladder, {"B", "A"});
    // The one video must be found under the name that A has now. Had the count stayed with the
    // place, it would belong to B.
    EXPECT_EQ(event()->VideosFor(sale.after), 1);
  }
}

// An offer is cut short for an evening, and mended. Whoever has paid for it before, on or after that evening gets all that it
// promised, and so does who has it on that evening for the first time.
TEST_F(EditedTable, ABuyerGetsAllWhateverEveningHePays) {
  Start(200);
  // In each offer the damaged table gives less than the whole one, and the whole one comes to 100:
  // 60 + 40 in gifts, 20 + 30 + 50 in steps, 60 + 40 in daily rows. The coin of the pack itself
  // isn't part of it, as the order in this test names a pack but carries no rewards.
  const std::string gifts = "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nPack,true,Coin,1,Item,-1,0\n"
                            "Gift,false,Coin,60,Item,-1,0\n",
                    steps = "content,target,rewardType,amount,addType\n\n1,0,Coin,20,Item\n2,0,Coin,30,Item\n",
                    week = "packageName,offerType,offerRewardType,rewardType,amount,addType,adsChina\n\n"
                           "Week,Cute,Now,Coin,1,Item,1\nWeek,Cute,Daily,Coin,60,Item,1\n";
  const struct {
    const char *type, *pack;
    std::string damaged, whole;
    std::function<void()> take = [] {};  // the player taps whatever is open
  } offers[] = {
      {"PromotionPack", "Pack", gifts, gifts + "Other,false,Coin,40,Item,-1,0\n", [] { OfferPromotionManager::I->ClaimOpen(); }},
      {"OfferProgress", "Progress Bundle", steps, steps + "3,0,Coin,50,Item\n", [] { OfferProgressPackManager::I->ClaimOpen(); }},
      {"Offer7DaysPack", "Cute", week, week + "Week,Cute,Daily,Coin,40,Item,1\n", [] { Offer7DaysPackManger::I->ClaimDay(); }},
  };
  // The values are used as indexes into the words of the trace below, so both must keep the same
  // order.
  enum eWhen { Before, OnThatEvening, After, OnTheFirstEvening };
  int number = 0;
  for (const auto& offer : offers)
    for (eWhen when : {Before, OnThatEvening, After, OnTheFirstEvening}) {
      SCOPED_TRACE(Text::Format("{0}, paid {1}", offer.type, std::array{"before", "on", "after", "on the first"}[size_t(when)]));
      Open(offer.type, Text::Format("sale-{0}", ++number), "https://files/steps.csv");
      auto open = [&](const std::string& table) {
        files.Set("steps.csv", table);
        list.data[0].ver++;
        StartAgain();
        SignIn();
      };
      // Takes the place of StartAgain with a restart of the events alone, so that the mended table
      // reaches a game that goes on running, with the payment just made.
      auto mendWhileGameRuns = [&] {
        files.Set("steps.csv", offer.whole);
        list.data[0].ver++;
        DynamicEventManager::I->RestartDynamicEvent();
        SignIn();
      };
      auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(offer.type)); };
      // Pays and taps at once, so that the player claims what the table of that moment offers.
      // What it lacks has to come from later taps.
      auto pay = [&] {
        event()->GrantPack({.content = offer.pack}, event()->CurrentEventId());
        offer.take();
      };
      // Three of the four buyers see the whole table first, then the damaged one, then the whole
      // one again, and differ in where they pay. The fourth meets the damaged table with nothing
      // good before it, pays, and gets the mended one without a new start.
      open(when == OnTheFirstEvening ? offer.damaged : offer.whole);
      const int coins = Coins();
      if (when == Before) pay();
      if (when != OnTheFirstEvening) open(offer.damaged);
      if (when == OnThatEvening || when == OnTheFirstEvening) pay();
      if (when == OnTheFirstEvening) mendWhileGameRuns();
      else open(offer.whole);
      EXPECT_TRUE(event()->IsAvailable() || event()->CheckEndCondition());
      if (when == After) pay();
      // The week's offer is claimed by the day, so a day has to pass before its daily rows can all
      // have been given.
      now += DAY;
      // Taps before each start, so that what the first round pays is tried again in the second. A
      // gift that came twice would lift the sum above 100.
      for (int start = 0; start < 2; start++) {
        offer.take();
        StartAgain();
        SignIn();
      }
      EXPECT_EQ(Coins(), coins + 100);
    }
}

// The player has reached a prize and not claimed it, and the window is over. Its table is gone from this device, so that of the
// next window pays.
TEST_F(EditedTable, TheNextTablePaysWhatTheLastOneOwes) {
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  Start(200);
  WatchVideo();  // The bonus for purchases is only for players who have paid before.
  files.Set("levels.csv", "chestLevel,keyLevel,chestDuration,keyDuration\n\n1,2,600,600\n");
  ServeTables({"race_bots", "arena_bots", "contest", "league", "festival_pack", "pass_chests"});
  // The order has a pack's name and no rewards, so that buying changes no coins and the check
  // before the window ends still holds.
  auto buy = [](const char* type, const char* pack) {
    BaseDynamicEvent* offer = BaseDynamicEvent::Find(*Parse<eDynamicEventType>(type));
    offer->GrantPack({.content = pack}, offer->CurrentEventId());
  };
  // Each case has its own way to reach a prize and leave it unclaimed. Most tables have a second
  // row that is worth 1 or out of reach, so that a wrong row shows in the sum. The progress offer
  // owes both steps, 10 + 20, and so does the pass with its two sides; the daily row of 5 in the
  // week's offer must be paid six times to make 30.
  const struct {
    const char* type;
    DynamicEventKeys keys;
    std::string table;
    std::function<void()> reach;
    int coins = 30;
  } cases[] = {
      {"OfferProgress", JustSteps(), "content,target,rewardType,amount,addType\n\n1,0,Coin,10,Item\n2,9,Coin,20,Item\n",
       [&] { buy("OfferProgress", "Progress Bundle"); }},
      {"PromotionPack", JustSteps(),
       "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nPack,true,Coin,1,Item,-1,0\nGift,false,Coin,30,Item,-1,0\n",
       [&] { buy("PromotionPack", "Pack"); }},
      {"Offer7DaysPack", JustSteps(),
       "packageName,offerType,offerRewardType,rewardType,amount,addType,adsChina\n\nWeek,Cute,Now,Coin,1,Item,1\n"
       "Week,Cute,Daily,Coin,5,Item,1\n",
       [&] { buy("Offer7DaysPack", "Cute"); }},
      {"ArcheryArena",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigBotURL", "https://files/arena_bots.csv"}}},
       "rank,rewardType,amount,addType\n\n1,Coin,30,Item\n2,Coin,1,Item\n",
       [] { EventArcheryArenaManager::I->saveData.score = 1'000'000; }},
      {"Festival", FestivalSteps(),
       "milestone,amount,reward1Type,reward1Amount,reward1AddType\n\n1,10,Coin,30,Item\n2,10,Coin,1,Item\n",
       [] { WinFestivalBalls(10); }},
      {"MissionPass", PassSteps(),
       std::string(PASS_COLUMNS) + "1,1,0,,Coin,10,Item,,Coin,20,Item\n2,9,0,,Coin,1,Item,,Coin,1,Item\n",
       &BuyPassAndFillFirstStep},
      {"InstantShowdown",
       {{{"TargetBoosterType", "Bomb"},
         {"DurationBattle", "60"},
         {"DurationResult", "60"},
         {"BattleFee", "50"},
         {"ConfigURL", "https://files/steps.csv"},
         {"ConfigBotURL", "https://files/arena_bots.csv"}}},
       "rank,rewardType,amount,addType\n\n1,Coin,1,Item\n2,Coin,30,Item\n",
       [] {
    // The battle is set to its end and not fought out. A score of 1 is expected to bring the
    // second place: its row gives 30, and that of the first gives 1.
    InstantShowdown().saveData.battleStatus = TimedBattle::eBattleStatus::EndBattle;
    InstantShowdown().saveData.battleScore = 1;
  }},
      {"PurchaseBonus",
       {{{"RequireType", "Ads"}, {"ConfigURL", "https://files/steps.csv"}}},
       "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,price\n\n1,0,Coin,30,Item,1\n2,0,Coin,1,Item,9\n",
       &WatchVideo},
      {"Pinatas", JustSteps(), "requireToken,hookPoint,rewardType,amount,addType\n\n1,0.5,Coin,30,Item\n99,1,Coin,1,Item\n",
       [] { Pinatas().OnLevelWon(true); }},
      {"WinStreak", JustSteps(), "content,levelRequired,rewardType,amount,addType\n\nA,1,Coin,30,Item\nB,9,Coin,1,Item\n",
       [] { EventWinStreakManager::I->AddScore(1); }},
      {"ChestChase",
       {{{"ConfigURL", "https://files/levels.csv"}, {"ConfigRewardURL", "https://files/steps.csv"}}},
       "index,rewardType,amount,addType\n\n0,Coin,30,Item\n",
       [this] { WinLevels(2); }},
      {"TopRacer",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigBot", "https://files/race_bots.csv"}}},
       "rewardTypeList,rewardAmountList,rewardAddTypeList\n\nCoin,30,Item\nCoin,1,Item\nCoin,1,Item\n",
       [] {
    DuckRaceManager::I->StartRace();
    // The race is put at its end with the player as the first and sole winner, which is place 1
    // and its 30 coins. The other two rows give 1.
    DuckRaceManager::I->saveData.curEventState = DuckRaceEventState::End;
    DuckRaceManager::I->saveData.playerWins = {DuckRaceManager::PLAYER};
  }},
      {"Quest",
       {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/steps.csv"}}},
       "questName,quantity,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType\n\n"
       "Red,1;9;9,Coin;Coin;Coin,30;1;1,Item;Item;Item,,,\n",
       [] { QuestManager::I->CheatAddCollectAmount(1); }},
      {"WeeklyContest",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/contest.csv"}}},
       "rank,chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-100,Chest01,Coin,30,Item\n",
       [] { WeeklyContestManager::I->OnLevelWon(true); }},
      {"UserLeague",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/league.csv"}}},
       "Rank,Chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-100,Chest01,Coin,30,Item\n",
       [] {
    UserLeagueManager& race = *UserLeagueManager::I;
    // The player is marked as taking part before the league is brought to its end, so that a place
    // is owed. The row covers ranks 1 to 100 with the same prize, so the exact rank doesn't matter
    // here.
    race.saveData.IsJoinEvent = true;
    race.CheatUserLeagueEnd(0);
    race.CheckAndRefreshStatus();
  }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.type);
    const eDynamicEventType type = *Parse<eDynamicEventType>(each.type);
    // The id is made of the window and the type, such as "firstFestival" and "nextFestival".
    // Called twice with the same window it is just another start, not another event.
    auto begin = [&](const char* window) {
      list.data.clear();
      Schedule(std::string(window) + each.type, each.type, 20, each.keys);
      StartAgain();
      SignIn();
    };
    files.Set("steps.csv", each.table);
    begin("first");
    ASSERT_TRUE(BaseDynamicEvent::Find(type)->IsAvailable());
    const int coins = Coins();
    each.reach();
    BaseDynamicEvent::Find(type)->SetDataChanged();
    // The prize must be reached and still unpaid here. Otherwise the sum at the end could be right
    // although the next window paid nothing.
    ASSERT_EQ(Coins(), coins);
    // Done while the first window is still in the calendar, since its line is looked up by id and
    // begin("next") clears the list.
    EventFiles::DeleteTables(type, *DynamicEventConfigHandler::I->FindLine(type, std::string("first") + each.type));
    now += 40 * DAY;
    // The first start of the new window pays the debt from its own table, which has the same rows.
    // The second must add nothing.
    for (int start : {1, 2}) {
      begin("next");
      EXPECT_EQ(Coins(), coins + each.coins) << "start " << start;
    }
  }
}

// A newer server may name a reward that this version of the game doesn't know. Only that reward is missing.
TEST_F(EditedTable, ARewardOfANewerGameHoldsUpNothing) {
  Start(200);
  ServeTables({"festival_pack", "pass_chests"});
  // Each table has one NewThing among its rewards, and the known ones that the player reaches are
  // worth 30 in all.
  const struct {
    const char* type;
    DynamicEventKeys keys;
    std::string table;
    std::function<void()> play;
  } cases[] = {
      {"OfferProgress", JustSteps(),
       "content,target,rewardType,amount,addType\n\n1,0,Coin,10,Item\n2,0,NewThing,5,Item\n3,0,Coin,20,Item\n",
       [] {
    OfferProgressPackManager& bundle = *OfferProgressPackManager::I;
    bundle.GrantPack({}, bundle.CurrentEventId());
    // Of three steps two can be claimed; the one with the unknown reward isn't counted, so the
    // player sees no prize that can't be given.
    EXPECT_EQ(bundle.GetClaimableRewardCount(), 2);
    bundle.ClaimOpen();
  }},
      {"Festival", FestivalSteps(),
       "milestone,amount,reward1Type,reward1Amount,reward1AddType\n\n1,10,Coin,10,Item\n2,10,NewThing,1,Item\n3,10,Coin,20,Item\n",
       [] {
    // 20 balls at 10 a step reach two steps, and yet 10 + 20 coins are expected, from the first
    // and third rows. So the row with the unknown reward may not use up any balls.
    WinFestivalBalls(20);
    EventFestivalManager::I->ClaimCompleted();
  }},
      {"MissionPass", PassSteps(),
       std::string(PASS_COLUMNS) + "1,1,0,,NewThing,5,Item,,Coin,30,Item\n2,9,0,,Coin,1,Item,,Coin,1,Item\n",
       [] {
    BuyPassAndFillFirstStep();
    // The free side of the step is unknown and the paid side gives 30, so one prize is left to
    // claim. The second step asks for 9 points and stays closed.
    EXPECT_EQ(MissionPassManager::I->GetClaimableRewardCount(), 1);
    MissionPassManager::I->ClaimAll();
  }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.type);
    list.data.clear();
    Schedule(each.type, each.type, 20, each.keys);
    files.Set("steps.csv", each.table);
    StartAgain();
    SignIn();
    const int coins = Coins();
    each.play();
    EXPECT_EQ(Coins(), coins + 30);
  }
}

// Games from before 2 January 2027 have noted prizes that a mistake in a table withheld. They are paid once.
TEST_F(EditedTable, WhatTheLastVersionOwedIsPaidOnce) {
  Start(200);
  for (const char* table : {"race", "race_bots", "quest"}) files.Set(std::string(table) + ".csv", Table(table));
  Schedule("race", "TopRacer", 20, {{{"ConfigRewardURL", "https://files/race.csv"}, {"ConfigBot", "https://files/race_bots.csv"}}});
  Schedule("quest", "Quest", 20, {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/quest.csv"}}});
  StartAgain();
  SignIn();
  // The debts are written into the records by hand: one place of the race, and two quests. Both
  // records are marked as changed, so that they last through the next start.
  DuckRaceManager::I->saveData.owedPlaces = {0};
  DuckRaceManager::I->SetDataChanged();
  QuestManager::I->saveData.owedQuests = {0, 1};
  QuestManager::I->SetDataChanged();
  // The sum is worked out from the tables in use, so that the test still holds when their prizes
  // change.
  int owed = CoinsIn(DuckRaceManager::I->GetPrize(0));
  for (int quest : {0, 1}) owed += CoinsIn(QuestManager::I->GetRewardInfo(quest));
  const int coins = Coins();
  for (int start : {1, 2}) {
    StartAgain();
    SignIn();
    EXPECT_EQ(Coins(), coins + owed) << "start " << start;
  }
}

// The game asks for the table until a designer has mended it. The player needn't start the game again.
TEST_F(EditedTable, AnOfferComesBackWithTheMendedTable) {
  const std::string whole = "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\nBonus,Coin,100,Item,0\n";
  // The first slip spoils the name of a column, the second empties the amount of the bonus, which
  // gives "Bonus,Coin,,Item,0".
  const struct {
    const char *right, *wrong;
  } slips[] = {{"amount", "amuont"}, {"100", ""}};
  Start(200);
  for (const auto& slip : slips) {
    SCOPED_TRACE(slip.right);
    files.Set("steps.csv", Text::Replace(whole, slip.right, slip.wrong));
    // Each slip gets an offer with its own id, so that no good table of the same event is there to
    // be used in its place.
    const std::string offer = std::string("combo ") + slip.right;
    Open("ComboPack", offer, "https://files/steps.csv");
    StartAgain();
    SignIn();
    Bed::Run(60);
    // The id is compared too, because the offer from the slip before may still be the current one
    // and would pass for the new one.
    const auto isOn = [&offer] {
      return OfferOnSalePackManager::I->IsAvailable() && OfferOnSalePackManager::I->CurrentEventId() == offer;
    };
    EXPECT_FALSE(isOn());
    // Neither ver is raised nor the game started again: the mended table can arrive just because
    // the running game asks for it once more.
    files.Set("steps.csv", whole);
    Bed::Run(90);
    EXPECT_TRUE(isOn());
    EXPECT_EQ(OfferOnSalePackManager::I->BonusRewards().size(), 1);
    // Once the table is good the asking must stop, so another run may not add a single request.
    const size_t questions = asked.size();
    Bed::Run(90);
    EXPECT_EQ(asked.size(), questions) << "the game still asks";
  }
}

// The player may choose from the packs: when all of them are bought the chest comes, and it comes once.
TEST_F(EditedTable, TheCombosChestComesOnce) {
  const Ladder combo = {"ComboPack", "namePack,rewardType,amount,addType,adsChina", "{0},Coin,1,Item,1", {}};
  // What counts is how many packs were bought, not their names. With A and B bought and B renamed
  // to New, buying C makes three of three, so the chest comes though New was never ordered. If A
  // is taken out, the two bought packs match the two left, B and C, and the chest comes with the
  // edit itself.
  const struct {
    const char* what;
    std::vector<std::string> bought, packs, after;  // before the edit; the table from then on; and bought then
  } cases[] = {{"nothing", {"A", "B"}, {"A", "B", "C", "Bonus"}, {"C"}},
               {"a bought one is renamed", {"A", "B"}, {"A", "New", "C", "Bonus"}, {"C"}},
               {"one is put in", {"A", "B"}, {"New", "A", "B", "Bonus"}, {"New"}},
               {"the one that he lacks is taken out", {"A", "B"}, {"A", "B", "Bonus"}, {}},
               {"a bought one is taken out", {"A", "B"}, {"B", "C", "Bonus"}, {}},
               {"one is put in behind the chest", {"A", "B", "C"}, {"A", "B", "C", "New", "Bonus"}, {}}};
  Start(200);
  auto manager = [] { return OfferOnSalePackManager::I.Get(); };
  int number = 0;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    auto buy = [&](const std::vector<std::string>& packs) {
      // Here the order carries its reward of one coin, so each purchase adds exactly one and the
      // chest adds one more: three purchases make 4.
      for (const std::string& pack : packs)
        manager()->GrantPack({.content = pack, .rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 1)}},
                             manager()->CurrentEventId());
    };
    Open("ComboPack", Text::Format("combo-{0}", ++number), "https://files/steps.csv");
    Edit(combo, {"A", "B", "C", "Bonus"});
    ASSERT_TRUE(manager()->IsAvailable());
    int coins = Coins();
    buy(each.bought);
    Edit(combo, each.packs);
    buy(each.after);
    // The same table once more, with a higher ver and a new start, to show that the chest doesn't
    // come again.
    Edit(combo, each.packs);
    EXPECT_EQ(Coins(), coins + int(each.bought.size() + each.after.size()) + 1) << "the chest holds one coin, too";
    EXPECT_FALSE(manager()->IsAvailable());
  }
}

// What the player pays for as the edit comes has another name then, or none.
TEST_F(EditedTable, APaymentCountsWhateverHasBecomeOfItsPack) {
  // The rungs differ just in their first cell, the name by which an order refers to them.
  const Ladder ladder = {
      "Endless2", "content,amountContent,title,rewardType,amount,addType,adsChina", "IAP_{0},Endless Small,,Coin,7,Item,0", {}};
  const std::vector<std::string> whole = {"1", "2", "3", "4"};
  Start(200);
  int number = 0;
  // The third rung is in turn still there, renamed, gone with all but the first, and moved one
  // place down by a new one at the front.
  for (const std::vector<std::string>& steps : {whole, {"1", "2", "New", "4"}, {"1"}, {"New", "1", "2", "3", "4"}}) {
    SCOPED_TRACE(Text::Join(steps, " "));
    auto event = [] { return EventEndless2Manager::I.Get(); };
    Open("Endless2", Text::Format("ladder-{0}", ++number), "https://files/steps.csv");
    Edit(ladder, whole);
    auto pay = [&](const char* rung) { event()->GrantPack({.content = rung}, event()->CurrentEventId()); };
    pay("IAP_1");
    pay("IAP_2");
    Edit(ladder, steps);
    // The order says IAP_3 even where the table of the moment has no such rung. It must count as
    // the third, and still do so when the whole table is back.
    pay("IAP_3");
    Edit(ladder, whole);
    EXPECT_EQ(event()->Taken(), 3);
    // An order for a rung that was already paid is delivered again. It may not move the player on
    // to the fourth.
    pay("IAP_2");
    EXPECT_EQ(event()->Taken(), 3) << "it was paid twice";
  }
}

// There are two packs, of which one is taken out, or renamed while the player pays for it.
TEST_F(EditedTable, OfTwoPacksEachIsSoldOnce) {
  // The rows have the same pack name and differ in their amount alone, which is the place: 1 coin
  // and 2 coins. The names of the steps aren't used, so a list of empty ones does for the edits
  // below.
  const Ladder discount = {"DiscountPack",
                           "packName,rewardTypeList,rewardAmountList,rewardAddTypeList,chinaAdsCount",
                           "Lighting Bundle,Coin,{1},Item,1",
                           {}};
  Start(200);
  Open("DiscountPack", "discount", "");
  // Open doesn't set this key, which is where this offer looks for its table. It is added before
  // Edit, so that it is there when the game starts.
  list.data[0].info.keys.push_back({"ConfigRewardURL", "https://files/steps.csv"});
  Edit(discount, {"A", "B"});
  ASSERT_TRUE(DiscountPackManager::I->IsAvailable());
  DiscountPackManager::I->GrantPack({.content = DiscountPackManager::PackListToCheck[0]}, "discount");
  for (size_t packs : {1, 2}) {
    Edit(discount, std::vector<std::string>(packs));
    // One pack has been bought. With one row left there is nothing more to sell, and with two rows
    // the offer must come back for the other.
    EXPECT_EQ(DiscountPackManager::I->IsAvailable(), packs == 2);
  }

  Open("WelcomeBack", "back", "https://files/steps.csv");
  Edit({"WelcomeBack", "namePack,tagValue,rewardType,amount,addType,adsChina", "{0},2,Coin,1,Item,1", {}}, {"New", "B"});
  OfferWelcomeBackManager& back = *OfferWelcomeBackManager::I;
  ASSERT_TRUE(back.IsAvailable());
  for (int bought : {1, 2}) {
    EXPECT_TRUE(back.IsAvailable());
    // The first order is for "A", which the table doesn't have, and the second for "B", which it
    // has. Each must set one more of the two marks, so an unknown name takes a free one and not
    // that of the other pack.
    back.GrantPack({.content = bought == 1 ? "A" : "B"}, "back");
    EXPECT_EQ(back.saveData.isClaimPack_1 + back.saveData.isClaimPack_2, bought);
  }
}

TEST_F(EditedTable, ARenamedGiftComesOnce) {
  // The gift stands between two packs. Just its name changes from edit to edit, while its 100
  // coins and its place stay.
  auto edit = [&](const std::string& gift) {
    files.Set("steps.csv", "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nPack,true,Coin,1,Item,-1,0\n" + gift +
                               ",false,Coin,100,Item,-1,0\nLast,true,Coin,1,Item,-1,0\n");
    for (DynamicEventInfo& line : list.data) line.ver++;
    StartAgain();
    SignIn();
  };
  Start(200);
  Open("PromotionPack", "gifts", "https://files/steps.csv");
  edit("Gift");
  edit("Other");
  auto promotion = [] { return OfferPromotionManager::I.Get(); };
  ASSERT_TRUE(promotion()->IsAvailable());
  // The last pack has no gift after it, so buying it opens none. The order that follows has a name
  // that no row has, and it still has to open the gift.
  promotion()->GrantPack({.content = "Last"}, promotion()->CurrentEventId());
  EXPECT_EQ(promotion()->CountOpen(), 0);
  promotion()->GrantPack({.content = "Its name as he ordered it"}, promotion()->CurrentEventId());
  int coins = Coins();
  // Three taps in each of three rounds may bring 100 coins once. The edit at the end of a round
  // sets the table for the next.
  for (const char* gift : {"Other", "Other", "Third"}) {  // the player has paid for it as it was then
    for (int tap = 0; tap < 3; tap++) promotion()->ClaimOpen();
    EXPECT_EQ(Coins(), coins + 100);
    edit(gift);
  }

  files.Set("steps.csv",
            "content,seasonsType,rewardType,amount,addType,adsChina\n\nA,Spring,Coin,1,Item,1\nB,Spring,Coin,1,Item,1\n");
  Open("SuperSale", "sale", "https://files/steps.csv");
  StartAgain();
  SignIn();
  OfferSuperSaleManager& sale = *OfferSuperSaleManager::I;
  ASSERT_EQ(sale.currentPackToday(), "A");
  sale.GrantPack({.content = "A"}, sale.CurrentEventId());
  EXPECT_TRUE(sale.GetClaimed(sale.currentPackToday()));
  // Puts New in the place of A, which was today's pack and has just been bought; B stays as it is.
  files.Set("steps.csv", Text::Replace(files.Get("steps.csv"), "A,", "New,"));
  list.data[0].ver++;
  StartAgain();
  SignIn();
  EXPECT_EQ(OfferSuperSaleManager::I->currentPackToday(), "New");
  EXPECT_FALSE(OfferSuperSaleManager::I->RowsOf("New").empty());
}

// Records as games from before 1 January 2027 have written them: with a mark for each row, and with its verdict that all is done.
TEST_F(EditedTable, ARecordOfAnOlderGameGoesOn) {
  Start(200);
  // Writes a record as saved text. The id of the running event goes in, so that the record belongs
  // to it and isn't taken for one of another window.
  auto put = [](BaseDynamicEvent& event, const std::string& fields) {
    event.SetData(R"({"eventId": ")" + event.CurrentEventId() + R"(", "hasJoinEvent": true, "numJoinEvent": 1, )" + fields + "}");
  };
  auto open = [this](const char* type, const std::string& table) {
    Open(type, type, "https://files/steps.csv");
    files.Set("steps.csv", table);
    StartAgain();
    SignIn();
  };
  // The table stays the same, but its higher ver and the new start make the game read the old
  // record and match it with the rows.
  auto again = [this] {
    for (DynamicEventInfo& line : list.data) line.ver++;
    StartAgain();
    SignIn();
  };
  open("Pinatas", "requireToken,hookPoint,rewardType,amount,addType\n\n1,0.3,Coin,1,Item\n2,0.6,Coin,10,Item\n9,1,Coin,100,Item\n");
  // The marks name rows by place. With 2 candies the first row is reached and claimed, the second,
  // which asks for 2, is reached and open, and the third asks for 9. So one claim is left, worth
  // 10.
  put(Pinatas(),
      R"("candy": 2, "isHasRewardAllWhenEndEvent": false, "listCheckClaimed": [{"content": "1", "value": 1, "isClaimed": true},
                    {"content": "2", "value": 2}, {"content": "3", "value": 9}])");
  Pinatas().SetDataChanged();
  again();
  int coins = Coins();
  EXPECT_EQ(Pinatas().GetClaimableRewardCount(), 1);
  Pinatas().ClaimReady();
  EXPECT_EQ(Coins(), coins + 10);

  open("Endless2",
       "content,amountContent,title,rewardType,amount,addType,adsChina\n\nFREE_1,,,Coin,7,Item,0\nADS_2,3,,Coin,7,Item,0\n"
       "FREE_3,,,Coin,7,Item,0\n");
  // One mark is claimed, which makes one pack taken. The value 2 stands for videos already watched
  // for ADS_2, out of the 3 it asks for, and must not be lost or pass to FREE_3.
  put(*EventEndless2Manager::I, R"("listCheckClaimed": [{"content": "FREE_1", "isClaimed": true}, {"content": "ADS_2", "value": 2},
                                   {"content": "FREE_3"}])");
  EventEndless2Manager::I->SetDataChanged();
  again();
  EXPECT_EQ(EventEndless2Manager::I->Taken(), 1);
  EXPECT_EQ(EventEndless2Manager::I->VideosFor("ADS_2"), 2);
  EXPECT_EQ(EventEndless2Manager::I->VideosFor("FREE_3"), 0);

  open("Endless", "milestone,reward1Type,reward1Amount,reward1AddType,payType,payAdditionalInfo,chinaAdsCount\n\n"
                  "1,Coin,7,Item,Free,,0\n2,Coin,7,Item,Free,,0\n");
  // The record says that one pack is taken and that all is done, but the table has two. The count
  // must win over the mark, so that the second pack can still be had.
  put(*EventEndlessManager::I, R"("curPackId": 1, "isComplete": true)");
  EventEndlessManager::I->SetDataChanged();
  again();
  EXPECT_TRUE(EventEndlessManager::I->IsAvailable()) << "its table had been cut short";
  EXPECT_EQ(EventEndlessManager::I->Taken(), 1);

  open("ComboPack", "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\nB,Coin,1,Item,1\nBonus,Coin,100,Item,0\n");
  put(*OfferOnSalePackManager::I, R"("listCheckClaimed": [{"namePack": "A", "isClaimed": true}, {"namePack": "B"}])");
  OfferOnSalePackManager::I->SetDataChanged();
  again();
  EXPECT_TRUE(OfferOnSalePackManager::I->GetClaimed("A"));
  EXPECT_FALSE(OfferOnSalePackManager::I->GetClaimed("B"));
  // And such an older game, on the player's other device, finds the marks that it looks for.
  OfferOnSalePackManager::I->saveData.listCheckClaimed.clear();
  // The list of marks is now empty in the saved record, so the purchase of B below has to bring
  // about a list with both packs, A unclaimed and B claimed. The chest has no mark in it.
  OfferOnSalePackManager::I->SetDataChanged();
  again();
  OfferOnSalePackManager::I->OnPackBought({.content = "B"});
  EXPECT_TRUE(Text::Contains(OfferOnSalePackManager::I->GetData(),
                             R"("listCheckClaimed":[{"namePack":"A","isClaimed":false},{"namePack":"B","isClaimed":true}])"))
      << OfferOnSalePackManager::I->GetData();
  // With A marked by the older game and B bought now, both packs are paid for and the chest is
  // due. The order carries no rewards, so the 100 coins are those of the chest.
  OfferOnSalePackManager::I->saveData.listCheckClaimed = {{"A", true}};
  coins = Coins();
  OfferOnSalePackManager::I->GrantPack({.content = "B"}, OfferOnSalePackManager::I->CurrentEventId());
  EXPECT_EQ(Coins(), coins + 100);
}

// A table with a slip is refused, whoever sends it. One that is good holds on: that of the same event, and also the one that came
// ahead of its first day.
TEST_F(EditedTable, ABadCellKeepsTheLastGoodTable) {
  // The bad table has the letter o in place of the zero, so the cell is no number. Reading just
  // its first digit would give 5, which the checks for 50 would show.
  const std::string columns = "requireToken,hookPoint,rewardType,amount,addType\n\n", good = columns + "1,1,Coin,50,Item\n",
                    bad = columns + "1,1,Coin,5o,Item\n";
  // Starts the game, lets it run a little so that tables can arrive, and gives the amount of the
  // last step in use, or -1 when there is no table.
  auto start = [this] {
    StartAgain();
    SignIn();
    Bed::Run(1);
    return Pinatas().listConfig.empty() ? -1 : Pinatas().listConfig.back().amount;
  };
  Start();
  files.Set("pinatas.csv", good);
  SchedulePinatas("first", 2);
  DynamicEventInfo& second = SchedulePinatas("second", 2);
  // Both ends move by the same two days, so the second event keeps its length and begins as the
  // first one ends.
  second.fromDate += 2 * DAY;
  second.toDate += 2 * DAY;
  EXPECT_EQ(start(), 50);
  files.Set("pinatas.csv", bad);
  for (DynamicEventInfo& line : list.data) line.ver++;
  EXPECT_EQ(start(), 50);
  // The second event begins while the server has the bad table. It must run on the good one that
  // was fetched before its first day.
  now += 2 * DAY;
  EXPECT_EQ(start(), 50);
  EXPECT_EQ(Pinatas().CurrentEventId(), "second");
  EXPECT_TRUE(Pinatas().IsAvailable());
  // A table that is good again must replace the one that was held, or the player would stay with
  // 50.
  files.Set("pinatas.csv", Text::Replace(good, "50", "60"));
  for (DynamicEventInfo& line : list.data) line.ver++;
  EXPECT_EQ(start(), 60);
  files.Set("pinatas.csv", bad);
  // The third event has an id for which no good table ever came, so that of the second may not be
  // lent to it.
  list.data.clear();
  SchedulePinatas("third", 2);
  start();
  EXPECT_EQ(Pinatas().CurrentEventId(), "second") << "the new event waits for a good table";
}
