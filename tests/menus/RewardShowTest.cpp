// Rewards are given first and shown afterwards: whatever the player does with the show, each reward comes once.
#include <gtest/gtest.h>

#include "config/DailyBonusConfig.h"
#include "config/GameConfig.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "framework/menus/CanvasManager.h"
#include "menus/StartAtHome.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "menus/rewards/StarFlyPopup.h"
#include "menus/widgets/CoinBar.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

using Reward = ePrimitiveRewardType;

// These tests play reward shows in the running game and hold the balance in GameData, which rises
// as soon as a show is asked for, against the purse on screen, which follows when the coins land.
// The constructor clears the shared counter and brings the player home, so a test begins with no
// show behind it. Rewards built by Of raise that counter from onEnd, and the tests read it to
// learn how many chest shows are over. The counter is static, so lambdas without captures can
// reach it.
struct RewardShow : testing::Test {
  static inline int ended = 0;
  RewardShow() {
    ended = 0;
    StartAtHome();
  }
  static ChestReward Of(std::vector<PrimitiveRewardInfo> infos, eChestType chest = eChestType::Chest03) {
    ChestReward reward;
    reward.chestType = chest;
    reward.infos = std::move(infos);
    reward.locationType = eTLocationType::progression;
    reward.claimReason = eTEarnLocation::level_chest;
    reward.onEnd = [] { ended++; };
    return reward;
  }
  static bool Quiet() { return !CanvasManager::IsPopupShown(); }
};

TEST_F(RewardShow, AWildPlayerGetsEverythingOnce) {
  int before = GameData::I->Coin();
  CoinBar* bar = MainMenu::I->topPanel->CoinBarMain;
  BaseChestRewardPopup::Show(Of({PrimitiveRewardInfo(Reward::Coin, 100), PrimitiveRewardInfo(Reward::Star, 3)}));
  BaseChestRewardPopup::Show(Of({PrimitiveRewardInfo(Reward::Coin, 20)}, eChestType::None));  // waits its turn
  EXPECT_EQ(GameData::I->Coin(), before + 120) << "the player has them before anything is shown";
  Bed::Run(2);
  // The second show may not touch the purse either: 120 coins are already owned, yet the bar still
  // has the old amount.
  EXPECT_EQ(bar->Coin(), before) << "they have not landed";
  Vec2 claim = Bed::PlaceOf("ButtonClaim");
  // The place was looked up once, so the later taps hit the same spot whatever has become of the
  // button. Five taps may neither end the show early nor bring its coins twice.
  for (int i = 0; i < 5; i++) Bed::Tap(claim);
  EXPECT_EQ(ended, 0);
  Bed::Until([] { return ended == 1; }, 10, "the first show's end");
  // Just the first 100 have landed; the 20 of the waiting show are still on their way.
  EXPECT_EQ(bar->Coin(), before + 100);
  Bed::Run(1);
  Bed::Tap("ButtonClaim");
  // Others close everything while coins fly.
  Bed::Run(0.7);
  // Closing from outside has to finish the show as a normal end would: the counter goes from 1 to
  // 2, and the bar catches up with the last 20 coins.
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Bed::Run(1);
  EXPECT_EQ(ended, 2);
  EXPECT_TRUE(Quiet());
  EXPECT_EQ(bar->Coin(), before + 120);
  EXPECT_EQ(GameData::I->Coin(), before + 120);
  EXPECT_EQ(GameData::I->GetStar(), 3);
}

TEST_F(RewardShow, IsLeftOutWhereNobodyWaitsForIt) {
  BaseChestRewardPopup::Show(Of({}));
  // With nothing to give, onEnd has already run when Show returns; no frame passes in between.
  EXPECT_EQ(ended, 1);
  BaseChestRewardPopup::Show(Of({PrimitiveRewardInfo(Reward::Coin, 10)}));
  BaseChestRewardPopup::Show(Of({PrimitiveRewardInfo(Reward::Coin, 10)}));
  Bed::Run(0.5);
  Bed::Frames(1);
  // One show is open and one waits when the level's menu comes. Both must still report their end,
  // 1 + 2 = 3, and leave no coins marked as being on the way.
  CanvasManager::Push("IngameMenu");
  Bed::Run(1);
  EXPECT_EQ(ended, 3);
  EXPECT_TRUE(Quiet());
  EXPECT_EQ(CoinsOnTheWay::OfAllShows(), 0);
}

// Several at a time share a popup, and none keeps it open.
TEST_F(RewardShow, EveryFlightTellsOnceThatItIsOver) {
  static std::string told;
  told.clear();
  // A flight without coins still runs both callbacks, in their usual order and before Show
  // returns, so a caller that waits for them is not left hanging.
  CoinFlyPopup::Show({.ValCoinFly = 0, .OnFirstCoin = [] { told += "a"; }, .OnComplete = [] { told += "A "; }});
  EXPECT_EQ(told, "aA ");
  CoinFlyPopup::Show(
      {.ValCoinFly = 25, .OnFirstCoin = [] { told += "b"; }, .OnComplete = [] { told += "B "; }, .isOwnCoinBar = true});
  CoinFlyPopup::Show({.ValCoinFly = 1, .OnFirstCoin = [] { told += "c"; }, .OnComplete = [] { told += "C "; }});
  EXPECT_TRUE(Bed::Find("CoinFlyPopup/coinBar")) << "the first flight still needs it";
  Bed::Until(&Quiet, 10, "the last coin");
  // The single coin started later but is over before the first of the 25 lands, hence c and C
  // stand before b and B.
  EXPECT_EQ(told, "aA cC bB ");
  StarFlyPopup::Show(Vec3(), {.onFirstStar = [] { told += "d"; }, .onComplete = [] { told += "D "; }});
  Bed::Run(0.5);
  // A forced stop owes the caller the same two calls as a finished flight, neither left out nor
  // doubled.
  StarFlyPopup::HideAndForceStopAnimFly();
  Bed::Frames(2);
  EXPECT_EQ(told, "aA cC bB dD ");
  EXPECT_TRUE(Quiet());
}

// A popup dims the home: the flight brings a purse of its own, each time exactly over that of the home.
TEST_F(RewardShow, ThePurseShinesInItsPlaceAlsoTheSecondTime) {
  BaseMenu::Show("Popup/SettingPopup");
  Bed::Run(1);
  for (int flight = 1; flight <= 2; flight++) {
    CoinFlyPopup::Show({.ValCoinFly = 3, .OnComplete = [] { ended++; }});
    Bed::Run(0.4);
    auto* purse = Bed::Find("CoinFlyPopup/coinBar")->Get<CoinBar>();
    EXPECT_NEAR(purse->CoinPos().x, MainMenu::I->topPanel->CoinBarMain->CoinPos().x, 0.01) << flight;
    // The fixture set the counter to 0, so it equals the number of the flight once that flight is
    // complete.
    Bed::Until([=] { return ended == flight; }, 10, "the last coin");
    Bed::Run(1);
  }
}

// A slip in its table costs nobody the day.
TEST_F(RewardShow, TheDailyBonusCountsDaysByTheirPlace) {
  // The first row's id no longer fits its place. One claim must still count as one day, not as day
  // 60.
  GameConfig::I->dailyBonusConfig->Data.at(0).id = 60;
  GameData::I->StartDailyBonus();
  BaseMenu::Show("Popup/DailyBonusPopup");
  Bed::Run(1);
  Bed::Tap("DailyBonusPopup/Claim");
  EXPECT_EQ(GameData::I->GetReceivedDailyBonusNumber(), 1);
}
