// TeamMemberList.cpp: sorts the members, and fills their rows.
#include "social/teams/TeamMemberList.h"

#include "engine/lists/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "menus/rankings/RowBubble.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/teams/TeamRows.h"

FIELDS_OF(TeamMemberList, Scroller, TemplateMemberTeam, isInPopup)

void TeamMemberList::Awake() { Scroller->SetSource(this); }
void TeamMemberList::OnEnable() {
  Listen(MainMenu::OnChangeAreaMenu, &TeamMemberList::OnChangeAreaMenu);
  Listen(OnlineManager::EventOnChangePlayerInfo, &TeamMemberList::RefreshScroller);
  Listen(OnlineManager::EventOnBlockUser, &TeamMemberList::RefreshScroller);
  Listen(TeamManager::OnMyTeamInfoChanged, &TeamMemberList::RefreshScroller);
}
void TeamMemberList::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Team) Scroller->Scroll()->StopMovement();
}

// ---- The members

void TeamMemberList::ClearData() {
  newerMembers.reset();
  dataMemberTeam.clear();
  // Without an ID, the next team counts as a different one, even if it is the same again. Its
  // members are then shown at once, with a full reload.
  teamId.clear();
  Scroller->Reload();
}

// The members who have helped most come first. If there are several people in the team, they stand before the members that
// the server plays.
static std::vector<TeamMemberInfo> Sorted(std::vector<TeamMemberInfo> members) {
  // Both steps are stable, so members with equal scores keep the order they came in, and the
  // partition keeps the order by score. With a server player at 9 and people at 7 and 3, the
  // result is 7, 3, 9. With only one person, at 3, the order stays 9, 3.
  std::ranges::stable_sort(members, std::greater(), &TeamMemberInfo::helpScore);
  auto isPerson = [](const TeamMemberInfo& member) { return !member.computed; };
  if (std::ranges::count_if(members, isPerson) > 1) std::ranges::stable_partition(members, isPerson);
  return members;
}

void TeamMemberList::UpdateTeamMember(const TeamFullInfo& team) {
  const bool isSameTeam = teamId == team.teamid;
  // Whatever was waiting is older than this team, so it is dropped, also if the new data has to
  // wait itself.
  newerMembers.reset();
  // Sorting anew could put another member into the row that the bubble belongs to. Another team is
  // shown regardless of a bubble.
  if (isSameTeam && RowBubble::IsOpenIn(object)) {
    newerMembers = team;
    return;
  }
  dataMemberTeam = Sorted(team.members);
  teamId = team.teamid;
  if (isSameTeam) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

void TeamMemberList::Update() {
  if (!newerMembers || RowBubble::IsOpenIn(object)) return;
  // The copy is needed: UpdateTeamMember empties newerMembers first, and a reference into it would
  // then point to a destroyed team.
  const TeamFullInfo team = *newerMembers;
  UpdateTeamMember(team);
}

// ---- Rows

float TeamMemberList::RowSize(ListView*, int) { return TemplateMemberTeam->object->Size().y; }

ListRow* TeamMemberList::MakeRow(ListView* list, int index) {
  auto* row = list->Take<MemberTeamView>(TemplateMemberTeam);
  row->UpdateUI(teamId, dataMemberTeam[size_t(index)], index, isInPopup);
  return row;
}
