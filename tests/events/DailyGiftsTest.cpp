// The wheel, the daily challenge and the gifts for great levels, with their real tables: what is paid and given, and how often.
#include <filesystem>

#include "config/BoosterType.h"
#include "config/ConfigGiftBestLevel.h"
#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/PreferencesCopy.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/ChallengeOnlineLevelHandler.h"
#include "events/dailybonus/DailyBonusChangeManager.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "events/luckyspin/LuckySpinManager.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "liveops/EventFixture.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "player/collection/GunConfig.h"
#include "player/levels/PuzzleState.h"
#include "services/analytics/TrackingEnums.h"
#include "support/Tuned.h"

// Runs the daily extras against the tables and levels of the server's content folder and compares
// coins, boosters and saved marks before and after each action. The constructor serves the files,
// and each test then schedules what it needs, starts the game and drives the managers directly.
// Limits are probed by asking once more than allowed and by moving the clock or the day. Tests
// that swap a table in GameConfig work on the loaded configuration itself, not on a copy.
struct DailyGifts : EventPlayer {
  // Found from the running program's own path, so the tests work from whatever directory they are
  // started in.
  std::filesystem::path content = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content";
  DailyGifts() {
    for (std::string name : {"spin.csv", "spin_vip.csv", "spin_cost.csv", "challenge.csv"})
      files.Set(name, Files::Read(content / "tables" / name).value());
    files.Set("sets.csv", "packName,levelList\n\nfirst,1;2;3;4;5\n");
    // On disk the name has a plain space; the game asks for it as part of a URL, where the space
    // is written %20.
    for (std::string id : {"1", "2", "3", "4", "5"})
      files.Set("/Level%20" + id + ".json", Files::Read(content / "files/challenge" / ("Level " + id + ".json")).value());
  }
  void ScheduleChallenge() {
    Schedule("challenge", "Challenge", 90,
             {{{"LevelFolderURL", "https://files/challenge"},
               {"LevelCoinFolderURL", "https://files/coins"},
               {"ConfigRewardURL", "https://files/challenge.csv"},
               {"ComboURL", "https://files/sets.csv"},
               {"ComboCoinURL", "https://files/sets.csv"}}});
  }
  static void SetCoins(int coins) { GameData::I->SetCoin(coins, eTLocationType::Cheat, eTEarnLocation::Cheat); }
};

TEST_F(DailyGifts, TheWheelIsFreeOnceAndThenCostsMoreEachTime) {
  Schedule("spin", "LuckySpin", 7,
           {{{"WaitNextTime", "21600"},
             {"ConfigURL", "https://files/spin.csv"},
             {"ConfigVIPURL", "https://files/spin_vip.csv"},
             {"VIPCostURL", "https://files/spin_cost.csv"}}});
  Start();
  SignIn();
  LuckySpinManager& wheel = *LuckySpinManager::I;
  ASSERT_TRUE(wheel.IsAvailable());
  // The six spins cost 1000 together, so at least 4000 coins are left when the seventh is refused:
  // it is the day's limit that stops it, not the price.
  SetCoins(5000);
  for (int cost : {0, 100, 150, 200, 250, 300}) {
    int before = GameData::I->Coin();
    std::optional<LuckySpinPrize> prize = wheel.Spin();
    ASSERT_TRUE(prize) << cost;
    // A prize may itself be coins. These are added back, or a spin that wins coins would look like
    // one at a wrong price.
    EXPECT_EQ(GameData::I->Coin(), before - cost + CoinsIn(prize->given.infos));
  }
  EXPECT_FALSE(wheel.Spin());
  int today = GameData::I->DayPlayed();
  std::optional<LuckySpinPrize> last = wheel.SpinForVideo(today);
  ASSERT_TRUE(last);
  EXPECT_FALSE(wheel.SpinForVideo(today));
  EXPECT_TRUE(wheel.Triple(*last, today - 1)) << "asked for before midnight: today's is still there";
  EXPECT_TRUE(wheel.Triple(*last, today));
  EXPECT_FALSE(wheel.Triple(*last, today));
  // Slot 0 must drop out of the draw when its chance is negative, while the other slots still give
  // a prize. The spin is asked for as yesterday's because today's video spin has been used up.
  wheel.ListVIPConfig[0][0].randomValue = -1'000'000;  // a designer's slip
  EXPECT_NE(wheel.SpinForVideo(today - 1).value().slot, 0);

  // With one spin counted, the next costs 100, so 99 coins fall short by one. Neither the coins
  // nor the count may move.
  GameData::I->Data.RotateLuckySpinCount = 1;
  SetCoins(99);
  EXPECT_FALSE(wheel.Spin());
  EXPECT_EQ(GameData::I->Coin(), 99);
  EXPECT_EQ(wheel.SpinsToday(), 1) << "a refused one does not count";
}

