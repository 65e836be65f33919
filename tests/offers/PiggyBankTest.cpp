// The piggy bank: when it speaks up by itself, and what a restored player has of it.
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "player/GameData.h"
#include "player/PlayerFixture.h"
#include "services/store/PackSale.h"

// The tests fill the piggy bank through its manager, change its saved state or its time directly,
// and check when it asks for attention, what it pays and what a cloud copy restores. Would only
// asks, while Speaks uses up the occasion, so the order in which a test calls them matters. Both
// ask for level 40 at the main place; tests about other levels or places call the manager
// themselves. Except in the test that begins with an absent bank, ActiveEventPiggyBanks comes
// before coins are added.
struct PiggyBank : Player {
  static PiggyBankManager& Pig() { return *PiggyBankManager::I; }
  static bool Would() { return Pig().WouldShowPopup(40, eShowPiggyBankPlace::Main); }
  static bool Speaks() { return Pig().CheckShowPopup(40, eShowPiggyBankPlace::Main); }
};

TEST_F(PiggyBank, SpeaksUpOnceWhenItCanBeBrokenAndOnceWhenItIsFull) {
  Run();
  EXPECT_FALSE(Speaks()) << "it is not there yet";
  Pig().ActiveEventPiggyBanks();
  EXPECT_FALSE(Speaks());
  Pig().AddCoinInPiggy(GameRemoteConfig::I->PiggyCoinMin());
  EXPECT_TRUE(Would());
  EXPECT_TRUE(Would()) << "asking counts nothing";
  EXPECT_TRUE(Speaks());
  EXPECT_FALSE(Would());
  Pig().AddCoinInPiggy(GameRemoteConfig::I->PiggyCoinMax());
  // The smallest amount was already inside, so adding the largest on top would overshoot. The bank
  // stops at its limit.
  EXPECT_EQ(Pig().GetCoinPiggy(), GameRemoteConfig::I->PiggyCoinMax());
  EXPECT_TRUE(Speaks());
  EXPECT_FALSE(Speaks());
}

TEST_F(PiggyBank, TheTestersSwitchTakesOutOnlyWhatItHasPutIn) {
  Run();
  Pig().ActiveEventPiggyBanks();
  const int most = GameRemoteConfig::I->PiggyCoinMax();
  // With a limit of 1000 these are 500 and 1500. The second is over the limit before the switch is
  // used, so turning it off must bring back 1500 and not a trimmed 1000.
  for (int own : {most / 2, most * 3 / 2}) {
    Pig().saveData.AccumulateRewards = own;
    Pig().UpdateCheatPiggy(true);
    EXPECT_TRUE(Pig().IsFull());
    Pig().UpdateCheatPiggy(false);
    EXPECT_EQ(Pig().saveData.AccumulateRewards, own);
  }
}

// The home asks often, and something else may open first: only wins count.
TEST_F(PiggyBank, AFullOneRemindsAfterEverySixWinsAndThenInTheLevel) {
  Run();
  Pig().ActiveEventPiggyBanks();
  Pig().AddCoinInPiggy(GameRemoteConfig::I->PiggyCoinMax());
  // A bank filled in one go has two occasions at once, that it can be broken and that it is full.
  // Both are used up here, so the loop counts only reminders.
  EXPECT_TRUE(Speaks());
  EXPECT_TRUE(Speaks());
  auto win = [] { GameManager::OnWin(); };
  std::string reminders;
  int level = 40;
  for (int wins = 1; wins <= 20; wins++) {
    win();
    level++;
    // Three questions follow each win. If they counted like wins, the reminders would come far too
    // early.
    for (int asks = 0; asks < 3; asks++) Pig().WouldShowPopup(level, eShowPiggyBankPlace::Main);
    if (Pig().CheckShowPopup(level, eShowPiggyBankPlace::Main)) reminders += " " + std::to_string(wins);
    EXPECT_FALSE(Pig().WouldShowPopup(level, eShowPiggyBankPlace::Main));
    EXPECT_FALSE(Pig().CheckShowPopup(level, eShowPiggyBankPlace::InGame)) << "not in the same run";
  }
  // The second comes six wins after the first. Win 19 would be next but brings none: after two
  // reminders the home stays silent.
  EXPECT_EQ(reminders, " 7 13");
  PiggyBankManager::SaveData kept = Pig().saveData;
  RunAgain();
  // The saved state is carried over by hand, because the restart is what allows a reminder in the
  // level.
  Pig().saveData = kept;
  win();
  EXPECT_FALSE(Pig().CheckShowPopup(level, eShowPiggyBankPlace::InGame));
  win();
  EXPECT_TRUE(Pig().CheckShowPopup(level, eShowPiggyBankPlace::InGame));
  EXPECT_FALSE(Pig().CheckShowPopup(level, eShowPiggyBankPlace::InGame));
}

