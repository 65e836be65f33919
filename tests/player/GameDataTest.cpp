#include "config/BoosterType.h"
#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "engine/core/Clock.h"
#include "engine/data/Json.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "player/GameData.h"
#include "player/PlayerFixture.h"
#include "player/collection/GunConfig.h"
#include "player/times/TodaysTotals.h"
#include "services/analytics/TrackingEnums.h"
#include "services/messages/ChatMsg.h"
#include "services/messages/GiftRecords.h"
#include "services/server/ServerAccount.h"
#include "services/server/TimeOnline.h"
#include "services/store/IAPPackages.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

using GameDataTest = Player;

// Puts the three numbers in the order Current, Start, End, so that one comparison covers a chest
// and a failure prints it whole.
static std::vector<int> Chest(const ChestDataSave& chest) { return {chest.Current, chest.Start, chest.End}; }

TEST_F(GameDataTest, NewPlayersStartReady) {
  Run();
  const GameData& player = *GameData::I;
  const GameDataSave& data = player.Data;
  EXPECT_EQ(player.UserSession(), 0);
  EXPECT_EQ(player.DayPlayed(), 0);
  EXPECT_EQ(data.Boosters.size(), 4u);
  EXPECT_EQ(data.randomBoosters.size(), 6u);
  // There is one entry for each package on sale, so the record grows with the configuration.
  EXPECT_EQ(data.IapUnlockInfo.size(), IAPPackages::I->Data.size());
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({0, 0, 5}));
  EXPECT_EQ(Chest(player.StarChest()), std::vector({0, 0, 20}));
  EXPECT_TRUE(player.IsUnlockGun(player.GunIndex()));
  EXPECT_FALSE(player.IsUnlockGun(1));
  EXPECT_TRUE(data.IsDailyBonusReady);
  EXPECT_TRUE(data.IsFirstDaily);
  EXPECT_EQ(player.DailyBonusIndex(), 0);
  EXPECT_EQ(player.GetListCheckReward().size(), 28u);
  EXPECT_TRUE(player.CanUseCasino());
  EXPECT_FALSE(player.isClaimGiftUpdateVersion());

  const GameDataProfile& profile = *GameDataProfile::I;
  EXPECT_EQ(profile.SaveVersion(), 6);
  EXPECT_FALSE(profile.UserName().empty());
  EXPECT_LT(profile.AvatarId(), 15);
  EXPECT_GE(profile.AvatarId(), 0);
  EXPECT_LT(profile.FrameId(), 5);
  // The bed's clock starts at ten in the morning on 12 March 2025. The tests of days below count
  // their hours from there.
  EXPECT_EQ(profile.CreatedTime(), DateTime(2025, 3, 12, 10).Seconds());
}

// Every record must come back as it was, whatever its fields are.
TEST_F(GameDataTest, EverythingSurvivesARestart) {
  Run();
  GameData& player = *GameData::I;
  player.CoinEarn(1234, HERE, REASON);
  player.AddBooster(BoosterType::Hammer, 3, HERE, REASON);
  player.AddBooster(BoosterType::RocketBall, 2, HERE, REASON);
  player.PurchasePackage("Coin Pack 1");
  player.AddNotifyGiftBox({{"gift \"7\""}});
  // The last second of a year shows at once if a date loses its seconds or slips by a time zone.
  player.SetFirstOpenTime(DateTime(2024, 12, 31, 23, 59, 59));
  // 2^40 does not fit into 32 bits, so this catches a field that is written or read too narrowly.
  player.SetFreeAdsTime(int64_t(1) << 40);
  // 0.3 has no exact binary form. The text must have enough digits to give the same float again.
  player.SetExp(0.3f);
  player.AddStar(3, HERE, REASON);
  player.AddGunFragAmount(1, 7);
  player.UnlockNextLevel(0);
  LevelUnlockData::I->SetLevelInfo(0, {true, 3, 5200, false, true, 2, 1});
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::Boomerang, 13);
  TutorialData::I->SetData(BoosterType::Hammer, true);
  TutorialData::I->SetDataPowerUp(ExtraPropType::Bomb, true);
  BoosterTimeData::I->AddTime(BoosterType::Clock, 0);
  GameDataProfile::I->SetUserName("Zoë of ponds 7\xF0\x9F\x90\xB8");  // the last character would be cut in two
  GameDataProfile::I->WatchAdsUnlockFrame(20);
  // Looks up the records anew at each call, because the restart replaces them. LevelUnlockData is
  // saved apart from the others, so its text is made here.
  auto all = [] {
    std::vector<std::string> texts = {Json::Write(LevelUnlockData::I->dataSave)};
    for (ISaveData* record :
         std::initializer_list<ISaveData*>{GameData::I, GameDataProfile::I, PuzzleData::I, TutorialData::I, BoosterTimeData::I})
      texts.push_back(record->GetData());
    return texts;
  };
  std::vector<std::string> before = all();
  // From here on the reference player belongs to the run before and must not be used.
  RunAgain();
  EXPECT_EQ(GameData::I->UserSession(), 1);
  // Each start counts one session. This is the one difference that is expected, so it is taken
  // back before the texts are compared.
  GameData::I->Data.UserSession = 0;
  EXPECT_EQ(all(), before);
  // In UTF-16 the frog takes two units, the 15th and 16th of this name. It is dropped whole, not
  // halved.
  EXPECT_EQ(GameDataProfile::I->UserName(), "Zoë of ponds 7");
  EXPECT_EQ(GameData::I->FirstOpenTime(), DateTime(2024, 12, 31, 23, 59, 59));
}

