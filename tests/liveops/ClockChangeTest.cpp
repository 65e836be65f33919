// Nights in which clocks are changed: what has begun lasts as long as ever, and what ends at midnight shows the time that is really left.
#include "events/DuelFixture.h"
#include "events/festival/EventFestivalManager.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "menus/widgets/GlobalInfo.h"
#include "player/times/FreeAgain.h"
#include "services/analytics/TrackingEnums.h"
#include "social/league/UserLeagueManager.h"

struct ClockChange : DuelPlayer {
  static constexpr int HOUR = 3600;
  ClockChange() {
    ServeTables({"festival", "festival_pack", "league", "league_rewards"});
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Preferences::SetInt("FirstZone", HOUR);
    Preferences::SetText("FirstZoneSummer", "DE");
    now = DateTime(2026, 3, 28, 20).Seconds();
    ScheduleDuels("showdown", 300);
    Schedule("festival", "Festival", 300,
             {{{"Type", "Green"},
               {"Theme_Type", "ColorPop"},
               {"packageName", "Festival Bundle"},
               {"ConfigEventURL", "https://files/festival.csv"},
               {"ConfigPackURL", "https://files/festival_pack.csv"}}});
    Schedule("league", "UserLeague", 300,
             {{{"ConfigEventURL", "https://files/league.csv"}, {"ConfigRewardURL", "https://files/league_rewards.csv"}}});
    for (DynamicEventInfo& info : list.data) info.systemInfo.timeOpt = 0;
    Start();
    SignIn();
  }
  static EventInstantShowdownManager& Duels() { return *EventInstantShowdownManager::I; }
  static int64_t DuelLeft() { return Duels().BattleEnd() - TimeOnline::Stopwatch(); }  // as boards count
  static int64_t DoubleBallsLeft() { return EventFestivalManager::I->GetRemainTimeDoubleFestival(); }
  static int64_t RaceLeft() { return UserLeagueManager::I->RemainTimeSeconds(); }
};

TEST_F(ClockChange, NoHourIsLostAndNoneWon) {
  TimeOnline::BeginStopwatch("us");  // the country by which an older game has gone
  const struct {
    DateTime utc;  // two minutes before the change
    int64_t midnight;
  } nights[] = {{{2026, 3, 29, 0, 58}, 21 * HOUR + 120}, {{2026, 10, 25, 0, 58}, 22 * HOUR + 120}};
  for (const auto& night : nights) {
    int64_t begin = night.utc.Seconds();
    TimeOnline::UpdateServerTime(begin);
    UserLeagueManager::I->CheckStartNewEvent();
    int64_t race = RaceLeft(), event = Duels().GetRemainTime();
    ASSERT_TRUE(Duels().CanStartBattle()) << night.utc.Format();
    Duels().StartBattle();
    EventFestivalManager::I->AddTimeDoubleFestival(900, eTLocationType::offer, eTEarnLocation::festival_pack);
    FreeAgain::CHALLENGE.Take();
    for (int passed : {0, 60, 180, 299}) {
      TimeOnline::UpdateServerTime(begin + passed);
      Duels().UpdateBattle();
      EXPECT_EQ(Duels().battleStatus(), EventInstantShowdownManager::eBattleStatus::InBattle) << night.utc.Format() << passed;
      EXPECT_EQ(DuelLeft(), 300 - passed) << night.utc.Format();
      EXPECT_EQ(DoubleBallsLeft(), 900 - passed) << night.utc.Format();
      EXPECT_EQ(RaceLeft(), race - passed) << night.utc.Format();
      EXPECT_EQ(Duels().GetRemainTime(), event - passed) << night.utc.Format();
      EXPECT_EQ(FreeAgain::CHALLENGE.NextTime() - TimeOnline::Now(), night.midnight - passed) << night.utc.Format();
    }
    TimeOnline::UpdateServerTime(begin + 300);
    Duels().UpdateBattle();
    EXPECT_EQ(Duels().battleStatus(), EventInstantShowdownManager::eBattleStatus::EndBattle) << night.utc.Format();
    Duels().ClaimBattle();
  }
}

// An older game has noted when they end, by the clock of the player's country. Another device takes the stopwatch over with the
// progress.
TEST_F(ClockChange, AnUpdateMovesNoEnd) {
  int64_t newYork = TimeOnline::Now() - 4 * HOUR;
  Duels().StartBattle();
  Duels().saveData.durationBattle = newYork + 100;
  Duels().SetDataChanged();
  TimeOnline::BeginStopwatch("us");
  EXPECT_EQ(DuelLeft(), 100);
  StartAgain();
  TimeOnline::BeginStopwatch("jp");
  EXPECT_NEAR(double(DuelLeft()), 98, 2) << "it is noted only once";
}

// Neither in a line that was edited while it runs, nor in the next one.
TEST_F(ClockChange, DaysThatEndForEverybodyMoveNoLength) {
  TimeOnline::BeginStopwatch("us");
  for (const char* next : {"", "-2"}) {
    for (DynamicEventInfo& info : list.data) info.id += next, info.systemInfo.timeOpt = 1;
    StartAgain();
    SignIn();
    EXPECT_EQ(Duels().saveData.EndOfWindow() - TimeOnline::Stopwatch(), Duels().GetRemainTime()) << next;
  }
  Duels().StartBattle();
  EXPECT_EQ(DuelLeft(), 300);
}
