#include <gtest/gtest.h>

#include "engine/data/Layouts.h"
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
