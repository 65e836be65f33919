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

struct EditedTable : EventPlayer {
  // One with steps. In its rows `{0}` is the name of a step, and `{1}` its place, from 1 on.
  struct Ladder {
    const char *type, *columns, *row;
    std::function<bool()> takeOne;  // by the player's own way; false when nothing is there to take
    std::function<void()> win = [] {};  // the way to the next step
    std::string finished = "";  // the mark by which last week's game, on another device, knows that the player has finished
  };
  static constexpr const char* EMPTY = " without its amount";
  static int Coins() { return GameData::I->Coin(); }
  static bool Gives(const GivenRewards& given) { return !given.IsEmpty(); }

  template <class Manager>
  static bool TakeNextPack() {
    Manager& offer = *Manager::I;
    std::vector<PackOffer> packs = offer.PacksOf(offer.CurrentEventId());
    if (!offer.IsAvailable() || size_t(offer.Taken()) >= packs.size()) return false;
    offer.GrantPack(packs[size_t(offer.Taken())].sale, offer.CurrentEventId());
    return true;
  }
  static bool TakeBonus() {
    PurchaseBonusManager& bonus = *PurchaseBonusManager::I;
    std::vector<int> open = bonus.GetUnclaimedMilestones();
    return !open.empty() && Gives(bonus.ClaimPack(open[0]));
  }
  static bool TakeStreakStep() {
    EventWinStreakManager& streak = *EventWinStreakManager::I;
    for (const ValueClaimInfo& step : std::vector(streak.saveData.listCheckClaimed))
      if (Gives(streak.Claim(step.content))) return true;
    return false;
  }

  static void WatchVideo() {
    EvaluateUserManager::I->mData.TotalAdsRewardView++;
    EvaluateUserManager::I->SetDataChanged();
    GameAds::OnWatchAdsSuccess();
  }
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
      if (EventFestivalManager::I->GatheredBall() == BallStyle::None) return;
      LevelEventCollect::SetCollect(eDynamicEventType::Festival, 10);
      EventFestivalManager::I->OnLevelWon(true);
    }, "isComplete"},
        {"PurchaseBonus", "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,price", "{0},0,Coin,7,Item,{1}",
         &TakeBonus, &WatchVideo, "isComplete"},
        {"Pinatas", "requireToken,hookPoint,rewardType,amount,addType", "{1},0.{0},Coin,7,Item",
         [] { return Gives(Pinatas().ClaimReady()); },
         [] {
      if (Pinatas().CountsWins()) Pinatas().OnLevelWon(true);
    }, "isHasRewardAllWhenEndEvent"},
        {"WinStreak", "content,levelRequired,rewardType,amount,addType", "{0},1,Coin,7,Item", &TakeStreakStep,
         [] {
      if (EventWinStreakManager::I->IsOn()) EventWinStreakManager::I->AddScore(1);
    }, "isHasRewardAllWhenEndEvent"},
    };
  }
  void StartWithLadders() {
    files.Set("pack.csv",
              "type,amount,addType,adsChina,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType,"
              "reward2SecondRewardType,chinaAdsCount\n\nCoin,1000,Item,18,Coin,1,Item,Coin,1,Item,Coin,1\n");
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Start(200);
    WatchVideo();
  }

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

TEST_F(EditedTable, EveryStepIsTakenOnce) {
  StartWithLadders();
  // The player takes two of four steps; then comes the edit, which is mended in the end.
  const std::vector<std::string> whole = {"2", "4", "6", "8"};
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
      auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(ladder.type)); };
      Open(ladder.type, Text::Format("line-{0}", ++number), "https://files/steps.csv");
      Edit(ladder, whole);
      ASSERT_TRUE(event()->IsAvailable());
      if (std::string(ladder.type) == "DailyBonusAds") EventDailyAdsBonusManager::I->saveData.indexData = 0;
      const int before = Coins();
      auto play = [&](int levels) {
        for (int i = 0; i < levels; i++) ladder.win();
        event()->SetDataChanged();
      };
      auto take = [&](int most) {
        for (int i = 0; i < most && ladder.takeOne(); i++) {
        }
        return (Coins() - before) / 7;
      };
      play(2);
      EXPECT_EQ(take(2), 2);
      Edit(ladder, edit.steps);
      play(3);
      EXPECT_EQ(take(20), edit.thatEvening);
      for (int start : {1, 2}) {
        Edit(ladder, whole);
        play(1);  // a festival counts nothing while the last step that it has is full
        EXPECT_EQ(take(20), edit.all) << "start " << start;
        EXPECT_EQ(event()->GetClaimableRewardCount(), 0) << "start " << start;
      }
      if (!ladder.finished.empty() && edit.all == int(whole.size())) {
        EXPECT_TRUE(Text::Contains(event()->GetData(), "\"" + ladder.finished + "\":true")) << event()->GetData();
      }
    }
}

