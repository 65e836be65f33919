// What the settings texts set. Each is given as part of a saved record.
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/SettingsText.h"
#include "player/PlayerFixture.h"

// Each test describes a saved record with With and then asks the config what it made of it. There
// is no config before the first With. The level is written straight into the save, and a last
// played level of 9 puts the player in level 10.
struct SettingsTexts : Player {
  GameRemoteConfig* config = nullptr;
  SettingsTexts() {
    Run();
    GameData::I->Data.MaxLevelPlayed = 9;
  }
  // A new run with this record.
  GameRemoteConfig& With(const std::string& fields) {
    // The old config goes at once, with its object, so that two never exist side by side.
    // References from an earlier With end here.
    if (config) DestroyNow(config->object);
    config = Object::Create("Remote")->Add<GameRemoteConfig>();
    // The fields are the inside of a JSON object. The settings are ready to be asked after
    // OnAllDataLoaded, which has to follow SetData.
    config->SetData("{" + fields + "}");
    config->OnAllDataLoaded();
    return *config;
  }
};

TEST_F(SettingsTexts, FreshRecordsHaveTheUsualOnes) {
  With("");
  EXPECT_EQ(config->PiggyCoinReward, (std::array{100, 300, 500}));
  EXPECT_EQ(config->PiggyCoinMin(), 5000);
  EXPECT_EQ(config->DailyOfferTime(), 4);
  EXPECT_EQ(config->LevelShowSub(), 7);
  With(R"("LevelShowSub": 0, "UseDailyOffer": true, "OfferPrice": 0)");
  // A 0 in the record is a real value here and doesn't fall back to the usual 7. For OfferPrice it
  // means that no price is set, and the caller's own 3 comes back.
  EXPECT_EQ(config->LevelShowSub(), 0);
  EXPECT_FALSE(config->UseDailyOffer());
  EXPECT_EQ(config->GetOfferPrice(3), 3);
}

TEST_F(SettingsTexts, BadPartsLeaveWhatTheyWouldSet) {
  // Four parts are too few, so the text is refused whole and not even its 1 is taken. The rewards
  // are then 10, 30 and 50, not the 100, 300 and 500 of a record without this text.
  EXPECT_EQ(With(R"("Piggy": "1;2;3;4")").PiggyCoinReward, (std::array{10, 30, 50}));
  With(R"("Piggy": "1;2; 3 ;x;0")");
  // With five parts each is judged alone: blanks around the 3 don't matter, while x and 0 leave
  // the limits at 500 and 1000.
  EXPECT_EQ(config->PiggyCoinReward, (std::array{1, 2, 3}));
  EXPECT_EQ(config->PiggyCoinMin(), 500);
  EXPECT_EQ(config->PiggyCoinMax(), 1000) << "nobody could buy a piggy bank that is never filled";

  With(R"("X2Reward": "10;1;20;5;0")");
  EXPECT_EQ(config->GetTimeCheckNotWatchAds(true), 10);
  // A multiplier of 1 isn't taken, so 2 remains, and the same goes for the 0 at the end. The 5 is
  // fine.
  EXPECT_EQ(config->GetMultipleRewardWin(true), 2);
  EXPECT_EQ(config->GetMultipleRewardWin(false), 5);
  EXPECT_EQ(config->MultiplyRewardWinForever, 2);

  EXPECT_FALSE(With(R"("UnlockAdsIntern": "on")").GetUnlockAdsInternActive());
  With(R"("UnlockAdsIntern": "1;5;3;45")");
  EXPECT_TRUE(config->GetUnlockAdsInternActive());
  EXPECT_EQ(config->GetUnlockAdsInternLevelStart(), 5);
  // The last part of AdsCampIAP names the campaign that the player came from, so its start level 8
  // wins over the general 5. The id is stored before the record is loaded.
  Preferences::SetText("EVENT_CAMPAIGN_ID", "Spring");
  EXPECT_EQ(With(R"("UnlockAdsIntern": "1;5;3;45", "AdsCampIAP": "0;8;2;30;Spring")").GetUnlockAdsInternLevelStart(), 8);
}

TEST_F(SettingsTexts, AdsFollowTheLevel) {
  // The player is in level 10.
  With(R"("AdsInterControl": "back;on;10;interrupt;off;10")");
  EXPECT_TRUE(config->IsShowAdsBackToMain());
  EXPECT_FALSE(config->IsShowAdsInterrupt());
  // The switch holds up to level 10 and turns round after it: in level 11 what was on is off, and
  // the other way about.
  GameData::I->Data.MaxLevelPlayed = 10;
  EXPECT_FALSE(config->IsShowAdsBackToMain());
  EXPECT_TRUE(config->IsShowAdsInterrupt());

  With(R"("AdsInterOrder": "5;2;10;time_30;x;3")");
  EXPECT_EQ(config->GetAdsInterStart(), 5);
  // Below the first step, at 5, there is none, which reads as level -1. A step holds until the
  // next begins: 7 still gets the 2 of step 5, and 12 gets the time of step 10. The pair with x is
  // dropped.
  EXPECT_EQ(config->GetAdsInterStep(4).level, -1);
  EXPECT_EQ(config->GetAdsInterStep(7).value, 2);
  EXPECT_EQ(config->GetAdsInterStep(12).value, 30);
  EXPECT_TRUE(config->GetAdsInterStep(12).isTime);
}