TEST_F(DailyGifts, AChallengeBelongsToTheDayOnWhichItWasBegun) {
  ScheduleChallenge();
  std::string third = std::exchange(files["/Level%203.json"], "<html>Please sign in</html>");
  Start();
  SignIn();
  ChallengeManager& challenge = *ChallengeManager::I;
  ASSERT_TRUE(challenge.IsAvailable());
  Object::Create("Levels")->Add<ChallengeOnlineLevelHandler>();
  int ready = 0, failed = 0;
  auto check = [&] {
    challenge.CheckChallenge(Do(&challenge, [&] { ready++; }), Do(&challenge, [&] { failed++; }));
    Bed::Run(1);
  };
  check();
  EXPECT_EQ(failed, 1) << "a page of the network's owner is no level";
  files["/Level%203.json"] = third;
  // Cleared so that the list holds just the requests of the second check. The four good levels
  // were kept from the failed one, which leaves the third to be fetched.
  asked.clear();
  check();
  EXPECT_EQ(ready, 1);
  EXPECT_EQ(asked.size(), 1u) << "the others are here";

  int coins = GameData::I->Coin();
  // The mode is a static that outlives the screen. UpdateDate keeps to the day that was begun
  // while it says Challenge, and moves on to the new day once it is back to Normal.
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Challenge;
  for (int level = 0; level < 5; level++) {
    EXPECT_EQ(challenge.GetCurrentChallengeIndex(), level);
    // Midnight passes before the last level. The win still completes the 12th, although UpdateDate
    // runs on the 13th just before it.
    if (level == 4) TimeOnline::UpdateServerTime(now + DAY);
    challenge.UpdateDate();
    LevelEvents::OnPreWin();
  }
  // A sixth win in a set of five, on a day that is already cleared: it must not pay the prize
  // again.
  LevelEvents::OnPreWin();
  EXPECT_TRUE(challenge.isClearMapChallenge());
  EXPECT_EQ(challenge.curDate().Day(), 12);
  EXPECT_EQ(GameData::I->Coin(), coins + Tuned::Number("challenge.csv/challenge_win,Coin")) << "once";

  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  challenge.UpdateDate();
  EXPECT_FALSE(challenge.isClearMapChallenge());
  EXPECT_EQ(challenge.counterDayWinChallenge(), 1);
  TimeOnline::UpdateServerTime(now);
  challenge.UpdateDate();
  EXPECT_EQ(challenge.curDate().Day(), 13) << "who travels west doesn't play a day again";
  TimeOnline::UpdateServerTime(now + 30 * DAY);
  challenge.UpdateDate();
  EXPECT_EQ(challenge.counterDayWinChallenge(), 0) << "another month";
  EXPECT_EQ(challenge.TargetDays().back().first, 30);

  // Checked first to be filled, since the empty result after TakeOver would prove nothing
  // otherwise.
  EXPECT_NE(Preferences::Copy({"NUM_WIN_CHALLENGE_*"}), "");
  challenge.TakeOver(challenge.saveData);
  EXPECT_EQ(Preferences::Copy({"NUM_WIN_CHALLENGE_*"}), "") << "the next event counts anew, also levels of earlier days";
}