// The first table that the player's device gets has a slip in its second step, and is mended the next day.
TEST_F(EditedTable, AStepThatWasWithheldComesOnceWhenItIsMended) {
  StartWithLadders();
  int number = 0;
  for (const Ladder& ladder : Ladders()) {
    const std::string type = ladder.type;
    SCOPED_TRACE(type);
    auto edit = [&](const char* secondAmount) {
      std::string table = std::string(ladder.columns) + "\n\n";
      const char* amounts[] = {"1", secondAmount, "100", "1000"};
      for (size_t i = 0; i < std::size(amounts); i++)
        table += Text::Replace(Text::Format(ladder.row, i + 1, i + 1), "Coin,7", std::string("Coin,") + amounts[i]) + "\n";
      files.Set("steps.csv", table);
      list.data[0].ver++;
      StartAgain();
      SignIn();
    };
    auto play = [&] {
      for (int i = 0; i < 4; i++) ladder.win();
      while (ladder.takeOne()) {
      }
      BaseDynamicEvent::Find(*Parse<eDynamicEventType>(type))->SetDataChanged();
    };
    Open(ladder.type, Text::Format("withheld-{0}", ++number), "https://files/steps.csv");
    edit("");
    const int coins = Coins();
    play();
    for (int start : {1, 2}) {
      edit("10");
      play();
      EXPECT_EQ(Coins(), coins + 1111) << "start " << start;
    }
  }
}

// The player's goods stand in a row or a table of their own, and that lacks them just when the player claims.
TEST_F(EditedTable, WhatWasMissingThatEveningComesOnceWhenItIsMended) {
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  Start(200);
  auto buy = [](const char* pack) {
    OfferOnSalePackManager::I->GrantPack({.content = pack}, OfferOnSalePackManager::I->CurrentEventId());
  };
  const std::string combo = "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\n",
                    chests = "NameChest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\nChest01,Coin,1,Item\n",
                    quest =
                        "questName,quantity,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType\n\n",
                    chase = "index,rewardType,amount,addType\n\n1,Coin,1,Item\n",
                    race = "rewardTypeList,rewardAmountList,rewardAddTypeList\n\nCoin,1,Item\n",
                    contest = "rank,chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-1,Chest01,Coin,1,Item\n",
                    league = "Rank,Chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-1,Chest01,Coin,1,Item\n",
                    challenge = "content,rewardType,amount,addType\n\nbonus_day7,Coin,1,Item\n",
                    festival = "milestone,amount,reward1Type,reward1Amount,reward1AddType\n\n";
  files.Set("levels.csv", "chestLevel,keyLevel,chestDuration,keyDuration\n\n1,2,600,600\n3,4,600,600\n");
  files.Set("sets.csv", "packName,levelList\n\nfirst,1;2;3;4;5\n");
  files.Set("bots.csv", Table("race_bots"));
  files.Set("contest.csv", Table("contest"));
  files.Set("league.csv", Table("league"));
  files.Set("pack.csv", Table("festival_pack"));
  files.Set("pass.csv", "Milestone,LimitScore,ChinaAdsUnlockAmount,ChestFree,rewardFreeType,rewardFreeAmount,rewardFreeAddType,"
                        "ChestPass,rewardPassType,rewardPassAmount,rewardPassAddType\n\n1,1,0,,Coin,1,Item,,Coin,1,Item\n");
  const struct {
    const char *what, *type;
    DynamicEventKeys keys;  // `{"…", "https://files/steps.csv"}` is the table that is cut and mended
    std::string cut, whole;
    std::function<void()> reach, claim = [] {};
  } cases[] = {
      {"the combo's chest",
       "ComboPack",
       {{{"ConfigURL", "https://files/steps.csv"}}},
       combo,
       combo + "Bonus,Coin,100,Item,0\n",
       [&] { buy("A"); }},
      {"the chest and a pack",
       "ComboPack",
       {{{"ConfigURL", "https://files/steps.csv"}}},
       combo,
       combo + "B,Coin,1,Item,1\nBonus,Coin,100,Item,0\n",
       [&] { buy("A"); },
       [&] { buy("B"); }},
      {"the pass's bank",
       "MissionPass",
       {{{"Season", "1"},
         {"Theme_Type", "XmasPass"},
         {"packageName", "Mission Pass"},
         {"ConfigEventURL", "https://files/pass.csv"},
         {"ConfigBoxURL", "https://files/steps.csv"}}},
       chests,
       chests + "Bonus Bank,Coin,100,Item\n",
       [] {
    MissionPassManager& pass = *MissionPassManager::I;
    pass.GrantPack({}, pass.CurrentEventId());
    pass.AddScoreHasSetScoreNumber(1);
    EXPECT_EQ(CoinsIn(pass.ClaimAll().infos), 2);
  }},
      {"a quest's prize",
       "Quest",
       {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/steps.csv"}}},
       quest + "Red,1;9;9,,,,,,\n",
       quest + "Red,1;9;9,Coin;Coin;Coin,100;1;1,Item;Item;Item,,,\n",
       [] {
    QuestManager::I->CheatAddCollectAmount(1);
    QuestManager::I->ClaimReward();
  },
       [] { QuestManager::I->ClaimReward(); }},
      {"a chest of the chase",
       "ChestChase",
       {{{"ConfigURL", "https://files/levels.csv"}, {"ConfigRewardURL", "https://files/steps.csv"}}},
       chase,
       chase + "0,Coin,100,Item\n",
       [this] {
    WinLevels(2);
    ChestChaseManager::I->ClaimStages();
  },
       [] { ChestChaseManager::I->ClaimStages(); }},
      {"the second place of a race",
       "TopRacer",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigBot", "https://files/bots.csv"}}},
       race,
       race + "Coin,100,Item\n",
       [] {
    DuckRaceManager::I->saveData.curEventState = DuckRaceEventState::End;
    DuckRaceManager::I->saveData.playerWins = {1, DuckRaceManager::PLAYER};
    DuckRaceManager::I->TakePrize();
  }},
      {"the last place of a contest",
       "WeeklyContest",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/contest.csv"}}},
       contest + "2-10,Chest01,Coin,,Item\n",
       contest + "2-10,Chest01,Coin,100,Item\n",
       [] {
    WeeklyContestManager::I->ChestSetChestEndTime(0);
    WeeklyContestManager::I->OnLevelWon(true);
    WeeklyContestManager::I->Claim(WeeklyContestManager::eShow::Nothing);
  }},
      {"the last place in the league",
       "UserLeague",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/league.csv"}}},
       league + "2-100,Chest01,Coin,,Item\n",
       league + "2-100,Chest01,Coin,100,Item\n",
       [] {
    UserLeagueManager& race = *UserLeagueManager::I;
    race.saveData.IsJoinEvent = true;
    race.CheatUserLeagueEnd(0);
    race.CheckAndRefreshStatus();
    race.Settle();
  }},
      {"a day's challenge",
       "Challenge",
       {{{"LevelFolderURL", "https://files/levels"},
         {"LevelCoinFolderURL", "https://files/levels"},
         {"ConfigRewardURL", "https://files/steps.csv"},
         {"ComboURL", "https://files/sets.csv"},
         {"ComboCoinURL", "https://files/sets.csv"}}},
       challenge,
       challenge + "challenge_win,Coin,100,Item\n",
       [] {
    ChallengeManager::I->saveData.levelIds = {1};
    ChallengeManager::I->saveData.levelStateList = {CHALLENGELEVEL_STATE::UNLOCK};
    PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Challenge;
    LevelEvents::OnPreWin();
    PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  }},
      {"the festival's whole table",
       "Festival",
       {{{"Type", "Green"},
         {"Theme_Type", "ColorPop"},
         {"BG_Type", "ColorPop"},
         {"packageName", "Festival Bundle"},
         {"ConfigEventURL", "https://files/steps.csv"},
         {"ConfigPackURL", "https://files/pack.csv"}}},
       "",
       festival + "1,10,Coin,60,Item\n2,10,Coin,40,Item\n3,10,Coin,1,Item\n",
       [] {
    EventFestivalManager::I->saveData.currentMilestone = 3;
    EXPECT_FALSE(EventFestivalManager::I->OwesAfterEnd());
    EventFestivalManager::I->ClaimCompleted();
  },
       [] { EventFestivalManager::I->ClaimCompleted(); }},
  };
  int number = 0;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    list.data.clear();
    Schedule(Text::Format("evening-{0}", ++number), each.type, 20, each.keys);
    auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(each.type)); };
    auto start = [&](const std::string& table) {
      if (table.empty()) files.Remove("steps.csv");
      else files.Set("steps.csv", table);
      for (DynamicEventInfo& line : list.data) line.ver++;
      StartAgain();
      SignIn();
    };
    start(each.cut);
    EXPECT_EQ(event()->IsAvailable(), !each.cut.empty());
    each.reach();
    event()->SetDataChanged();
    EXPECT_EQ(event()->GetClaimableRewardCount(), 0) << "a red mark that leads to nothing";
    start(each.cut);
    const int coins = Coins();
    for (int day : {1, 2}) {
      start(each.whole);
      each.claim();
      EXPECT_EQ(Coins(), coins + 100) << "day " << day;
    }
  }
}

