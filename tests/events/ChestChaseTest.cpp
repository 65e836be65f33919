// The chest chase: who reaches chest and key is owed what was in it, whatever runs next.
#include "engine/core/Text.h"
#include "events/chestchase/ChestChaseManager.h"
#include "liveops/EventFixture.h"

// Plays a chase of two stages against tiny tables, winning levels and moving the server clock, and
// checks which hunt is on, how long it lasts and what is owed. Schedule puts the event on the
// calendar; StartAgain and SignIn then follow before the manager is used. The fixture keeps its
// calendar, files and time across such restarts, so a test can change them in between.
struct ChestChase : EventPlayer {
  using State = ChestChaseManager::EEventState;
  ChestChase() {
    // Both level columns count wins since the chase began, not since the last find: from level 100
    // the second key lies at 100 + 9 = 109.
    files.Set("chase.csv", "chestLevel,keyLevel,chestDuration,keyDuration\n\n2,4,600,600\n6,9,600,600\n");
    files.Set("chase_rewards.csv", "index,rewardType,amount,addType\n\n0,Coin,10,Item\n1,Coin,20,Item\n1,Bomb,1,Item\n");
  }
  void Begin(const std::string& id) {
    Schedule(id, "ChestChase", 4,
             {{{"ConfigURL", "https://files/chase.csv"}, {"ConfigRewardURL", "https://files/chase_rewards.csv"}}});
    StartAgain();
    SignIn();
    ASSERT_TRUE(I().IsAvailable());
  }
  static ChestChaseManager& I() { return *ChestChaseManager::I; }
};

TEST_F(ChestChase, ChestThenKeyThenTheNextOne) {
  Start(100);
  Begin("chase-1");
  struct {
    int wins;
    State state;
    int index, owed;
  } const steps[] = {{1, State::FIND_THE_CHEST, 0, 0},
                     {1, State::FIND_THE_KEY, 0, 0},
                     {2, State::FIND_THE_CHEST, 1, 1},
                     {2, State::FIND_THE_KEY, 1, 1}};
  for (const auto& step : steps) {
    WinLevels(step.wins);
    EXPECT_EQ(I().CurEventState(), step.state);
    EXPECT_EQ(I().saveData.curEventIndex, step.index);
    EXPECT_EQ(I().GetClaimableRewardCount(), step.owed);
  }
  EXPECT_EQ(I().EndKeyLevel(), 109);
  TimeOnline::UpdateServerTime(now + 700);
  Bed::Run(2);
  EXPECT_EQ(I().CurEventState(), State::FINISH);
  EXPECT_EQ(I().NeedShowPopup(), ChestChaseManager::EPopup::OVERTIME);
  EXPECT_TRUE(I().IsAvailable()) << "something is owed";
  int coins = GameData::I->Coin();
  EXPECT_EQ(I().ClaimStages().infos.size(), 1u);
  EXPECT_TRUE(I().ClaimStages().IsEmpty());
  EXPECT_EQ(GameData::I->Coin(), coins + 10);
  EXPECT_FALSE(I().IsAvailable());
}

TEST_F(ChestChase, AHuntThatBeganAheadIsNoLongerForThat) {
  Start(100);
  Begin("chase-1");
  TimeOnline::UpdateServerTime(now + DAY);
  WinLevels(2);
  TimeOnline::UpdateServerTime(now);
  // The hunt for the key began on a clock one day ahead. Merely capping the time at 600 would
  // still show 600 after 599 seconds, so its start has to move back too.
  EXPECT_EQ(I().RemainTime(), 600);
  TimeOnline::UpdateServerTime(now + 599);
  EXPECT_EQ(I().RemainTime(), 1);
  TimeOnline::UpdateServerTime(now + 600);
  EXPECT_EQ(I().RemainTime(), 0);
}

// Players don't see the hunt meanwhile, but levels that they win count.
TEST_F(ChestChase, WhileItsTableLacksHisChestTheHuntWaits) {
  Start(100);
  Begin("chase-1");
  WinLevels(4);
  // An open prize keeps the event available, so it is claimed first. Wins then add up across both
  // restarts: 4 + 1 + 1 = 6, the second chest.
  I().ClaimStages();
  const std::string whole = files.Get("chase.csv");
  for (const std::string& table : {whole.substr(0, whole.find("\n6,")), whole}) {
    files.Set("chase.csv", table);
    list.data[0].ver++;
    StartAgain();
    SignIn();
    EXPECT_EQ(I().IsAvailable(), table == whole);
    WinLevels(1);
  }
  EXPECT_EQ(I().CurEventState(), State::FIND_THE_KEY);
  EXPECT_EQ(I().saveData.curEventIndex, 1);
}

TEST_F(ChestChase, TheNextChasePaysWhatTheLastOneOwes) {
  Start(100);
  Begin("chase-1");
  WinLevels(9);
  EXPECT_EQ(I().GetClaimableRewardCount(), 2);
  Save();
  now += 28 * DAY;
  list.data.clear();
  int coins = GameData::I->Coin();
  Begin("chase-2");
  EXPECT_EQ(GameData::I->Coin(), coins + 30);
  EXPECT_EQ(I().saveData.curEventIndex, 0);
  // Counting starts from the level reached: 109 + 2 = 111.
  EXPECT_EQ(I().EndChestLevel(), 111);
}
