// ScrollTeamController.h: a list of teams, or of a team's members.
//
//   teams->ShowAvailable();                      // teams that the player may join; the next ones come as the player scrolls down
//   teams->UpdateTeamInfo(found);                // teams that a search has found
//   members->UpdateTeamMember(team);
#pragma once
#include "engine/ui/ListView.h"
#include "menus/main/eAreaMenu.h"
#include "online/records/TeamRecords.h"

class InfoTeamView;
class MemberTeamView;
enum class ePage;

class ScrollTeamController : public Component, public IListSource {
  FIELDS(ScrollTeamController)
  enum class eScrollType : int { AvailableTeam, TeamMember, SearchTeam };
  Ref<ListView> Scroller;
  Ref<InfoTeamView> TemplateInfoTeam;
  Ref<MemberTeamView> TemplateMemberTeam;
  Ref<Object> textFailed;
  bool isInPopup = false;  // The list belongs to TeamInfoPopup.

  void ClearData();
  void ShowAvailable();
  void UpdateTeamInfo(const std::vector<TeamFindInfo>& teams);
  void UpdateTeamMember(const TeamFullInfo& team);
  void RefreshScroller() { Scroller->RefreshVisible(); }

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void ScrollerScrolled();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  Task<> Load(ePage page, int question);
  Routine CRTryAgain(int question);

  eScrollType type = eScrollType::AvailableTeam;
  std::vector<TeamFindInfo> dataInfoTeam;
  std::vector<TeamMemberInfo> dataMemberTeam;
  std::string teamId;
  bool waitLoadInfoTeam = false;             // The server was asked for teams, and hasn't answered yet.
  std::optional<TeamFullInfo> newerMembers;  // shown when the player has closed the bubble that is open on a row
  int questions = 0;                         // Only the answer to the newest question is shown.
};
