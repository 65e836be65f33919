// The quests: what is done stays owed, also beyond their end.
#include "engine/core/Text.h"
#include "events/quest/QuestManager.h"
#include "level/balls/BallStyle.h"
#include "liveops/EventFixture.h"
#include "liveops/LevelEventCollect.h"

// One quest line with three quests that ask for 50, 75 and 100 balls and pay 20, 30 and 50 coins.
// The first two add a bomb.
struct Quests : EventPlayer {
  Quests() {
    files.Set("quest.csv",
              "questName,quantity,reward1Type,reward1Amount,reward1AddType,reward2Type,reward2Amount,reward2AddType\n\n"
              "Red,50;75;100,Coin;Coin;Coin,20;30;50,Item;Item;Item,Bomb;Bomb,1;1,Item;Item\n");
  }
  void Begin(const std::string& id) {
    list.data.clear();
    Schedule(id, "Quest", 4, {{{"QuestName", "Red"}, {"ConfigEventURL", "https://files/quest.csv"}}});
    StartAgain();
    SignIn();
    ASSERT_TRUE(I().IsAvailable());
  }
  static QuestManager& I() { return *QuestManager::I; }
};

TEST_F(Quests, EachKindGathersSomething) {
  for (const EnumInfo::Member& kind : NamesOf(eQuestType()).members)
    EXPECT_NE(LevelEventCollect::BallOf(kind.name), BallStyle::None) << kind.name;
}

// Also when the game is killed as soon as the new table is here.
TEST_F(Quests, OneThatIsDoneStaysSoWhateverItsTableAsksForNow) {
  Start();
  Begin("quest-1");
  I().CheatAddCollectAmount(50);
  std::string before = I().GetData();
  files.Set("quest.csv", Text::Replace(files.Get("quest.csv"), "50;75", "60;75"));
  list.data.back().ver = 2;
  // The first round ends by putting back the record from before the new table, as if nothing had
  // been saved since. The second start has to come to the same result from it.
  for (bool isKilled : {true, false}) {
    StartAgain();
    SignIn();
    EXPECT_EQ(I().GetQuestQuantity(), 60);
    EXPECT_TRUE(I().HasReward()) << isKilled;
    if (isKilled) I().SetData(before);
  }
  // The 50 balls are fewer than the 60 that the table asks for now. The claim still succeeds and
  // leaves 0, not -10.
  EXPECT_FALSE(I().ClaimReward().IsEmpty());
  EXPECT_EQ(I().CollectAmount(), 0);
}

TEST_F(Quests, EachIsPaidOnceAlsoByTheNextEvent) {
  Start();
  Begin("quest-1");
  int coins = GameData::I->Coin();
  // 50 balls pay for the first quest and 13 are left over.
  I().CheatAddCollectAmount(63);
  EXPECT_EQ(I().ClaimReward().infos.size(), 2u);
  EXPECT_TRUE(I().ClaimReward().IsEmpty());
  EXPECT_EQ(GameData::I->Coin(), coins + 20);
  EXPECT_EQ(I().CollectAmount(), 13) << "what was left over counts for the next one";
  // 13 + 62 = 75 fills the second quest and 100 more the third, so the next event owes 30 + 50
  // coins on top of the 20 already paid.
  I().CheatAddCollectAmount(62 + 100);  // the balls for both quests that are left
  Save();
  now += 28 * DAY;
  Begin("quest-2");
  EXPECT_EQ(GameData::I->Coin(), coins + 100);
  EXPECT_EQ(I().CurrentIndex(), 0);
  EXPECT_TRUE(I().saveData.hasJoinEvent);
  EXPECT_EQ(I().saveData.numJoinEvent, 2);
}
