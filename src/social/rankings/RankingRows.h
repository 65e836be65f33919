// RankingRows.h: the rows of the ranking area: players and teams by their place, and the best players of each past season.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/rankings/RankList.h"

class FlagTeamItem;
class RowBubble;
struct OnlineHallOfFameInfo;
struct RankingPlayerInfo;

// A tap opens a bubble that leads to the team. Private teams can't be looked at, so their rows have no `teamId`, and no
// bubble.
class RankTeamView : public RankRow {
  FIELDS(RankTeamView)
  Ref<RowBubble> ObjBubble;

  void ShowBubble();
  void ViewTeam();
  void OnRecycled() override;
  void OnDisable() override { OnRecycled(); }
};

class RankPlayerView : public RankTeamView {
  FIELDS(RankPlayerView)
  Ref<Label> textLevel;
  void Show(const RankPlace& to) override;
};

class HallOfFameItem : public BaseUIComp {
  FIELDS(HallOfFameItem)
  Ref<AvatarItem> avatar;
  Ref<FlagTeamItem> flag;
  Ref<Label> textUserName, textTeamName, textTotalStar;
  void UpdateUI(const RankingPlayerInfo& info);
};

class HallOfFameView : public ListRow {
  FIELDS(HallOfFameView)
  Ref<Label> TextTitle;
  std::vector<Ref<HallOfFameItem>> Items;
  void UpdateUI(const OnlineHallOfFameInfo& info);
};

// "November 2026", in the player's language.
std::string MonthAndYear(DateTime time);