TEST_F(PiggyBank, PaysWhatItHoldsWhenASlowPaymentComes) {
  Run();
  Pig().ActiveEventPiggyBanks();
  Pig().AddCoinInPiggy(260);
  PackSale shown;
  shown.rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, Pig().GetCoinPiggy())};
  // The offer was drawn up with 260 coins, and 150 more came in before the payment. The bank pays
  // its present 410, not the amount in the offer, and does so although the window's name is not a
  // current one.
  Pig().AddCoinInPiggy(150);
  int coins = GameData::I->Coin();
  Pig().GrantPack(shown, "a window that is over");
  EXPECT_EQ(GameData::I->Coin(), coins + 410);
  EXPECT_FALSE(Pig().CanShowAtMain()) << "broken";
}

// The player's other device takes the account's copy, in which the piggy bank has ended.
TEST_F(PiggyBank, OneThatLastsLongerByNowComesBackUnlessItWasBought) {
  for (bool isBought : {false, true}) {
    RunAgain();
    int& days = PiggyBankConfig::I->DurationEvent;
    // days refers to the config itself, so a length of zero ends the bank soon after it begins.
    // The usual length must be put back before the copy is read, as the end is judged anew with
    // it.
    int usual = std::exchange(days, 0);
    Pig().saveData = {};
    Pig().ActiveEventPiggyBanks();
    Pig().AddCoinInPiggy(300);
    Bed::Run(2);
    if (isBought) Pig().OnPackBought({});
    else Pig().CheckAvailable();
    std::vector<int64_t> copy = Pig().ForCloud();
    EXPECT_EQ(copy[0], int(PiggyBankState::Disable));
    days = usual;
    Pig().OnAllDataLoaded();
    Pig().OverridePiggyBankFromCloud(copy);
    // Both copies say Disable. The one that merely ran out is within its time again and opens; the
    // bought one stays closed, or it could be sold twice.
    EXPECT_EQ(Pig().saveData.piggyBankState, isBought ? PiggyBankState::Disable : PiggyBankState::Enable);
    EXPECT_EQ(Pig().GetCoinPiggy(), 300);
  }
}

TEST_F(PiggyBank, WaitsForAPlayerWhoPaysWithVideos) {
  Run();
  Pig().ActiveEventPiggyBanks();
  // The watched case has to come first: the other one disables the bank, and nothing in the loop
  // activates it again.
  for (int watched : {1, 0}) {
    Pig().saveData.watchAdsCount = watched;
    // The start is moved to one day more than the event lasts, so by date alone the bank would be
    // over in both rounds.
    Pig().saveData.ActiveDayPiggyBank = DateTime::UtcNow().AddDays(-PiggyBankConfig::I->DurationEvent - 1).ToFileTime();
    Pig().CheckAvailable();
    EXPECT_EQ(Pig().saveData.piggyBankState, watched > 0 ? PiggyBankState::Enable : PiggyBankState::Disable);
    EXPECT_EQ(Pig().GetRemainTime() > 0, watched > 0);
  }
}

TEST_F(PiggyBank, ComesBackFromTheCloud) {
  Run();
  Pig().ActiveEventPiggyBanks();
  Pig().AddCoinInPiggy(300);
  std::vector<int64_t> copy = Pig().ForCloud();
  Pig().saveData = {};
  Pig().OverridePiggyBankFromCloud(copy);
  EXPECT_EQ(Pig().GetCoinPiggy(), 300);
  // Writing the restored state again must give the same copy, so nothing is lost on the way there
  // and back.
  EXPECT_EQ(Pig().ForCloud(), copy);
  Pig().OnPackBought({});  // That of another player on this device.
  Pig().OverridePiggyBankFromCloud(copy);
  EXPECT_EQ(Pig().saveData.piggyBankState, PiggyBankState::Enable);
  EXPECT_FALSE(Pig().saveData.isClaimed) << "its popup would say that it was sold";
  Pig().OverridePiggyBankFromCloud({0, 0, 0, 0, 0});  // as older versions wrote it
  EXPECT_EQ(Pig().saveData.piggyBankState, PiggyBankState::None) << "it is still to come";
}
