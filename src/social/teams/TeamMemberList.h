// TeamMemberList.h: the list of a team's members.
//
//   members->UpdateTeamMember(team);
#pragma once
#include "engine/lists/ListView.h"
#include "menus/main/eAreaMenu.h"
#include "services/messages/TeamRecords.h"

class MemberTeamView;

class TeamMemberList : public Component, public IListSource {
  FIELDS(TeamMemberList)
  Ref<ListView> Scroller;
  Ref<MemberTeamView> TemplateMemberTeam;
  bool isInPopup = false;  // The list belongs to TeamInfoPopup.

  // If the player has opened a bubble on a row, news of the same team waits until the bubble is closed.
  void UpdateTeamMember(const TeamFullInfo& team);
  void ClearData();

  int RowCount(ListView*) override { return int(dataMemberTeam.size()); }
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void RefreshScroller() { Scroller->RefreshVisible(); }
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);

  std::string teamId;
  std::vector<TeamMemberInfo> dataMemberTeam;
  std::optional<TeamFullInfo> newerMembers;  // wait for a bubble to be closed
};