TEST_F(GameDataTest, OldSavesAreBroughtUpToDate) {
  RunWith(R"({"SAVE_VERSION":3,"currentSaveVersion":2,"Coin":50,"Jewelry":300,"FireBooster":5,"BoomBooster":6,
      "Boosters":[{"Type":1,"Amount":2}],"LevelProgress":[{"_Level":0,"_Star":3,"_BestScore":900},{"_Star":2,"_BestScore":700},
      {"_Star":1,"_BestScore":50},{"_Star":0,"_BestScore":40},{"_Star":3,"_BestScore":10}]})");
  GameData& player = *GameData::I;
  // The first level without stars is the open one, here index 3. The three stars behind it cannot
  // have been won in order and are cut off.
  EXPECT_EQ(player.MaxLevelPlayed(), 3);
  EXPECT_EQ(LevelUnlockData::I->GetAllStarInfo(), std::vector({3, 2, 1, 0}));
  // The open level has not been won, so its score of 40 becomes 0.
  EXPECT_EQ(LevelUnlockData::I->dataSave.score, std::vector({900, 700, 50, 0}));
  EXPECT_EQ(player.GetStar(), 6);
  // The coins come from Jewelry, not from the 50 in Coin. Likewise FireBooster fills the Clock,
  // but for the ColorBomb the 2 in the list goes before the 6 of BoomBooster.
  EXPECT_EQ(player.Coin(), 300);
  EXPECT_EQ(player.GetBoosterAmount(BoosterType::Clock), 5);
  EXPECT_EQ(player.GetBoosterAmount(BoosterType::ColorBomb), 2);
  EXPECT_TRUE(player.isClaimGiftUpdateVersion());

  player.SetisClaimGiftUpdateVersion(false);
  // Reading its own text again must not convert it a second time: the claimed gift stays claimed,
  // and the stars stay 3 + 2 + 1 = 6.
  player.SetData(player.GetData());
  EXPECT_FALSE(player.isClaimGiftUpdateVersion());
  EXPECT_EQ(player.GetStar(), 6);  // added once

  // Things that configuration or other versions have left in a bad state.
  player.SetData(R"({"gunIndex":99,"ballGroupIndex":-1,"LevelChest":{},"MaxLevelPlayed":23,"NextCasinoTime":"3/12/2025 9:00",
      "CheckReward":[true],"Boosters":[{"Type":9,"Amount":4}],"SpentVirCoinMilestoneIndex":-5})");
  EXPECT_TRUE(player.IsUnlockGun(player.GunIndex()));
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({0, 0, 5}));
  // Chests span five levels, and level 23 lies in the one from 20 to 25.
  EXPECT_EQ(player.Data.levelChestEndAccumulation, 25);
  // Read with the month first, the saved time is an hour before the bed's ten o'clock. With the
  // day first it would lie in December and keep the casino shut.
  EXPECT_TRUE(player.CanUseCasino());
  // The one saved entry is filled up to the 28 days of the calendar, and the unknown booster type
  // 9 adds nothing to the four known ones.
  EXPECT_EQ(player.GetListCheckReward().size(), 28u);
  EXPECT_EQ(player.Data.Boosters.size(), 4u);
}