// A designer takes a set away, with its levels, while the player is in the middle of it.
TEST_F(DailyGifts, AnotherSetGoesOnWhereTheChallengeStood) {
  ScheduleChallenge();
  auto open = [this] {
    SignIn();
    Object::Create("Levels")->Add<ChallengeOnlineLevelHandler>();
    bool isReady = false;
    // The callback writes to a local variable, so Bed::Run has to let the answer come before the
    // lambda returns. The manager is looked up anew here, as this also runs after a restart.
    ChallengeManager::I->CheckChallenge(Do(&*ChallengeManager::I, [&] { isReady = true; }), [] {});
    Bed::Run(1);
    PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Challenge;
    return isReady;
  };
  Start();
  ASSERT_TRUE(open());
  for (int level = 0; level < 2; level++) LevelEvents::OnPreWin();
  // The row with neither name nor levels has to be passed over. Progress is a position and not a
  // level number: after two wins the player goes on at index 2, which is level 4 in the new set,
  // and three more wins complete the day.
  files.Set("sets.csv", "packName,levelList\n,\nothers,2;3;4;5;1\n");
  list.data[0].ver++;
  StartAgain();
  ASSERT_TRUE(open());
  ChallengeManager& challenge = *ChallengeManager::I;
  EXPECT_EQ(challenge.saveData.levelIds, (std::vector<int>{2, 3, 4, 5, 1}));
  EXPECT_EQ(challenge.GetCurrentChallengeIndex(), 2) << "his lamps burn";
  for (int level = 2; level < 5; level++) LevelEvents::OnPreWin();
  EXPECT_EQ(challenge.counterDayWinChallenge(), 1);
}

TEST_F(DailyGifts, WhatTheCalendarShowsIsGivenThoughItIsLocked) {
  Start(6);
  using Reward = ePrimitiveRewardType;
  // A single TNT can wait until its booster is unlocked, so it stays as it is. The 900 seconds of
  // rocket balls would run out unused and turn into coins. GiveAsShown gets this same list, so the
  // player receives what was displayed.
  auto shown = DailyBonusHelper::AsShown(
      {PrimitiveRewardInfo(Reward::TNT), PrimitiveRewardInfo(Reward::RocketBall, 900, ePrimitiveRewardAddType::Time)});
  int coins = GameData::I->Coin(), dynamite = GameData::I->GetBoosterAmount(BoosterType::TNT);
  DailyBonusHelper::GiveAsShown(shown);
  EXPECT_EQ(GameData::I->GetBoosterAmount(BoosterType::TNT), dynamite + 1);
  EXPECT_GT(CoinsIn(shown), 0) << "free minutes would be over before he can use them";
  EXPECT_EQ(GameData::I->Coin(), coins + CoinsIn(shown));
}

TEST_F(DailyGifts, AMissedDayComesAlsoWhenTheCalendarHasBegunAnewDuringItsVideo) {
  Start();
  GameRemoteConfig::I->RegisterSaveData();
  // The records are registered before Load, so that loading finds them.
  Object::Create("Cards")->Add<DailyBonusChangeManager>()->RegisterSaveData();
  SaveGameManager::I->Load();
  GameData& player = *GameData::I;
  // Puts the player on the calendar's last day, so that CheckDailyBonus begins a new round after
  // the claim. The missed gift was fetched before that and carries its own day and rewards; paying
  // it must not mark a day of the new round as received.
  player.Data.DailyBonusIndex = player.Data.dailyBonusMaxIndex = int(GameConfig::I->dailyBonusConfig->Data.size()) - 1;
  DailyBonusHelper::Claim();
  DailyBonusGift missed = DailyBonusHelper::Missed();
  ASSERT_GE(missed.day, 0);
  player.CheckDailyBonus();
  int coins = player.Coin();
  DailyBonusHelper::Recover(missed);
  EXPECT_EQ(player.Coin(), coins + CoinsIn(missed.rewards));
  EXPECT_EQ(player.GetReceivedDailyBonusNumber(), 0) << "there that day is still to come";
  EXPECT_TRUE(DailyBonusHelper::CanClaim());
}

