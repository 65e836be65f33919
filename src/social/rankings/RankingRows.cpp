// RankingRows.cpp: fills the rows of the ranking area.
#include "social/rankings/RankingRows.h"

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Label.h"
#include "menus/rankings/RowBubble.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/TeamPopups.h"

FIELDS_OF(RankTeamView, ObjBubble)
METHODS_OF(RankTeamView, ShowBubble, ViewTeam)
FIELDS_OF(RankPlayerView, textLevel)
FIELDS_OF(HallOfFameItem, avatar, flag, textUserName, textTeamName, textTotalStar)
FIELDS_OF(HallOfFameView, TextTitle, Items)

// ---- Players and teams

void RankTeamView::ShowBubble() {
  // A row without a `teamId` ignores the tap, which covers private teams and players without a
  // team, and so does every row while teams are locked.
  if (TeamManager::IsUnlockTeam() && !place.teamId.empty()) ObjBubble->Lift();
}
void RankTeamView::ViewTeam() {
  ObjBubble->Return();
  // PlaceOf leaves `teamName` empty for a team, whose own name is in `name`.
  const bool isRowOfTeam = place.teamName.empty();  // else of a player, whose team it names
  const std::string& teamName = isRowOfTeam ? place.name : place.teamName;
  TeamInfoPopup::Show(TeamFindInfo{.teamid = place.teamId, .name = teamName, .type = PUBLIC_TEAM});
}
// A row can be used again for another place, and an open bubble would then point to the wrong
// team.
void RankTeamView::OnRecycled() { ObjBubble->Return(); }

void RankPlayerView::Show(const RankPlace& to) {
  RankPlace withoutLevel = to;
  withoutLevel.level = 0;  // The level stands in a column of its own.
  // The base gets a copy with level 0, while `to` keeps the real level for the column below.
  RankTeamView::Show(withoutLevel);
  textLevel->SetText(Text::Format("{0:N0}", to.level));
  // Stands after the base Show, so that the level takes the material that the score has by then.
  textLevel->material = textScore->material;
}

// ---- The hall of fame

std::string MonthAndYear(DateTime time) {
  // Month 11 is looked up as "Month11_Name"; the year is added as a plain number.
  return Terms::Get("Month" + std::to_string(time.Month()) + "_Name") + " " + std::to_string(time.Year());
}

void HallOfFameView::UpdateUI(const OnlineHallOfFameInfo& info) {
  // A start date that can't be read gives the month of a default DateTime.
  TextTitle->SetText(MonthAndYear(ReadServerDate(info.startDate).value_or(DateTime())));
  // Goes over the items of the row, not over the players: with 3 items and 2 players the third
  // item is hidden, and players beyond the last item are left out.
  for (size_t i = 0; i < Items.size(); i++) {
    const bool isTaken = i < info.tops.size();
    Items[i]->SetActive(isTaken);
    if (isTaken) Items[i]->UpdateUI(info.tops[i]);
  }
}

void HallOfFameItem::UpdateUI(const RankingPlayerInfo& info) {
  avatar->UpdateUI(ProfileConfig::I->GetAvatar(info.avatarId));
  const bool isOwn = OnlineManager::I->IsPlayer(info.userid);
  textUserName->SetText(isOwn ? Terms::Get("HallOfFameYou_Name", {{"Name", info.username}}) : info.username);
  textTotalStar->SetText(Text::Format("{0:N0}", info.totalStar));
  const bool hasTeam = !info.teamName.empty();
  // Set both ways, because an item that showed a player with a team may show one without a team
  // next.
  flag->SetActive(hasTeam);
  if (hasTeam) flag->SetData(info.teamIcon);
  textTeamName->SetText(info.teamName);
}
