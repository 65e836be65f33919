/*
 * Registers the "Rankings" page, which feeds made-up data to a ranking, two reward tracks and a
 * streak line. Three numbers are its whole state: rank, wins and step. Climb changes the first two
 * and a tap on a track the third; after each change the lists are built again from these numbers.
 */
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/layouts/Layouts.h"
#include "gallery/Gallery.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/eventbase/TrackList.h"
#include "menus/rankings/RankList.h"

// A ranking in which the own row climbs, and a track whose rewards can be claimed.
class RankingsPage : public Component {
  FIELDS(RankingsPage)
  Ref<RankList> ranks;
  Ref<TrackList> track, wideTrack;
  Ref<StreakNodeUIController> streakLine;
  int rank = 34, wins = 0, step = 6;

  void Start() override {
    // The two prefabs come first, so that they exist before any list below is filled.
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Instantiate(Layouts::Load("Prefabs/GameConfig"));
    // Every place gets the same prizes, as the argument is ignored. It is set before ShowRanks, so
    // that it is there when the list is first shown.
    ranks->prizesOf = [](int) {
      return std::vector{PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 500), PrimitiveRewardInfo(ePrimitiveRewardType::Bomb, 3)};
    };
    // Both tracks share one handler, which ignores what was tapped: any tap they report moves on
    // by one step.
    track->onTap = wideTrack->onTap = Do(this, [this](int, bool) { Step(); });
    streakLine->UpdateStreakNodes(wins);
    ShowRanks();
    ShowTracks();
  }
  void ShowRanks() {
    // Scores fall by 80 a place, from 4120 at the top to 200 at place 50. Only the first ten
    // places have a chest, picked by i % 5, so places 5 and 10 both use value 0.
    std::vector<RankPlace> places;
    for (int i = 1; i <= 50; i++)
      places.push_back({.rank = i,
                        .score = 4200 - 80 * i,
                        .isOwn = i == rank,
                        .chest = i <= 10 ? eChestType(i % 5) : eChestType::None,
                        .name = i == rank ? "You" : "Player " + std::to_string(i),
                        .avatarId = i % 14,
                        .level = 40 + i});
    ranks->Show(places);
  }
  void Climb() {
    // Keeps the old rank in from and moves up by 11, but not above 1: 34, 23, 12, 1, and then it
    // stays.
    int from = std::exchange(rank, std::max(1, rank - 11));
    ShowRanks();
    // The list already shows the new rank here, so the old place and its score are passed along.
    // The formula must match ShowRanks: place 34 had 1480.
    ranks->Climb(from, 4200 - 80 * from);
    streakLine->PlayAnimStreakChanged(++wins);
  }
  void ShowTracks() {
    std::vector<Milestone> steps;
    for (int i = 1; i <= 30; i++) {
      // With step at 6, milestones 1 to 5 are claimed, 6 is ready and 7 to 30 are locked.
      eMilestoneState state = i < step ? eMilestoneState::Claimed : i == step ? eMilestoneState::Ready : eMilestoneState::Locked;
      Milestone& made = steps.emplace_back(Milestone{i, i <= step});
      made.free = {{PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 50 * i)}, eChestType::None, state};
      made.paid = {{PrimitiveRewardInfo(ePrimitiveRewardType::Bomb, 2), PrimitiveRewardInfo(ePrimitiveRewardType::Hammer, 1)},
                   i % 5 ? eChestType::None : eChestType::Chest03,
                   state};
    }
    // Milestones count from 1 and the vector from 0, so the ready one, 6, is at index 5.
    track->Show(steps, step - 1);
    wideTrack->Show(steps, step - 1);
  }
  void Step() {
    step++;
    ShowTracks();
  }
};
FIELDS_OF(RankingsPage, ranks, track, wideTrack, streakLine)
METHODS_OF(RankingsPage, Climb)

static GalleryPage page(52, "Rankings", R"(
<RankingsPage at="fill">
  <StreakNodeUIController name="streakLine" use="Parts/StreakLine" at="top" pos="0,-10"/>
  <RankList name="ranks" use="Parts/RankList" at="top" pos="0,-170" size="870,700"/>
  <Button use="Parts/GreenButton" at="topRight" pos="-10,-20" size="120,110" label.text="+" click="Climb"/>
  <TrackList name="track" use="Parts/TrackList" at="bottom" pos="0,400" size="870,480"/>
  <TrackList name="wideTrack" use="Parts/TrackList" row="UI/Parts/MilestoneRowWide" at="bottom" pos="0,10" size="870,380"/>
</RankingsPage>)");