// An offer is damaged for an evening, and mended. Whoever has paid for it before, on or after that evening gets all that it
// promised, and so does who has it on that evening for the first time.
TEST_F(EditedTable, ABuyerGetsAllWhateverEveningHePays) {
  Start(200);
  const std::string combo = "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\n",
                    gifts = "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nPack,true,Coin,1,Item,-1,0\n"
                            "Gift,false,Coin,60,Item,-1,0\n",
                    steps = "content,target,rewardType,amount,addType\n\n1,0,Coin,20,Item\n2,0,Coin,30,Item\n",
                    week = "packageName,offerType,offerRewardType,rewardType,amount,addType,adsChina\n\n"
                           "Week,Cute,Now,Coin,1,Item,1\nWeek,Cute,Daily,Coin,60,Item,1\n";
  const struct {
    const char *type, *pack;
    std::string damaged, whole;
    std::function<void()> take = [] {};  // the player taps whatever is open
  } offers[] = {
      {"ComboPack", "A", combo + "Bonus,Coin,,Item,0\nBonus,Coin,40,Item,0\n",
       combo + "Bonus,Coin,60,Item,0\nBonus,Coin,40,Item,0\n"},
      {"PromotionPack", "Pack", gifts, gifts + "Other,false,Coin,40,Item,-1,0\n", [] { OfferPromotionManager::I->ClaimOpen(); }},
      {"OfferProgress", "Progress Bundle", steps, steps + "3,0,Coin,50,Item\n", [] { OfferProgressPackManager::I->ClaimOpen(); }},
      {"OfferProgress", "Progress Bundle", steps + "3,0,Coin,,Item\n4,0,Coin,40,Item\n",
       steps + "3,0,Coin,10,Item\n4,0,Coin,40,Item\n", [] { OfferProgressPackManager::I->ClaimOpen(); }},
      {"Offer7DaysPack", "Cute", week, week + "Week,Cute,Daily,Coin,40,Item,1\n", [] { Offer7DaysPackManger::I->ClaimDay(); }},
  };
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
      auto mendWhileGameRuns = [&] {
        files.Set("steps.csv", offer.whole);
        list.data[0].ver++;
        DynamicEventManager::I->RestartDynamicEvent();
        SignIn();
      };
      auto event = [&] { return BaseDynamicEvent::Find(*Parse<eDynamicEventType>(offer.type)); };
      auto pay = [&] {
        event()->GrantPack({.content = offer.pack}, event()->CurrentEventId());
        offer.take();
      };
      open(when == OnTheFirstEvening ? offer.damaged : offer.whole);
      const int coins = Coins();
      if (when == Before) pay();
      if (when != OnTheFirstEvening) open(offer.damaged);
      if (when == OnThatEvening || when == OnTheFirstEvening) pay();
      if (when == OnTheFirstEvening) mendWhileGameRuns();
      else open(offer.whole);
      EXPECT_TRUE(event()->IsAvailable() || event()->CheckEndCondition());
      if (when == After) pay();
      now += DAY;
      for (int start = 0; start < 2; start++) {
        offer.take();
        StartAgain();
        SignIn();
      }
      EXPECT_EQ(Coins(), coins + 100);
    }
}

