// The win streak ladder: where the balloon is, and what a window still owes.
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/EventWinStreakPopup.h"
#include "events/winstreak/ScrollEventWinStreakController.h"
#include "liveops/EventFixture.h"
#include "menus/StartAtHome.h"

struct WinStreakLadder : EventPlayer {
  WinStreakLadder() {
    // Steps after 1, 3 and 6 wins
    files.Set(
        "ladder.csv",
        "content,levelRequired,rewardType,amount,addType\n\nA,1,Coin,10,Item\nB,2,Coin,20,Item\nB,2,Bomb,1,Item\nC,3,Coin,40,Item\n");
  }
  void Begin(const std::string& id) {
    // Adds to the calendar without clearing it. A test that wants the next ladder alone has to
    // clear the list first.
    Schedule(id, "WinStreak", 4, {{{"ConfigURL", "https://files/ladder.csv"}}});
    StartAgain();
    SignIn();
    ASSERT_TRUE(I().IsAvailable());
  }
  static EventWinStreakManager& I() { return *EventWinStreakManager::I; }
};

TEST_F(WinStreakLadder, StepsAreReachedOnceAndPaidOnce) {
  Start();
  Begin("ladder-1");
  // Steps are numbered from the top, so A is 2, C is 0 and -1 means none yet. After five wins B,
  // reached at 3, is the last step, with two wins beyond it. The seventh win changes nothing, as
  // the ladder ends at 6.
  struct {
    int score, step, beyond, ready;
  } const wins[] = {{1, 2, 0, 1}, {2, 2, 1, 1}, {3, 1, 0, 2}, {4, 1, 1, 2}, {5, 1, 2, 2}, {6, 0, 0, 3}, {6, 0, 0, 3}};
  EXPECT_EQ(I().curDataIndex(), -1);
  for (const auto& after : wins) {
    I().AddScore(1);
    EXPECT_EQ(I().score(), after.score);
    EXPECT_EQ(I().curDataIndex(), after.step) << after.score;
    EXPECT_EQ(I().scoreIndex(), after.beyond) << after.score;
    EXPECT_EQ(I().GetClaimableRewardCount(), after.ready) << after.score;
  }
  // A loss takes the score back to 0, but steps that were reached can still be claimed.
  I().LoseLevel();
  EXPECT_EQ(I().score(), 0);
  int coins = GameData::I->Coin();
  EXPECT_EQ(I().Claim("B").infos.size(), 2u);
  EXPECT_TRUE(I().Claim("B").IsEmpty());
  EXPECT_EQ(GameData::I->Coin(), coins + 20);
  I().ClaimRest();
  I().ClaimRest();
  // 20 from B, then 10 from A and 40 from C. The second ClaimRest adds nothing.
  EXPECT_EQ(GameData::I->Coin(), coins + 70);
  EXPECT_FALSE(I().IsAvailable()) << "nothing is left to win";
}

TEST_F(WinStreakLadder, AnEditedTableAddsAndTakesStepsAtTheTop) {
  Start();
  Begin("ladder-1");
  I().AddScore(3);
  EXPECT_FALSE(I().Claim("A").IsEmpty());
  const auto rows = I().listConfig;
  // First without the row of C, then with it again. This shifts the numbers of the steps below,
  // and yet A must stay claimed and B ready.
  for (size_t length : {rows.size() - 1, rows.size()}) {
    I().listConfig = {rows.begin(), rows.begin() + ptrdiff_t(length)};
    I().PrepareAvailable();
    EXPECT_EQ(I().GetClaimableRewardCount(), 1) << length;
    EXPECT_TRUE(I().Claim("A").IsEmpty()) << length;
  }
  EXPECT_EQ(I().Claim("B").infos.size(), 2u);
}

TEST_F(WinStreakLadder, TheNextLadderPaysWhatTheLastOneOwes) {
  Start();
  Begin("ladder-1");
  I().AddScore(3);
  I().LoseLevel();
  Save();
  now += 28 * DAY;
  list.data.clear();
  int coins = GameData::I->Coin();
  Begin("ladder-2");
  // A and B were reached before the loss and not claimed: 10 + 20 coins.
  EXPECT_EQ(GameData::I->Coin(), coins + 30);
  EXPECT_EQ(I().GetClaimableRewardCount(), 0);
}

// The record has changed while the ladder lies open, as by another progress.
TEST(WinStreakPopup, KeepsItsStepsWhenTheRecordIsAnother) {
  StartAtHome();
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  for (int i = 0; i < 8; i++) streak.saveData.listCheckClaimed.push_back({.content = std::to_string(i), .value = 4});
  BaseMenu::Show(EventWinStreakPopup::identifier);
  Bed::Run(1);
  ListView* list = FindAll<ScrollEventWinStreakController>().at(0)->list;
  // Empties the record under the open popup. Scrolling from end to end then makes the list fill
  // its rows anew, which must work from what the popup took when it opened.
  streak.saveData = {};
  for (float place : {0.0f, 0.5f, 1.0f}) {
    list->SetScrollPosition(place * list->ScrollSize());
    Bed::Frames(3);
    EXPECT_TRUE(list->RowAt(list->FirstVisible()));
  }
  EXPECT_EQ(list->RowCount(), 9);
}
