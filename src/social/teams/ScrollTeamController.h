// ScrollTeamController.h: a list of teams to join, of teams that were found, or of a team's members.
//
//   teams->ShowAvailable();                      // further ones come as the player scrolls down
//   teams->UpdateTeamInfo(found);                // search results
//   members->UpdateTeamMember(team);
#pragma once
#include "engine/ui/ListView.h"
#include "menus/main/eAreaMenu.h"
#include "online/records/TeamRecords.h"

class InfoTeamView;
class MemberTeamView;

class ScrollTeamController : public Component, public IListSource {
  FIELDS(ScrollTeamController)
  enum class eScrollType : int { AvailableTeam, TeamMember, SearchTeam };
  Ref<ListView> Scroller;
  Ref<InfoTeamView> TemplateInfoTeam;
  Ref<MemberTeamView> TemplateMemberTeam;
  Ref<Object> textFailed;
  bool isInPopup = false;  // of the team's details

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
  Task<> Load(bool isNextPage, int question);
  Routine CRTryAgain(int question);

  eScrollType type = eScrollType::AvailableTeam;
  std::vector<TeamFindInfo> dataInfoTeam;
  std::vector<TeamMemberInfo> dataMemberTeam;
  std::string teamId;
  bool waitLoadInfoTeam = false;
  Action<> waiting;  // newer members, until the player has chosen from a bubble
  int questions = 0;  // an answer to an older one than the last is dropped
};