TEST_F(GameDataTest, AnOldSaveWithoutAnOpenLevelGoesOnBehindTheLastWonOne) {
  RunWith(R"({"SAVE_VERSION":3,"LevelProgress":[{"_Star":3,"_BestScore":900},{"_Star":2,"_BestScore":700}]})");
  // Both levels are won, so the open one is index 2, for which the list of stars has no entry yet.
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), 2);
  EXPECT_EQ(LevelUnlockData::I->GetAllStarInfo(), std::vector({3, 2}));
}

TEST_F(GameDataTest, ADamagedRecordLeavesTheOldOne) {
  Run();
  GameData::I->CoinEarn(70, HERE, REASON);
  // The text ends in the middle of a value. SetData throws, and the coins must still be those from
  // before the call.
  EXPECT_THROW(GameData::I->SetData("{\"Coin\":"), JsonError);
  EXPECT_EQ(GameData::I->Coin(), 70);
}

TEST_F(GameDataTest, SpendingIsCountedAndTold) {
  RunWith(R"({"Coin":20,"TotalCoinSpend":970})");
  GameData& player = *GameData::I;
  struct Listener : Tracked {
    std::vector<std::pair<int, int>> seen;
    void OnCoin(int old, int now) { seen.push_back({old, now}); }
  } listener;
  GameData::OnCoinChanged.Add(&listener, &Listener::OnCoin);
  // Spending is not held back by the balance: 20 - 30 leaves -10, and the total rises from 970 to
  // 1000.
  player.CoinSpend(30, HERE, eTSpendReason::revive);
  EXPECT_EQ(player.TotalCoinSpend(), 1000);
  EXPECT_EQ(player.SpentVirCoinMilestoneIndex(), 3);  // 1000 itself is not passed yet
  player.CoinSpend(1, HERE, eTSpendReason::revive);
  EXPECT_EQ(player.SpentVirCoinMilestoneIndex(), 4);
  // This form, with a text in place of location and reason, takes the coins but leaves the total
  // at 1001.
  player.CoinSpend(500, "exchange_card");
  EXPECT_EQ(player.TotalCoinSpend(), 1001);
  player.SetCoin(100, HERE, REASON);
  // 100 + INT32_MAX would overflow, so the balance stops at INT32_MAX.
  player.CoinEarn(INT32_MAX, HERE, REASON);
  std::vector<std::pair<int, int>> steps = {{20, -10}, {-10, -11}, {-11, -511}, {-511, 100}, {100, INT32_MAX}};
  EXPECT_EQ(listener.seen, steps);
}

TEST_F(GameDataTest, BoostersAndPowersAreKeptApart) {
  Run();
  GameData& player = *GameData::I;
  player.AddBooster(BoosterType::Clock, 3, HERE, REASON);
  // Ordinary boosters may go below zero, 3 - 5 = -2, while the random ones further down stop at 0.
  player.MinusBooster(BoosterType::Clock, 5, "");
  EXPECT_EQ(player.GetBoosterAmount(BoosterType::Clock), -2);
  player.AddBooster(BoosterType::Rocket, 3, HERE, REASON);
  player.MinusBooster(BoosterType::Rocket, 5, "");
  EXPECT_EQ(player.GetRandomBoosterSave(BoosterType::Rocket)->amount, 0);
  player.SetBoosterAmount(BoosterType::TNT, 9, HERE, REASON);
  player.SetBoosterAmount(BoosterType::TNT, 4, TrackSourceInfo{eCurrencyType::SIGNIN, "signin_data"});
  EXPECT_EQ(player.GetBoosterAmount(BoosterType::TNT), 4);

  ExpectError("BoosterType Random does not exist");
  player.AddBooster(BoosterType::Random, 1, HERE, REASON);
  ExpectError("Use 'GetRandomBoosterSave' instead!");
  EXPECT_FALSE(player.GetBoosterDataSave(BoosterType::Rocket));

  player.SetMaxLevelPlayed(PuzzleData::I->GetBoosterUnlockLevel(BoosterType::Hammer));  // opens the bomb, too
  player.SetBoosterAmount(BoosterType::ColorBomb, 2, HERE, REASON);
  player.SetBoosterAmount(BoosterType::Hammer, 1, HERE, REASON);
  // The smallest amount counts among unlocked boosters only. The Clock stands at -2 and would come
  // first if it were open at this level.
  EXPECT_EQ(player.GetMinBoosterDataUnlocked()->Type, BoosterType::Hammer);
}

