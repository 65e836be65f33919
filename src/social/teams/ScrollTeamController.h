// ScrollTeamController.h: a list of teams.
//
//   teams->ShowAvailable();                      // teams that the player may join; the next ones come as the player scrolls down
//   teams->UpdateTeamInfo(found);                // teams that a search has found
#pragma once
#include "engine/lists/ListView.h"
#include "menus/main/eAreaMenu.h"
#include "services/messages/TeamRecords.h"

class InfoTeamView;
enum class ePage;

class ScrollTeamController : public Component, public IListSource {
  FIELDS(ScrollTeamController)
  enum class eScrollType : int { AvailableTeam, SearchTeam };
  Ref<ListView> Scroller;
  Ref<InfoTeamView> TemplateInfoTeam;
  Ref<Object> textFailed;

  void ClearData();
  void ShowAvailable();
  void UpdateTeamInfo(const std::vector<TeamFindInfo>& teams);

  int RowCount(ListView*) override { return int(dataInfoTeam.size()); }
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void OnEnable() override;

 private:
  void ScrollerScrolled();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  Task<> Load(ePage page, int question);
  Routine CRTryAgain(int question);

  eScrollType type = eScrollType::AvailableTeam;
  std::vector<TeamFindInfo> dataInfoTeam;
  bool waitLoadInfoTeam = false;  // The server was asked for teams, and hasn't answered yet.
  int newestQuestion = 0;              // Only the answer to the newest question is shown.
};
