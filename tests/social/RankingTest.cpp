/*
 * Builds a rank list and a team member list from layout text, feeds them data and reads their
 * rows. Two tests hold a bubble open while newer data comes in: the rows keep what they show until
 * the bubble has returned, and then take the latest data. The third gives the list places with
 * points and reads the hint in the player's own row.
 */
#include <gtest/gtest.h>

#include "engine/layouts/Layouts.h"
#include "engine/ui/Label.h"
#include "menus/StartAtHome.h"
#include "menus/rankings/RowBubble.h"
#include "player/GameData.h"
#include "social/rankings/RankingRows.h"
#include "social/teams/TeamMemberList.h"
#include "social/teams/TeamRows.h"

// Ranks are asked for again and again. "View team" leads to the team beside which it was opened.
TEST(Ranking, NewRanksWaitWhileABubbleIsOpen) {
  StartAtHome();
  GameData::I->SetMaxLevelPlayed(60);
  Object* made = Layouts::Parse(R"(<RankList use="Parts/RankList" row="UI/Ranking/TeamRow"/>)", "Ranks");
  auto* ranks = Instantiate(made, Bed::Find("MainMenu"))->Get<RankList>();
  // Shows both teams in the given order, lets three frames pass and hands back the first row. A
  // second call with the names swapped thus asks that same row to change its team.
  auto show = [&](const char* first, const char* second) {
    ranks->Show({{.rank = 1, .id = first, .teamId = first}, {.rank = 2, .id = second, .teamId = second}});
    Bed::Frames(3);
    return static_cast<RankTeamView*>(ranks->list->RowAt(0));
  };
  RankTeamView* row = show("Night Owls", "Chain Reaction");
  row->ShowBubble();
  show("Chain Reaction", "Night Owls");
  // Chain Reaction is first in the new ranks, but the row with the open bubble must still stand
  // for the team it was opened for.
  EXPECT_EQ(row->place.teamId, "Night Owls");
  row->ObjBubble->Return();
  Bed::Frames(3);
  EXPECT_EQ(row->place.teamId, "Chain Reaction");
}

// Somebody leaves the team while the player has opened the bubble of the last member, and the window grows.
TEST(Ranking, NewMembersWaitWhileABubbleIsOpen) {
  StartAtHome();
  Object* made = Layouts::Parse(R"(<TeamMemberList size="960,800" TemplateMemberTeam="UI/Team/MemberRow">
      <ScrollView name="Scroller" use="Parts/List" at="fill"/></TeamMemberList>)",
                                "Members");
  auto* members = Instantiate(made, Bed::Find("MainMenu"))->Get<TeamMemberList>();
  TeamFullInfo team{.teamid = "Night Owls"};
  for (int i = 0; i < 8; i++) team.members.push_back({.userid = std::to_string(i), .username = "Owl", .helpScore = 100 - i});
  members->UpdateTeamMember(team);
  Bed::Frames(2);
  members->Scroller->SetScrollPosition(members->Scroller->ScrollSize());
  auto* last = static_cast<MemberTeamView*>(members->Scroller->RowAt(7));
  last->ObjBubble->Lift();
  team.members.erase(team.members.begin());
  // Of the members 0 to 7 only 1 and 2 are left, so member 7, whose bubble is open, is missing
  // from the new data.
  team.members.resize(2);
  members->UpdateTeamMember(team);
  members->object->SetHeight(1400);
  Bed::Frames(3);
  EXPECT_EQ(members->Scroller->RowCount(), 8);
  last->ObjBubble->Return();
  Bed::Frames(3);
  EXPECT_EQ(members->Scroller->RowCount(), 2);
}

// Equals share a place, or stand behind each other.
TEST(Ranking, TheOwnRowTellsHowFarTheNextPlaceIs) {
  StartAtHome();
  Object* made = Layouts::Parse(R"(<RankList use="Parts/RankList"/>)", "Ranks");
  auto* ranks = Instantiate(made, Bed::Find("MainMenu"))->Get<RankList>();
  ranks->isRunning = true;
  // With isOwnFirst it is enough to equal the place above: 10 against 20 lacks 10. Without it the
  // player must pass that place, which takes 11. In the seventh case the own 9 has to beat two
  // equal 10s, so 2 points lead to place 2, not to 3.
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
      {false, 3, {{1, 20}, {2, 10}, {3, 10}, {4, 9}}, "2 to place 2"},
      {true, 3, {{1, 20}, {2, 10}, {3, 10}, {4, 9}}, "1 to place 2"},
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
  // The first ones stand elsewhere
  ranks->isOwnFirst = false;
  // These two places and rank 3 all have 5 points like the player, so a single point more passes
  // them all and leads to place 1.
  ranks->before = {{.rank = 1, .score = 5}, {.rank = 2, .score = 5}};
  ranks->Show({{.rank = 3, .score = 5}, {.rank = 4, .score = 5, .isOwn = true}});
  EXPECT_EQ(static_cast<RankRow*>(ranks->list->RowAt(1))->textInfo->Shown(), "1 to place 1");
}