TEST_F(GameDataTest, OnlyTheHighestLevelOpensTheNext) {
  RunWith(R"({"MaxLevelPlayed":5,"LevelTryCount":4})");
  GameData& player = *GameData::I;
  EXPECT_FALSE(player.UnlockNextLevel(3));
  // A win in a level below the highest one is a replay: it leaves the number of tries, and the
  // streak checked below, as they are.
  player.UpdateStreakWinLose(3, true);
  EXPECT_EQ(player.LevelTryCount(), 4);
  EXPECT_TRUE(player.UnlockNextLevel(5));
  EXPECT_EQ(player.MaxLevelPlayed(), 6);
  EXPECT_EQ(player.LevelTryCount(), 1);
  EXPECT_EQ(player.Data.StreakWin, 0);
  player.SetMaxLevelPlayed(9999);
  // False does not mean that nothing changed: the highest level still rises from 9999 to 10000.
  EXPECT_FALSE(player.UnlockNextLevel(9999));
  EXPECT_EQ(player.MaxLevelPlayed(), 10000);
}

TEST_F(GameDataTest, DaysOpenBonusAndSpin) {
  Run();
  // Moves the phone and the server by the same hours, so that the two agree, and then lets the
  // record notice a new day.
  auto pass = [](double hours) {
    DateTime::MoveDeviceClock(hours * 3600);
    TimeOnline::UpdateServerTime(DateTime::UnixNow());
    GameData::I->CheckDay();
  };
  GameData& player = *GameData::I;
  player.UseFreeCasino(3600);
  // The 3600 seconds are counted from the coming midnight, not from ten o'clock now.
  EXPECT_EQ(player.NextCasinoTime(), DateTime(2025, 3, 13, 1));
  EXPECT_FALSE(player.CanUseCasino());
  player.Data.NumCoinAds = 3;
  pass(0);
  EXPECT_EQ(player.DayPlayed(), 0);

  pass(14.5);  // half past midnight
  Bed::Frames();
  // A second check on the same day must not count it again.
  player.CheckDay();
  EXPECT_EQ(player.DayPlayed(), 1);
  EXPECT_EQ(player.Data.DailyBonusIndex, 0);  // there is none on the very first day
  // Claims the first day. It is the one reward taken in this test, hence the count of 1 further
  // down.
  player.SetStatusReward(0);
  // The new day opens the casino at half past midnight, though the time noted above was one
  // o'clock.
  EXPECT_TRUE(player.CanUseCasino());
  EXPECT_EQ(player.Data.RotateLuckySpinCount, 0);
  RunAgain();
  EXPECT_EQ(GameData::I->DayPlayed(), 1);
  EXPECT_EQ(GameData::I->Data.NumCoinAds, 0);

  // Days that are not claimed pass too; after the last one everything begins anew.
  for (int day = 1; day <= 27; day++) {
    pass(24);
    EXPECT_EQ(GameData::I->DailyBonusIndex(), day);
  }
  EXPECT_EQ(GameData::I->GetReceivedDailyBonusNumber(), 1);

  // A designer's slip has emptied the calendar for a day.
  std::vector<DailyBonusConfigItem> days = std::exchange(GameConfig::I->dailyBonusConfig->Data, {});
  pass(24);
  // The day that passes here would be the one after the last. With no calendar to compare with,
  // the bonus must not count as over, or the index 27 and the claimed day would be wiped.
  EXPECT_FALSE(DailyBonusHelper::IsOver());
  GameConfig::I->dailyBonusConfig->Data = days;
  EXPECT_EQ(GameData::I->DailyBonusIndex(), 27);
  EXPECT_EQ(GameData::I->GetReceivedDailyBonusNumber(), 1);

  pass(24 * 40);
  // One day at the first midnight, 27 in the loop, one with the empty calendar and one now make
  // 30. Forty days away count as a single day played.
  EXPECT_EQ(GameData::I->DayPlayed(), 30);
  EXPECT_EQ(GameData::I->DailyBonusIndex(), 0);
  EXPECT_EQ(GameData::I->GetReceivedDailyBonusNumber(), 0);
}