// The table has a mistake from its first evening on, so there is no good one, and nobody mends it. What waits that evening comes when
// the next window begins, without the faulty cell itself. A reward that this version of the game doesn't know holds up nothing.
TEST_F(EditedTable, ASlipTakesAwayNothingButItself) {
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  Start(200);
  WatchVideo();  // The bonus for purchases is only for players who have paid before.
  files.Set("levels.csv", "chestLevel,keyLevel,chestDuration,keyDuration\n\n1,2,600,600\n");
  for (const char* table : {"race_bots", "arena_bots", "contest", "league", "festival_pack", "pass_chests"})
    files.Set(std::string(table) + ".csv", Table(table));
  const DynamicEventKeys justSteps{{{"ConfigURL", "https://files/steps.csv"}}};
  const DynamicEventKeys festival{{{"Type", "Green"},
                                   {"Theme_Type", "ColorPop"},
                                   {"BG_Type", "ColorPop"},
                                   {"packageName", "Festival Bundle"},
                                   {"ConfigEventURL", "https://files/steps.csv"},
                                   {"ConfigPackURL", "https://files/festival_pack.csv"}}};
  const DynamicEventKeys arena{{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigBotURL", "https://files/arena_bots.csv"}}};
  const std::string items = "userLevel,levelBot,rank,chest,listRewardType,listAmount,listAddType\n\n0,100,1-50,Chest01,";
  auto pay = [](const char* type, const char* pack) {
    BaseDynamicEvent* offer = BaseDynamicEvent::Find(*Parse<eDynamicEventType>(type));
    EXPECT_EQ(offer->IsAvailable(), Text::Contains(pack, "Sold")) << "an offer that would give only a part isn't sold";
    offer->GrantPack({.content = Text::Replace(pack, "Sold ", "")}, offer->CurrentEventId());  // It was ordered before.
  };
  auto winArena = [this] {
    EventArcheryArenaManager::I->saveData.score = 1'000'000;
    TimeOnline::UpdateServerTime(now += 21 * DAY);
    Bed::Run(2);
    EXPECT_TRUE(EventArcheryArenaManager::I->HasResult());
    EventArcheryArenaManager::I->Claim(EventArcheryArenaManager::I->CurrentEventId());
  };
  auto fillFestival = [] {
    LevelEventCollect::SetCollect(eDynamicEventType::Festival, 30);
    EventFestivalManager::I->OnLevelWon(true);
    LevelEventCollect::ClearCollectInfo();
    EventFestivalManager::I->ClaimCompleted();
  };
  auto catchFish = [this] {
    EventCollectItemManager::I->Join();
    EventCollectItemManager::I->saveData.score = 1'000'000;
    TimeOnline::UpdateServerTime(now += 21 * DAY);
    Bed::Run(2);
    EventCollectItemManager::I->Claim(EventCollectItemManager::eShow::Nothing);
  };
  const struct {
    const char *what, *type;
    DynamicEventKeys keys;
    std::string table;
    std::function<void()> play;
    int thatEvening, inTheEnd;  // Coins.
  } cases[] = {
      {"a bundle whose second step is empty", "OfferProgress", justSteps,
       "content,target,rewardType,amount,addType\n\n1,0,Coin,10,Item\n2,0,Coin,,Item\n3,0,Coin,20,Item\n",
       [&] { pay("OfferProgress", "Progress Bundle"), OfferProgressPackManager::I->ClaimOpen(); }, 0, 30},
      {"a bundle with an unknown step", "OfferProgress", justSteps,
       "content,target,rewardType,amount,addType\n\n1,0,Coin,10,Item\n2,0,NewThing,5,Item\n3,0,Coin,20,Item\n",
       [&] { pay("OfferProgress", "Sold Progress Bundle"), OfferProgressPackManager::I->ClaimOpen(); }, 30, 30},
      {"gifts of which one is empty", "PromotionPack", justSteps,
       "content,isPack,rewardType,amount,addType,cardId,adsChina\n\nPack,true,Coin,1,Item,-1,0\nA,false,Coin,10,Item,-1,0\n"
       "B,false,Coin,,Item,-1,0\nC,false,Coin,20,Item,-1,0\n",
       [&] { pay("PromotionPack", "Pack"), OfferPromotionManager::I->ClaimOpen(); }, 0, 30},
      {"days that lack a reward", "Offer7DaysPack", justSteps,
       "packageName,offerType,offerRewardType,rewardType,amount,addType,adsChina\n\nWeek,Cute,Now,Coin,1,Item,1\n"
       "Week,Cute,Daily,Coin,10,Item,1\nWeek,Cute,Daily,Bomb,,Item,1\n",
       [&] { pay("Offer7DaysPack", "Cute"), Offer7DaysPackManger::I->ClaimDay(); }, 0, 10 * Offer7DaysPackManger::maxDaily},
      {"the combo's chest", "ComboPack", justSteps,
       "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\nBonus,Coin,,Item,0\nBonus,Coin,30,Item,0\n",
       [&] { pay("ComboPack", "A"); }, 0, 30},
      {"the arena's first place with an unknown reward", "ArcheryArena", arena,
       "rank,rewardType,amount,addType\n\n1,Coin,10,Item\n1,NewThing,5,Item\n1,Coin,20,Item\n2,Coin,1,Item\n", winArena, 30, 30},
      {"the arena's first place with an empty reward", "ArcheryArena", arena,
       "rank,rewardType,amount,addType\n\n1,Coin,10,Item\n1,Coin,,Item\n1,Coin,20,Item\n2,Coin,1,Item\n", winArena, 0, 30},
      {"a festival with an unknown step", "Festival", festival,
       "milestone,amount,reward1Type,reward1Amount,reward1AddType\n\n1,10,Coin,10,Item\n2,10,NewThing,1,Item\n3,10,Coin,20,Item\n",
       fillFestival, 30, 30},
      {"a festival with an empty step", "Festival", festival,
       "milestone,amount,reward1Type,reward1Amount,reward1AddType\n\n1,10,Coin,10,Item\n2,10,Coin,,Item\n3,10,Coin,20,Item\n",
       fillFestival, 10, 30},
      {"the other side of the pass",
       "MissionPass",
       {{{"Season", "1"},
         {"Theme_Type", "XmasPass"},
         {"packageName", "Mission Pass"},
         {"ConfigEventURL", "https://files/steps.csv"},
         {"ConfigBoxURL", "https://files/pass_chests.csv"}}},
       "Milestone,LimitScore,ChinaAdsUnlockAmount,ChestFree,rewardFreeType,rewardFreeAmount,rewardFreeAddType,ChestPass,"
       "rewardPassType,rewardPassAmount,rewardPassAddType\n\n1,1,0,,Coin,,Item,,Coin,30,Item\n2,9,0,,Coin,1,Item,,Coin,1,Item\n",
       [] {
    MissionPassManager::I->GrantPack({}, MissionPassManager::I->CurrentEventId());
    MissionPassManager::I->AddScoreHasSetScoreNumber(1);
    MissionPassManager::I->ClaimAll();
  },
       30,
       30},
      {"a place in the big catch with an unknown reward", "CollectItems", justSteps,
       items + "Coin;NewThing;Coin,10;5;20,Item;Item;Item\n", catchFish, 30, 30},
      {"a place in the big catch whose amounts are too few", "CollectItems", justSteps, items + "Coin;Bomb,30,Item;Item\n",
       catchFish, 0, 30},
      {"a place in the big catch with an empty amount and a mistyped way", "CollectItems", justSteps,
       items + "Coin;Bomb;Coin;Coin,10;;20;999,Item;Item;Item;Itm\n", catchFish, 0, 30},
      {"a place in the big catch with an empty amount, and blanks behind the semicolons", "CollectItems", justSteps,
       items + "Coin; Bomb; Coin,10; ; 20,Item; Item; Item\n", catchFish, 0, 30},
      {"two days' battles",
       "InstantShowdown",
       {{{"TargetBoosterType", "Bomb"},
         {"DurationBattle", "60"},
         {"DurationResult", "60"},
         {"BattleFee", "50"},
         {"ConfigURL", "https://files/steps.csv"},
         {"ConfigBotURL", "https://files/arena_bots.csv"}}},
       "rank,rewardType,amount,addType\n\n1,Coin,1,Item\n2,Coin,15,Item\n2,Bomb,,Item\n",
       [] {
    for (int day : {1, 2}) {
      SCOPED_TRACE(day);
      InstantShowdown().saveData.battleStatus = TimedBattle::eBattleStatus::EndBattle;
      InstantShowdown().saveData.battleScore = 1;
      InstantShowdown().ClaimBattle();
      EXPECT_EQ(InstantShowdown().battleStatus(), TimedBattle::eBattleStatus::None) << "the next battle can't begin";
    }
  },
       0,
       30},
      {"a bonus for purchases",
       "PurchaseBonus",
       {{{"RequireType", "Ads"}, {"ConfigURL", "https://files/steps.csv"}}},
       "milestone,requirementMoney,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType,price\n\n"
       "1,0,Coin,30,Item,Bomb,,Item,1\n2,0,Coin,1,Item,,,,9\n",
       [] {
    WatchVideo();
    PurchaseBonusManager::I->ClaimOpen();
  },
       0,
       30},
      {"a piñata's gift", "Pinatas", justSteps,
       "requireToken,hookPoint,rewardType,amount,addType\n\n1,0.5,Coin,30,Item\n1,0.5,Bomb,,Item\n99,1,Coin,1,Item\n",
       [] {
    Pinatas().OnLevelWon(true);
    Pinatas().ClaimReady();
  }, 0, 30},
      {"a balloon's step that was reached before a loss", "WinStreak", justSteps,
       "content,levelRequired,rewardType,amount,addType\n\nA,1,Coin,30,Item\nA,1,Bomb,,Item\nB,9,Coin,1,Item\n",
       [] {
    EventWinStreakManager::I->AddScore(1);
    EventWinStreakManager::I->LoseLevel();
    TakeStreakStep();
  }, 0, 30},
      {"a chest of the chase",
       "ChestChase",
       {{{"ConfigURL", "https://files/levels.csv"}, {"ConfigRewardURL", "https://files/steps.csv"}}},
       "index,rewardType,amount,addType\n\n0,Coin,30,Item\n0,Bomb,,Item\n1,Coin,1,Item\n",
       [this] {
    WinLevels(2);
    ChestChaseManager::I->ClaimStages();
  },
       0,
       30},
      {"the winner of a race",
       "TopRacer",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigBot", "https://files/race_bots.csv"}}},
       "rewardTypeList,rewardAmountList,rewardAddTypeList\n\nCoin;Bomb,30,Item;Item\nCoin,1,Item\n",
       [] {
    DuckRaceManager::I->saveData.curEventState = DuckRaceEventState::End;
    DuckRaceManager::I->saveData.playerWins = {DuckRaceManager::PLAYER};
    DuckRaceManager::I->TakePrize();
  },
       0,
       30},
      {"a quest's second reward",
       "Quest",
       {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/steps.csv"}}},
       "questName,quantity,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType\n\n"
       "Red,1;9;9,Coin;Coin;Coin,30;1;1,Item;Item;Item,Bomb;Bomb;Bomb,,Item;Item;Item\n",
       [] {
    QuestManager::I->CheatAddCollectAmount(1);
    QuestManager::I->ClaimReward();
  },
       0,
       30},
      {"three quests, of which the second has an empty amount",
       "Quest",
       {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/steps.csv"}}},
       "questName,quantity,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType\n\n"
       "Red,1;1;1,Coin;Coin;Coin,10;;20,Item;Item;Item,,,\n",
       [] {
    for (int quest = 0; quest < QuestManager::MAX_QUEST_NUM; quest++) {
      QuestManager::I->CheatAddCollectAmount(1);
      QuestManager::I->ClaimReward();
    }
    EXPECT_TRUE(QuestManager::I->IsComplete());
  },
       0,
       30},
      {"a place in the contest, and in the one that had begun since",
       "WeeklyContest",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/contest.csv"}}},
       "rank,chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-100,Chest01,Coin;Bomb,30,Item;Item\n",
       [] {
    WeeklyContestManager::I->ChestSetChestEndTime(0);
    WeeklyContestManager::I->OnLevelWon(true);
    WeeklyContestManager::I->Claim(WeeklyContestManager::eShow::Nothing);
  },
       0,
       60},
      {"a place in the league",
       "UserLeague",
       {{{"ConfigRewardURL", "https://files/steps.csv"}, {"ConfigEventURL", "https://files/league.csv"}}},
       "Rank,Chest,rewardTypeList,rewardAmountList,rewardAddTypeList\n\n1-100,Chest01,Coin;Bomb,30,Item;Item\n",
       [] {
    UserLeagueManager& race = *UserLeagueManager::I;
    race.saveData.IsJoinEvent = true;
    race.CheatUserLeagueEnd(0);
    race.CheckAndRefreshStatus();
    race.Settle();
  },
       0,
       30},
  };
  int number = 0;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    auto begin = [&](const char* window) {
      list.data.clear();
      Schedule(Text::Format("{0}-{1}", window, number), each.type, 20, each.keys);
      StartAgain();
      SignIn();
    };
    number++;
    files.Set("steps.csv", each.table);
    begin("slip");
    const int coins = Coins();
    each.play();
    BaseDynamicEvent::Find(*Parse<eDynamicEventType>(each.type))->SetDataChanged();
    EXPECT_EQ(Coins(), coins + each.thatEvening);
    now += 40 * DAY;
    for (int start : {1, 2}) {
      begin("next");
      EXPECT_EQ(Coins(), coins + each.inTheEnd) << "start " << start;
    }
  }
}

// The piñata outlasts its window, also if its last gift is withheld meanwhile.
TEST_F(EditedTable, CandiesForAWithheldGiftStay) {
  const std::string columns = "requireToken,hookPoint,rewardType,amount,addType\n\n1,0.5,Coin,1,Item\n";
  files.Set("pinatas.csv", columns + "3,1,Coin,,Item\n");
  SchedulePinatas("first", 2);
  Start();
  SignIn();
  WinLevels(2);
  Pinatas().ClaimReady();
  EXPECT_EQ(Pinatas().GetClaimableRewardCount(), 0);
  Pinatas().SetDataChanged();
  list.data.clear();
  now += 3 * DAY;
  files.Set("pinatas.csv", columns + "3,1,Coin,70,Item\n");
  SchedulePinatas("second", 2);
  StartAgain();
  SignIn();
  const int coins = Coins();
  WinLevels(1);
  Pinatas().ClaimReady();
  EXPECT_EQ(Coins(), coins + 70);
}

// The game asks for the table until a designer has mended it. The player needn't start the game again.
TEST_F(EditedTable, AnOfferComesBackWithTheMendedTable) {
  const std::string whole = "namePack,rewardType,amount,addType,adsChina\n\nA,Coin,1,Item,1\nBonus,Coin,100,Item,0\n";
  const struct {
    const char *right, *wrong;
  } slips[] = {{"amount", "amuont"}, {"100", ""}};  // The first makes the table useless. The second withholds the chest.
  Start(200);
  for (const auto& slip : slips) {
    SCOPED_TRACE(slip.right);
    files.Set("steps.csv", Text::Replace(whole, slip.right, slip.wrong));
    Open("ComboPack", std::string("combo ") + slip.right, "https://files/steps.csv");
    StartAgain();
    SignIn();
    Bed::Run(60);
    EXPECT_FALSE(OfferOnSalePackManager::I->IsAvailable());
    files.Set("steps.csv", whole);
    Bed::Run(90);
    EXPECT_TRUE(OfferOnSalePackManager::I->IsAvailable());
    EXPECT_EQ(OfferOnSalePackManager::I->BonusRewards().size(), 1);
    const size_t questions = asked.size();
    Bed::Run(90);
    EXPECT_EQ(asked.size(), questions) << "the game still asks";
  }
}

// The player may choose from the packs: when all of them are bought the chest comes, and it comes once.
TEST_F(EditedTable, TheCombosChestComesOnce) {
  const Ladder combo = {"ComboPack", "namePack,rewardType,amount,addType,adsChina", "{0},Coin,1,Item,1", {}};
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
    Edit(combo, each.packs);
    EXPECT_EQ(Coins(), coins + int(each.bought.size() + each.after.size()) + 1) << "the chest holds one coin, too";
    EXPECT_FALSE(manager()->IsAvailable());
  }
}

// What the player pays for as the edit comes has another name then, or none.
TEST_F(EditedTable, APaymentCountsWhateverHasBecomeOfItsPack) {
  const Ladder ladder = {
      "Endless2", "content,amountContent,title,rewardType,amount,addType,adsChina", "IAP_{0},Endless Small,,Coin,7,Item,0", {}};
  const std::vector<std::string> whole = {"1", "2", "3", "4"};
  Start(200);
  int number = 0;
  for (const std::vector<std::string>& steps : {whole, {"1", "2", "New", "4"}, {"1"}, {"New", "1", "2", "3", "4"}}) {
    SCOPED_TRACE(Text::Join(steps, " "));
    auto event = [] { return EventEndless2Manager::I.Get(); };
    Open("Endless2", Text::Format("ladder-{0}", ++number), "https://files/steps.csv");
    Edit(ladder, whole);
    auto pay = [&](const char* rung) { event()->GrantPack({.content = rung}, event()->CurrentEventId()); };
    pay("IAP_1");
    pay("IAP_2");
    Edit(ladder, steps);
    pay("IAP_3");
    Edit(ladder, whole);
    EXPECT_EQ(event()->Taken(), 3);
    pay("IAP_2");
    EXPECT_EQ(event()->Taken(), 3) << "it was paid twice";
  }
}

// There are two packs, of which one is taken out, or renamed while the player pays for it.
TEST_F(EditedTable, OfTwoPacksEachIsSoldOnce) {
  const Ladder discount = {"DiscountPack",
                           "packName,rewardTypeList,rewardAmountList,rewardAddTypeList,chinaAdsCount",
                           "Lighting Bundle,Coin,{1},Item,1",
                           {}};
  Start(200);
  Open("DiscountPack", "discount", "");
  list.data[0].info.keys.push_back({"ConfigRewardURL", "https://files/steps.csv"});
  Edit(discount, {"A", "B"});
  ASSERT_TRUE(DiscountPackManager::I->IsAvailable());
  DiscountPackManager::I->GrantPack({.content = DiscountPackManager::PackListToCheck[0]}, "discount");
  for (size_t packs : {1, 2}) {
    Edit(discount, std::vector<std::string>(packs));
    EXPECT_EQ(DiscountPackManager::I->IsAvailable(), packs == 2);
  }

  Open("WelcomeBack", "back", "https://files/steps.csv");
  Edit({"WelcomeBack", "namePack,tagValue,rewardType,amount,addType,adsChina", "{0},2,Coin,1,Item,1", {}}, {"New", "B"});
  OfferWelcomeBackManager& back = *OfferWelcomeBackManager::I;
  ASSERT_TRUE(back.IsAvailable());
  for (int bought : {1, 2}) {
    EXPECT_TRUE(back.IsAvailable());
    back.GrantPack({.content = bought == 1 ? "A" : "B"}, "back");
    EXPECT_EQ(back.saveData.isClaimPack_1 + back.saveData.isClaimPack_2, bought);
  }
}

TEST_F(EditedTable, ARenamedGiftComesOnce) {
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
  promotion()->GrantPack({.content = "Last"}, promotion()->CurrentEventId());
  EXPECT_EQ(promotion()->CountOpen(), 0);
  promotion()->GrantPack({.content = "Its name as he ordered it"}, promotion()->CurrentEventId());
  int coins = Coins();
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
  files.Set("steps.csv", Text::Replace(files.Get("steps.csv"), "A,", "New,"));
  list.data[0].ver++;
  StartAgain();
  SignIn();
  EXPECT_EQ(OfferSuperSaleManager::I->currentPackToday(), "New");
  EXPECT_FALSE(OfferSuperSaleManager::I->RowsOf("New").empty());
}

// Records as an older game has written them: with a mark for each row, and with its verdict that all is done.
TEST_F(EditedTable, ARecordOfAnOlderGameGoesOn) {
  Start(200);
  auto put = [](BaseDynamicEvent& event, const std::string& fields) {
    event.SetData(R"({"eventId": ")" + event.CurrentEventId() + R"(", "hasJoinEvent": true, "numJoinEvent": 1, )" + fields + "}");
  };
  auto open = [this](const char* type, const std::string& table) {
    Open(type, type, "https://files/steps.csv");
    files.Set("steps.csv", table);
    StartAgain();
    SignIn();
  };
  auto again = [this] {
    for (DynamicEventInfo& line : list.data) line.ver++;
    StartAgain();
    SignIn();
  };
  open("Pinatas", "requireToken,hookPoint,rewardType,amount,addType\n\n1,0.3,Coin,1,Item\n2,0.6,Coin,10,Item\n9,1,Coin,100,Item\n");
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
  put(*EventEndless2Manager::I, R"("listCheckClaimed": [{"content": "FREE_1", "isClaimed": true}, {"content": "ADS_2", "value": 2},
                                   {"content": "FREE_3"}])");
  EventEndless2Manager::I->SetDataChanged();
  again();
  EXPECT_EQ(EventEndless2Manager::I->Taken(), 1);
  EXPECT_EQ(EventEndless2Manager::I->VideosFor("ADS_2"), 2);
  EXPECT_EQ(EventEndless2Manager::I->VideosFor("FREE_3"), 0);

  open("Endless", "milestone,reward1Type,reward1Amount,reward1AddType,payType,payAdditionalInfo,chinaAdsCount\n\n"
                  "1,Coin,7,Item,Free,,0\n2,Coin,7,Item,Free,,0\n");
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
  OfferOnSalePackManager::I->SetDataChanged();
  again();
  OfferOnSalePackManager::I->OnPackBought({.content = "B"});
  EXPECT_TRUE(Text::Contains(OfferOnSalePackManager::I->GetData(),
                             R"("listCheckClaimed":[{"namePack":"A","isClaimed":false},{"namePack":"B","isClaimed":true}])"))
      << OfferOnSalePackManager::I->GetData();
  OfferOnSalePackManager::I->saveData.listCheckClaimed = {{"A", true}};
  coins = Coins();
  OfferOnSalePackManager::I->GrantPack({.content = "B"}, OfferOnSalePackManager::I->CurrentEventId());
  EXPECT_EQ(Coins(), coins + 100);
}

// A cell that can't be read would cost who claims that evening. A table that is good holds on: that of the same event, and also
// the one that came ahead of its first day.
TEST_F(EditedTable, ABadCellKeepsTheLastGoodTable) {
  const std::string columns = "requireToken,hookPoint,rewardType,amount,addType\n\n", good = columns + "1,1,Coin,50,Item\n",
                    bad = columns + "1,1,Coin,5o,Item\n";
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
  second.fromDate += 2 * DAY;
  second.toDate += 2 * DAY;
  EXPECT_EQ(start(), 50);
  files.Set("pinatas.csv", bad);
  for (DynamicEventInfo& line : list.data) line.ver++;
  EXPECT_EQ(start(), 50);
  now += 2 * DAY;
  EXPECT_EQ(start(), 50);
  EXPECT_EQ(Pinatas().CurrentEventId(), "second");
  EXPECT_TRUE(Pinatas().IsAvailable());
  files.Set("pinatas.csv", Text::Replace(good, "50", "60"));
  for (DynamicEventInfo& line : list.data) line.ver++;
  EXPECT_EQ(start(), 60);
  // A player who has no prizes yet plays with the rest of the table. A damaged prize gives nothing until it is mended.
  files.Set("pinatas.csv", bad + "1,1,Bomb,1,Item\n2,1,Coin,70,Item\n");
  list.data.clear();
  SchedulePinatas("third", 2);
  EXPECT_EQ(start(), 70);
}