TEST_F(DailyGifts, AGiftForALevelMayHoldAGunAndPacks) {
  Bed::Start({.scene = "Main"});
  GameData::I->SetMaxLevelPlayed(60);
  GiftBestLevelManager& gifts = *GiftBestLevelManager::I;
  const auto gun = std::ranges::find_if(GunConfig::I->gunInfors, [](const GunInfor& each) {
    return each.isUse && !each.packageName.empty() && !GameData::I->IsUnlockGun(each.gunIndex);
  });
  auto& table = GameConfig::I->configGiftBestLevel->records;
  const auto usual = table;
  // For a gun the amount is its index, not a number of pieces. For packs it is a count, so this
  // one row puts two packs into the waiting list.
  table = {{"50", 50, ePrimitiveRewardType::Gun, gun->gunIndex},
           {"50", 50, ePrimitiveRewardType::Silver, 2, ePrimitiveRewardAddType::CollectionPack}};
  // Empty data forgets the claims, which lets the same level be claimed again below, then with the
  // gun already owned.
  gifts.SetData("");
  EXPECT_EQ(gifts.Claim(50).size(), 2u);
  EXPECT_TRUE(GameData::I->IsUnlockGun(gun->gunIndex));
  EXPECT_EQ(CollectionManager::I->saveData.waitingPacks.size(), 2u);
  gifts.SetData("");
  EXPECT_GT(CoinsIn(gifts.Claim(50)), 0) << "the gun is there already, so its price comes";
  // The table belongs to the shared configuration, so the usual rows are put back.
  table = usual;
}

TEST_F(DailyGifts, EachReachedLevelHasItsGiftTheLowestFirst) {
  Start(120);
  auto& gifts = *Object::Create("Gifts")->Add<GiftBestLevelManager>();
  gifts.SetData("");
  EXPECT_TRUE(gifts.CheckRewardGift());
  // Level 100 is reached, but the gift of level 50 is still open and comes first.
  EXPECT_TRUE(gifts.Claim(100).empty());
  int coins = GameData::I->Coin();
  for (int level : {50, 100}) {
    EXPECT_EQ(gifts.LevelOfNextGift(), level);
    EXPECT_FALSE(gifts.Claim(level).empty());
    EXPECT_TRUE(gifts.Claim(level).empty());
  }
  EXPECT_FALSE(gifts.CheckRewardGift());
  EXPECT_EQ(GameData::I->Coin(), coins + 300);
  // An older game goes by the levels of marks, and by this.
  EXPECT_TRUE(std::ranges::is_sorted(gifts.saveData.listCheckClaimed, {}, &ValueClaimInfo::value));
  EXPECT_TRUE(Text::Contains(gifts.GetData(), "\"canResetConfig\":false"));

  // A designer's slip has emptied the table for a day.
  std::vector<ConfigGiftBestLevelRecord> rows = std::exchange(GameConfig::I->configGiftBestLevel->records, {});
  // Saves and loads while no row exists. The marks of 50 and 100 have to survive this, or both
  // gifts would be paid again when the rows return.
  gifts.SetData(gifts.GetData());
  EXPECT_FALSE(gifts.CheckRewardGift());
  GameConfig::I->configGiftBestLevel->records = rows;
  gifts.SetData(gifts.GetData());
  EXPECT_FALSE(gifts.CheckRewardGift()) << "it was taken";

  // A level is put in, which the player has reached already.
  auto& table = GameConfig::I->configGiftBestLevel->records;
  auto after = std::ranges::find(table, 150, &ConfigGiftBestLevelRecord::level);
  // Goes in front of 150, which keeps the table in order of level. It can be claimed although no
  // level between 100 and 150 had a gift when the player passed.
  table.insert(after, {"110", 110, ePrimitiveRewardType::Coin, 10});
  EXPECT_EQ(gifts.Claim(110).size(), 1u);
  EXPECT_FALSE(gifts.CheckRewardGift());
  // The mark for 110 now has no row, and must not open any other gift.
  table = rows;
  EXPECT_FALSE(gifts.CheckRewardGift());

  // Level 160 passes the row of 150, whose gift was never claimed. CheckSyncData marks it as taken
  // without paying.
  GameData::I->SetMaxLevelPlayed(160);
  gifts.CheckSyncData();
  EXPECT_FALSE(gifts.CheckRewardGift()) << "those of a restored copy were taken";
}