TEST_F(GameDataTest, ChestsFollowEachOther) {
  RunWith(R"({"MaxLevelPlayed":23,"LevelChest":{"Current":5,"Start":0,"End":20}})");
  GameData& player = *GameData::I;
  player.AddLevelChestProgress();
  EXPECT_EQ(player.LevelChest().Current, 6);
  player.SetNextLevelChestProgress();
  // With the reset switched on, as it is here at first, the next chest starts from nothing and is
  // five levels long.
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({0, 0, 5}));
  EXPECT_EQ(player.Data.levelChestEndAccumulation, 25);
  player.OverrideLevelChestProgress(4);
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({4, 0, 5}));
  player.OverrideLevelChestProgress(5);
  // Progress that reaches the end opens the next chest. Its end is the next multiple of five above
  // the level: 5 gives 10, as 23 gave 25.
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({0, 0, 5}));
  EXPECT_EQ(player.Data.levelChestEndAccumulation, 10);
  // The next multiple of five, 2147483650, no longer fits into an int. The call just has to get
  // through.
  player.OverrideLevelChestProgress(INT32_MAX);

  GameManager::I->resetLevelChestWhenGetRewardLevelChest = false;
  player.OverrideLevelChestProgress(20);
  player.SetNextLevelChestProgress();
  // Without the reset a chest counts in levels of the whole game: it runs from 20 to 25, and
  // Current is the highest level, 23.
  EXPECT_EQ(Chest(player.LevelChest()), std::vector({23, 20, 25}));

  player.AddStarChestProgress(28);
  player.SetNextStarChestProgress(false);
  EXPECT_EQ(Chest(player.StarChest()), std::vector({8, 0, 20})) << "stars that don't fit into a chest count for the next one";
  EXPECT_EQ(player.Data.StarChestEndAccumulation, 1);
  GameManager::I->startAndEndStarChestByServer = false;
  player.SetMaxLevelPlayed(100);
  EXPECT_FALSE(player.IsStarChestAvailable());
}

TEST_F(GameDataTest, GunsAreCollectedInFragments) {
  Run();
  GameData& player = *GameData::I;
  player.AddGunFragAmount(1, 15);
  // 15 + 25 = 40 fragments against the 20 that the gun needs. The 20 left over turn into two gems
  // each.
  player.AddMultilGunFragAmount({{77, 5}, {1, 25}, {-1, 5}});  // unknown guns are passed over
  EXPECT_TRUE(player.IsUnlockGun(1));
  EXPECT_EQ(player.Gem(), 40);  // 20 too many, of a rare gun
  player.AddGunFragAmount(1, -50);
  EXPECT_EQ(player.GetGunFragAmount(1), 0);
  player.UnlockGun(1, true, GunUnlockType::IAP);
  EXPECT_EQ(player.GunIndex(), 1);
  // -1 tells an unknown gun from a known one without fragments, which gives 0.
  EXPECT_EQ(player.GetGunFragAmount(77), -1);

  // The next version asks for more of them.
  player.AddGunFragAmount(2, 1);
  for (GunInfor& gun : GunConfig::I->gunInfors) gun.maxFragAmount += 10;
  // Writing and reading the record stands for a restart with the new table. A gun once unlocked
  // stays so, even if its fragments would no longer be enough.
  player.SetData(player.GetData());
  EXPECT_TRUE(player.IsUnlockGun(1));
  EXPECT_EQ(player.GetGunFragAmount(2), 1);

  // A designer's slip has emptied the table for a day.
  std::vector<GunInfor> guns = std::exchange(GunConfig::I->gunInfors, {});
  player.SetData(player.GetData());
  EXPECT_TRUE(GunConfig::I->DefaultGun().gunTemplate) << "levels are played with Pip";
  GunConfig::I->gunInfors = guns;
  // Loading with an empty table must not have replaced the chosen gun by the default one, or the
  // choice would be lost when the table returns.
  player.SetData(player.GetData());
  EXPECT_EQ(player.GunIndex(), 1) << "he has chosen it";
  GunConfig::I->defaultGunIndex = 99;
  // An index beyond the table falls back to the first gun.
  EXPECT_EQ(GunConfig::I->DefaultGun().gunIndex, 0);
}

