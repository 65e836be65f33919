// A week of the big catch, with its real table: who gets how far.
#include "engine/core/Random.h"
#include "events/items/EventCollectItemManager.h"
#include "liveops/EventFixture.h"
#include "menus/widgets/GlobalInfo.h"

// The window before stays as it has ended, and records from before that was kept are read.
TEST_F(EventPlayer, BigCatchKeepsHowTheLastOneEnded) {
  ServeTables({"items"});
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  auto begin = [this](const char* id) { Schedule(id, "CollectItems", 7, {{{"ConfigURL", "https://files/items.csv"}}}); };
  begin("items-1");
  Start();
  SignIn();
  EventCollectItemManager& items = *EventCollectItemManager::I;
  // The older form of the record, with the list at its top level. One other has 950 against the
  // player's 900, which makes him second.
  items.SetData(R"({"eventId": ")" + items.CurrentEventId() +
                R"(", "itemRushState": 1, "score": 900, "currentList": [{"Id": 1, "LevelBot": 1, "Score": 950}]})");
  items.HandleConfig();
  EXPECT_EQ(items.GetRank(items.score()), 2);
  int coins = GameData::I->Coin();
  // Saved before the clock moves, so that the restart finds the first window's record long after
  // its seven days.
  Save();
  now += 28 * DAY;
  list.data.clear();
  begin("items-2");
  StartAgain();
  SignIn();
  const auto& record = EventCollectItemManager::I->saveData;
  // The test claims nothing itself: starting in the next window pays the old prize and moves the
  // player's result to lastData.
  EXPECT_GT(GameData::I->Coin(), coins);
  EXPECT_FALSE(EventCollectItemManager::I->HasJoined());
  EXPECT_EQ(record.curData.curPlayer(), nullptr);
  ASSERT_TRUE(record.lastData.curPlayer());
  EXPECT_EQ(record.lastData.curPlayer()->Rank, 2);
  EXPECT_EQ(record.lastData.curPlayer()->Score, 900);
}

TEST_F(EventPlayer, BigCatchLetsEverybodyClimb) {
  ServeTables({"items"});
  Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
  DynamicEventInfo window = Schedule("items-1", "CollectItems", 7, {{{"ConfigURL", "https://files/items.csv"}}});
  Start();
  SignIn();
  EventCollectItemManager& items = *EventCollectItemManager::I;
  ASSERT_TRUE(items.IsAvailable());
  constexpr int FIRST_TRY = 3;  // times the fish
  // Twenty minutes before the end the others have nearly their whole week's catch.
  TimeOnline::UpdateServerTime(window.toDate - 1200);
  items.Join();
  EXPECT_GT(items.GetRank(items.FISH_IN_LEVEL * FIRST_TRY), 50)
      << "the others have fished all week, and one level catches nobody up";
  struct {
    int levels;  // a day
    int best, worst;
  } const cases[] = {{10, 3, 33}, {3, 30, 70}, {1, 50, 92}};
  for (const auto& test : cases) {
    constexpr int WEEKS = 15;
    std::vector<int> ranks;
    for (int week = 0; week < WEEKS; week++) {
      TimeOnline::UpdateServerTime(window.fromDate + 3600);
      // The clock goes back to the first hour and the list is emptied, so that HandleConfig meets
      // nobody with last week's score.
      items.saveData.currentList.clear();
      items.HandleConfig();
      int score = 0;
      // The player's week is only added up, not played: three levels in four count threefold, as
      // won at the first try.
      for (int level = 0; level < 7 * test.levels; level++)
        score += (EventCollectItemManager::FISH_IN_LEVEL - Random::Engine().Range(0, 2)) *
                 (Random::Engine().Value() < 0.75f ? FIRST_TRY : 1);
      // Past the end, the update brings the others to their final scores before the rank is taken.
      TimeOnline::UpdateServerTime(window.toDate + 5 * DAY);
      items.UpdateBotScore();
      ranks.push_back(items.GetRank(score));
    }
    // Chance moves a single week's rank too much to test. Of 15 sorted ranks the one at index 7 is
    // the middle, with seven on either side.
    std::ranges::sort(ranks);
    std::printf("%2d levels a day: rank %d of 100\n", test.levels, ranks[WEEKS / 2]);
    EXPECT_GE(ranks[WEEKS / 2], test.best);
    EXPECT_LE(ranks[WEEKS / 2], test.worst);
  }
}