TEST_F(SettingsTexts, PacksAreNamedByCodes) {
  With(R"("OfferAds": "pack1;3;nothing;4;piggy", "ShowPopupMain": " greate; ;pop")");
  // An unknown code goes together with its number, and a code without a number is dropped too.
  EXPECT_EQ(config->OfferAdsDict, (Map<std::string, int>{{"Coin Pack 1", 3}}));
  EXPECT_EQ(config->GetPopupBundleInMain(2), "Greate Bundle");
  EXPECT_EQ(With("").GetPopupBundleInMain(2), "");
}

TEST_F(SettingsTexts, StreaksChangeTheShots) {
  With(R"("RemoveBall": "1;2;2;3")");
  GameData::I->Data.StreakWin = 5;
  // Just the level that comes next is changed, so 9 loses two shots and 8 none. The results fit
  // one shot less per two wins, 5 / 2 = 2, and two more per three losses, 7 / 3 = 2, thus 4.
  EXPECT_EQ(config->GetMoveLeftPlus(9), -2);
  EXPECT_EQ(config->GetMoveLeftPlus(8), 0);
  GameData::I->Data.StreakWin = 0;
  GameData::I->Data.StreakLose = 7;
  EXPECT_EQ(config->GetMoveLeftPlus(9), 4);
}

TEST_F(SettingsTexts, CoinsForAnAdComeEveryFewWins) {
  With("");
  config->OnPreWin();
  EXPECT_EQ(config->Data().counterLevelDistanceShowPlayAds, -1) << "not before level 20";
  GameData::I->Data.MaxLevelPlayed = 30;
  config->SetRetryPowerAdsCount(1);
  std::string offers;
  for (int win = 0; win < 7; win++) {
    // Asked before OnPreWin, which moves the counter on. An offer is followed by four wins without
    // one.
    offers += config->isShowPlayAds() ? "+" : "-";
    config->OnPreWin();
  }
  EXPECT_EQ(offers, "+----+-");
  EXPECT_EQ(config->RetryPowerAdsCount(), 0);
}

// ---- Weekly events. The test's clock stands on a Wednesday.

TEST_F(SettingsTexts, WeeklyEventsOpenOnTheirDays) {
  // Days count from 1 for Sunday, and time and break are hours. Neighbouring days form one run,
  // whose number follows the #: Monday and Thursday are runs 0 and 1. A run can hold several
  // windows: 36 hours from Sunday end on Monday at 12, where the next starts. A time of 0 gives 24
  // hours, the number that the calendar is made with.
  struct {
    const char *text, *windows;
  } cases[] = {
      {"day;7;1;2;3;time;96;break;0", "Sat 8 00 - Wed 12 00 #0"},
      {"day;4;5;6;time;72;break;0", "Wed 12 00 - Sat 15 00 #0"},
      {"day;2;5;time;24;break;0", "Mon 10 00 - Tue 11 00 #0, Thu 13 00 - Fri 14 00 #1"},
      {"day;1;2;time;36;break;0", "Sun 9 00 - Mon 10 12 #0, Mon 10 12 - Wed 12 00 #0"},
      {"day;9", ""},
      // Over on the same day, or a week later: each of these once made a plan without end.
      {"day;1;2;time;12;break;12", "Sun 9 00 - Sun 9 12 #0, Mon 10 00 - Mon 10 12 #0"},
      {"day;1;time;168;break;0", "Sun 9 00 - Sun 16 00 #0"},
      {"day;1;time;0;break;-5", "Sun 9 00 - Mon 10 00 #0"},
  };
  auto name = [](DateTime time) {
    static const char* const DAYS[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    return Text::Format("{0} {1} {2:00}", DAYS[time.Weekday()], time.Day(), time.Hour());
  };
  for (const auto& [text, expected] : cases) {
    EventCalendar calendar({0}, 24);
    calendar.TakeText(SettingsText(text));
    std::vector<std::string> windows;
    for (const EventDateTimeInfo& window : calendar.Windows())
      windows.push_back(name(window.startDate) + " - " + name(window.endDate) + " #" + std::to_string(window.offsetIndex));
    EXPECT_EQ(Text::Join(windows, ", "), expected) << text;
  }
}

TEST_F(SettingsTexts, WeeklyEventsCloseAtTheirEnd) {
  DateTime::SetDeviceZone(0);
  DateTime::SetDeviceClock(DateTime(2025, 3, 12, 0, 0, 0));
  // Loaded after the clock is set. The record isn't loaded again below, so the same config has to
  // notice by itself that the quest has ended.
  With("");
  EXPECT_TRUE(config->GetQuestEventDateTimeInfo());
  EXPECT_TRUE(config->GetChallengeEventDateTimeInfo());
  DateTime::MoveDeviceClock(60);
  EXPECT_FALSE(config->GetQuestEventDateTimeInfo());
}