TEST_F(GameDataTest, StatisticsCountDays) {
  RunWith(R"({"UserSession":6,"totalIAPDaily":[1.5,0.5],"totalPlayTimeDaily":[90,30],"sessionTime":[61]})");
  GameData& player = *GameData::I;
  EXPECT_EQ(player.TotalDayPlayed(), 1);
  Bed::Run(7);  // No server has told another time.
  EXPECT_EQ(player.TotalDayPlayed(), 1);
  DateTime::MoveDeviceClock(2 * 86400);
  // The first day counts as 1, so two days later it is the third. A clock set back to before the
  // beginning still gives 1, as checked below.
  EXPECT_EQ(player.TotalDayPlayed(), 3);
  EXPECT_EQ(player.GetAverageSessionNumDaily(), 3);
  EXPECT_EQ(player.GetPayIapLastMonth(), 3000);
  // Times are saved in seconds and told in minutes: (90 + 30) / 2 is 60 seconds, or 1, and a
  // session of 61 seconds is rounded up to 2.
  EXPECT_EQ(player.GetAveragePlayTimeLastMonth(), 1);
  EXPECT_EQ(player.GetAverageTimeSession(), 2);
  DateTime::MoveDeviceClock(-30 * 86400);
  EXPECT_EQ(player.TotalDayPlayed(), 1);

  player.PurchasePackage("Piggy Bank");
  player.PurchasePackage("Piggy Bank");
  EXPECT_EQ(player.GetPurchaseTime("Piggy Bank"), 2);
  EXPECT_EQ(player.GetTotalPurchaseTime(), 2);
  EXPECT_FALSE(player.IsFreeUser());
}

// A day is over when the next one begins, and neither sleep nor a moved clock is play.
TEST_F(GameDataTest, EachDayNotesHowLongHePlayedAndWhatHePaid) {
  RunWith(R"({"DayPlayed":5})");
  // Skips the game's clock along with the phone's, as when the phone sleeps. These hours must not
  // show up as play.
  auto pass = [](double hours) {
    Clock::Skip(hours * 3600);
    DateTime::MoveDeviceClock(hours * 3600);
    TimeOnline::UpdateServerTime(DateTime::UnixNow());
    GameData::I->CheckDay();
  };
  auto days = [] { return GameData::I->Data.totalPlayTimeDaily; };
  Bed::Run(61);
  pass(2);
  // It is noon of the same day, so there is nothing to note yet.
  EXPECT_TRUE(days().empty());
  EXPECT_EQ(GameData::I->GetAveragePlayTimeLastMonth(), 0) << "nothing is known of days in an older game";
  RunAgain();
  Bed::Run(60);
  TodaysTotals::AddPayment(1.5f);
  TodaysTotals::AddPayment(0.5f);
  pass(22);
  ASSERT_EQ(days().size(), 1u);
  EXPECT_EQ(GameData::I->Data.totalIAPDaily, std::vector{2.0f});
  // 61 seconds before the restart and 60 after it belong to one day. The 24 hours passed over are
  // left out.
  EXPECT_NEAR(days()[0], 121, 3);
  // Going back over midnight and forward again must not end the same day twice.
  pass(-22);
  pass(22);
  EXPECT_EQ(days().size(), 1u);
  pass(72);
  // Three days away add one entry, for the day that was left, with hardly any play and no payment.
  ASSERT_EQ(days().size(), 2u);
  EXPECT_LE(days()[1], 1);
  EXPECT_EQ(GameData::I->Data.totalIAPDaily.back(), 0);
}

TEST_F(GameDataTest, OnlyTheNewestMessagesKeepTheirMark) {
  Run();
  // Gives this player an ID, by which his own messages can be told from those of others.
  ServerAccount::UserId = [] { return std::string("me"); };
  auto message = [](int id, const char* author, uint8_t type) {
    ResponseMsgInfo made;
    made.id = id, made.userId = author, made.type = type;
    return made;
  };
  std::vector<ResponseMsgInfo> messages;
  // 99 messages with the IDs 0 to 98 leave one place free of the hundred.
  for (int i = 0; i < 99; i++) messages.push_back(message(i, "you", ChatMsg::MSG_TYPE_HELP));
  GameData::I->AddNotifyChat(messages);
  GameData::I->AddNotifyChat({message(200, "me", ChatMsg::MSG_TYPE_HELP), message(201, "you", 1),
                              message(202, "you", ChatMsg::MSG_TYPE_PACK), message(203, "you", ChatMsg::MSG_TYPE_PACK)});
  EXPECT_EQ(GameData::I->notifyChat().Count(), 100u);
  // 98 has to make room although it is the highest number of the first batch, so the place in the
  // list decides, not the ID.
  EXPECT_FALSE(GameData::I->notifyChat().Contains(98));
  GameData::I->CheckHasNotifyChat();
  EXPECT_TRUE(GameData::isNotifyChat);
  GameData::I->DisableNotifyChat();
  EXPECT_FALSE(GameData::isNotifyChat);
}
