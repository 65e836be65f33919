#include <gtest/gtest.h>

#include "engine/data/Layouts.h"
#include "engine/ui/Label.h"
#include "menus/StartAtHome.h"
#include "menus/widgets/RowBubble.h"
#include "social/rankings/RankingRows.h"
#include "startup/records/GameData.h"

// Ranks are asked for again and again. "View team" leads to the team beside which it was opened.
TEST(Ranking, NewRanksWaitWhileABubbleIsOpen) {
  StartAtHome();
  GameData::I->SetMaxLevelPlayed(60);
  Object* made = Layouts::Parse(R"(<RankList use="Parts/RankList" row="UI/Ranking/TeamRow"/>)", "Ranks");
  auto* ranks = Instantiate(made, Bed::Find("MainMenu"))->Get<RankList>();
  auto show = [&](const char* first, const char* second) {
    ranks->Show({{.rank = 1, .id = first, .teamId = first}, {.rank = 2, .id = second, .teamId = second}});
    Bed::Frames(3);
    return static_cast<RankTeamView*>(ranks->list->RowAt(0));
  };
  RankTeamView* row = show("Night Owls", "Chain Reaction");
  row->ShowBubble();
  show("Chain Reaction", "Night Owls");
  EXPECT_EQ(row->place.teamId, "Night Owls");
  row->ObjBubble->Return();
  Bed::Frames(3);
  EXPECT_EQ(row->place.teamId, "Chain Reaction");
}

// Equals share a place, or stand behind each other.
TEST(Ranking, TheOwnRowTellsHowFarTheNextPlaceIs) {
  StartAtHome();
  Object* made = Layouts::Parse(R"(<RankList use="Parts/RankList"/>)", "Ranks");
  auto* ranks = Instantiate(made, Bed::Find("MainMenu"))->Get<RankList>();
  ranks->isRunning = true;
  const struct {
    bool isOwnFirst;
    int own;  // whose place that is
    std::vector<std::pair<int, int>> places;  // with points
    const char* tells;
  } cases[] = {
      {true, 2, {{1, 20}, {2, 10}, {2, 10}, {4, 3}}, "10 to place 1"},
      {true, 1, {{1, 20}, {1, 20}, {3, 10}}, ""},
      {true, 3, {{1, 20}, {2, 5}, {3, 0}, {4, 0}}, "5 to place 2"},
      {false, 2, {{1, 20}, {2, 10}, {3, 10}, {4, 3}}, "1 to place 2"},
      {false, 1, {{1, 20}, {2, 10}, {3, 3}}, "11 to place 1"},
      {false, 0, {{1, 20}, {2, 10}}, "10 ahead"},
  };
  for (const auto& test : cases) {
    std::vector<RankPlace> places;
    for (auto [rank, score] : test.places)
      places.push_back({.rank = rank, .score = score, .isOwn = int(places.size()) == test.own});
    ranks->isOwnFirst = test.isOwnFirst;
    ranks->Show(places);
    Bed::Frames(3);
    auto* row = static_cast<RankRow*>(ranks->list->RowAt(test.own));
    EXPECT_EQ(row->textInfo->object->ActiveSelf() ? row->textInfo->Shown() : "", test.tells);
  }
}
