// A festival with its real tables: what wins bring, and what outlasts its end.
#include "config/rewards/ePrimitiveRewardType.h"
#include "events/festival/EventFestivalManager.h"
#include "liveops/EventFixture.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/widgets/GlobalInfo.h"
#include "services/analytics/TrackingEnums.h"

struct Festival : EventPlayer {
  Festival() {
    ServeTables({"festival", "festival_pack"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  }
  void ScheduleFestival(const std::string& id) {
    list.data.clear();
    Schedule(id, "Festival", 4,
             {{{"Type", "Green"},
               {"Theme_Type", "ColorPop"},
               {"packageName", "Festival Bundle"},
               {"ConfigEventURL", "https://files/festival.csv"},
               {"ConfigPackURL", "https://files/festival_pack.csv"}}});
  }
  static EventFestivalManager& I() { return *EventFestivalManager::I; }
  static void Win(int balls) {
    LevelEventCollect::SetCollect(eDynamicEventType::Festival, balls);
    I().OnPreWin();
    I().OnLevelWon(true);
    LevelEventCollect::ClearCollectInfo();
  }
  static int CoinsOf(int steps) {
    int coins = 0;
    for (int step = 1; step <= steps; step++)
      if (PrimitiveRewardInfo reward = I().GetRewardMilestone(step).value(); reward.Type == ePrimitiveRewardType::Coin)
        coins += reward.Amount;
    return coins;
  }
  static std::pair<int, int> State() { return {I().CurrentMilestone(), I().CurrentScore()}; }
};

TEST_F(Festival, WhatIsLeftOverFillsTheNextStep) {
  ScheduleFestival("festival-1");
  Start();
  StartAgain();  // claims save: records of a first start are not all registered here
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  int two = I().GetLimitScore(1) + I().GetLimitScore(2), last = int(I().ConfigEvent.size());
  Win(two + 3);
  EXPECT_EQ(State(), std::pair(3, 3));
  EXPECT_EQ(I().CalculatePlusScore(), two + 3);
  int coins = GameData::I->Coin();
  EXPECT_FALSE(I().ClaimCompleted().IsEmpty());
  EXPECT_TRUE(I().ClaimCompleted().IsEmpty());
  EXPECT_EQ(GameData::I->Coin(), coins + CoinsOf(2));

  I().SetIsAvailable(false);  // paid in the last run: the store answers before the festival is there
  I().AddTimeDoubleFestival(900, eTLocationType::offer, eTEarnLocation::festival_pack);
  I().CheckAvailable();
  Win(2);
  EXPECT_EQ(State(), std::pair(3, 7));
  TimeOnline::UpdateServerTime(now + 300);
  Win(100000);
  EXPECT_EQ(State(), std::pair(last, I().GetLimitScore(last)));
  EXPECT_TRUE(I().IsFinish());
  EXPECT_FALSE(I().IsComplete());
  I().ClaimCompleted();
  EXPECT_TRUE(I().IsComplete());

  // A player who has filled the whole festival keeps paid double balls for the next one, also those that are paid later.
  EXPECT_FALSE(I().HasDoubleFestival());
  I().AddTimeDoubleFestival(60, eTLocationType::offer, eTEarnLocation::festival_pack);
  Save();
  now += 28 * DAY;
  ScheduleFestival("festival-2");
  StartAgain();
  SignIn();
  ASSERT_TRUE(I().HasDoubleFestival());
  EXPECT_NEAR(double(I().GetRemainTimeDoubleFestival()), 600 + 60, 5);
}

// Their time ends while the player is in a level, and then goes on after the festival was out of the calendar for a while.
TEST_F(Festival, DoubleBallsLastToTheEndOfALevelAndWaitForAPausedFestival) {
  ScheduleFestival("festival-1");
  Start();
  SignIn();
  I().AddTimeDoubleFestival(900, eTLocationType::offer, eTEarnLocation::festival_pack);
  for (const auto& [isDoubleAtStart, score] : {std::pair(true, 6), std::pair(false, 9)}) {
    I().OnLevelStart();
    TimeOnline::UpdateServerTime(now + 1000);
    Win(3);
    EXPECT_EQ(I().CurrentScore(), score) << isDoubleAtStart;
  }

  I().AddTimeDoubleFestival(900, eTLocationType::offer, eTEarnLocation::festival_pack);
  constexpr int BEFORE_PAUSE = 300, PAUSE = 7200;
  TimeOnline::UpdateServerTime(now + 1000 + BEFORE_PAUSE + PAUSE);
  EXPECT_FALSE(I().HasDoubleFestival());
  I().GoOnAfter(PAUSE);
  I().OnRunning();
  EXPECT_NEAR(double(I().GetRemainTimeDoubleFestival()), 900 - BEFORE_PAUSE, 5);
}

// An older game has let them run on where nothing was left to fill.
TEST_F(Festival, DoubleBallsOfAFullTrackWait) {
  ScheduleFestival("festival-1");
  Start();
  StartAgain();
  SignIn();
  Win(100000);
  I().saveData.doubleFestivalTime = TimeOnline::Stopwatch() + 600;
  I().saveData.doubleLength = 600;
  I().SetDataChanged();
  StartAgain();
  SignIn();
  EXPECT_EQ(I().GetRemainTimeDoubleFestival(), 0);
  EXPECT_NEAR(I().saveData.waitingDoubleTime, 600, 5);
}

TEST_F(Festival, ItsEndLosesNothing) {
  ScheduleFestival("festival-1");
  Start();
  SignIn();
  Win(I().GetLimitScore(1));
  int prize = CoinsOf(1);
  TimeOnline::UpdateServerTime(now + 10 * DAY);
  Bed::Run(2);
  ASSERT_FALSE(I().IsAvailable());
  I().AddTimeDoubleFestival(900, eTLocationType::offer, eTEarnLocation::festival_pack);  // a payment that took its time
  EXPECT_FALSE(I().HasDoubleFestival());
  Save();
  now += 28 * DAY;
  ScheduleFestival("festival-2");
  int coins = GameData::I->Coin();
  LevelEventCollect::SetCollect(eDynamicEventType::Festival, 24);  // by the level in which the next festival finds the player
  StartAgain();
  SignIn();
  ASSERT_TRUE(I().IsAvailable());
  EXPECT_EQ(LevelEventCollect::GetCollectAmount(eDynamicEventType::Festival), 0);
  EXPECT_EQ(GameData::I->Coin(), coins + prize);
  EXPECT_EQ(State(), std::pair(1, 0));
  EXPECT_TRUE(I().HasDoubleFestival());
}
