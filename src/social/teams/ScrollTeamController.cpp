#include "social/teams/ScrollTeamController.h"

#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/RowBubble.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/teams/TeamRows.h"

FIELDS_OF(ScrollTeamController, Scroller, TemplateInfoTeam, TemplateMemberTeam, Optional(textFailed), isInPopup)

void ScrollTeamController::Awake() {
  Scroller->SetSource(this);
  Scroller->onScrolled.Add(this, &ScrollTeamController::ScrollerScrolled);
}
void ScrollTeamController::OnEnable() {
  Listen(MainMenu::OnChangeAreaMenu, &ScrollTeamController::OnChangeAreaMenu);
  Listen(OnlineManager::EventOnChangePlayerInfo, &ScrollTeamController::RefreshScroller);
  Listen(OnlineManager::EventOnBlockUser, &ScrollTeamController::RefreshScroller);
  Listen(TeamManager::OnMyTeamInfoChanged, &ScrollTeamController::RefreshScroller);
}
void ScrollTeamController::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Team) Scroller->Scroll()->StopMovement();
}

// ---- What it shows

void ScrollTeamController::ClearData() {
  questions++;
  waiting = {};
  waitLoadInfoTeam = false;
  if (textFailed) textFailed->SetActive(false);
  dataInfoTeam.clear();
  dataMemberTeam.clear();
  teamId.clear();
  Scroller->Reload();
}

void ScrollTeamController::ShowAvailable() {
  ClearData();
  type = eScrollType::AvailableTeam;
  Load(false, questions);
}

void ScrollTeamController::UpdateTeamInfo(const std::vector<TeamFindInfo>& teams) {
  ClearData();
  type = eScrollType::SearchTeam;
  dataInfoTeam = teams;
  Scroller->Reload();
}

void ScrollTeamController::UpdateTeamMember(const TeamFullInfo& team) {
  bool isSame = type == eScrollType::TeamMember && teamId == team.teamid;
  waiting = {};
  if (isSame && RowBubble::IsOpenIn(object)) {
    waiting = Do(this, [this, team] { UpdateTeamMember(team); });
    return;
  }
  type = eScrollType::TeamMember;
  dataMemberTeam = team.members;
  std::ranges::stable_sort(dataMemberTeam, std::greater(), &TeamMemberInfo::helpScore);  // medals are for who helps most
  auto plays = [](const TeamMemberInfo& each) { return !each.computed; };
  if (std::ranges::count_if(dataMemberTeam, plays) > 1) std::ranges::stable_partition(dataMemberTeam, plays);  // of the friends
  teamId = team.teamid;
  if (isSame) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

void ScrollTeamController::Update() {
  if (waiting && !RowBubble::IsOpenIn(object)) std::exchange(waiting, {})();
}

Task<> ScrollTeamController::Load(bool isNextPage, int question) {
  waitLoadInfoTeam = true;
  std::optional<std::vector<TeamFindInfo>> teams = co_await OnlineManager::I->GetFindTeamAll(isNextPage ? ePage::Next
                                                                                                        : ePage::First);
  if (question != questions) co_return;
  waitLoadInfoTeam = false;
  if (textFailed) textFailed->SetActive(!teams && dataInfoTeam.empty());
  if (!teams) {
    if (ActiveInTree()) StartRoutine(CRTryAgain(question));
    co_return;
  }
  dataInfoTeam = *teams;
  if (isNextPage) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

Routine ScrollTeamController::CRTryAgain(int question) {
  co_await RealSeconds(5);
  if (question == questions && dataInfoTeam.empty()) Load(false, question);
}

// A page that was not full was the last one.
void ScrollTeamController::ScrollerScrolled() {
  bool isAtBottom = Scroller->ScrollPosition() >= Scroller->ScrollSize() - 1;
  if (type != eScrollType::AvailableTeam || !isAtBottom || waitLoadInfoTeam || dataInfoTeam.empty()) return;
  if (int(dataInfoTeam.size()) < OnlineManager::I->TotalAvailableTeam()) return;
  Log::Info("Load more available team!");
  Load(true, questions);
}

// ---- Rows

int ScrollTeamController::RowCount(ListView*) {
  return int(type == eScrollType::TeamMember ? dataMemberTeam.size() : dataInfoTeam.size());
}

float ScrollTeamController::RowSize(ListView*, int) {
  return (type == eScrollType::TeamMember ? TemplateMemberTeam->object : TemplateInfoTeam->object)->Size().y;
}

ListRow* ScrollTeamController::MakeRow(ListView* list, int index) {
  if (type == eScrollType::TeamMember) {
    auto* row = list->Take<MemberTeamView>(TemplateMemberTeam);
    row->UpdateUI(teamId, dataMemberTeam[size_t(index)], index, isInPopup);
    return row;
  }
  auto* row = list->Take<InfoTeamView>(TemplateInfoTeam);
  row->UpdateUI(dataInfoTeam[size_t(index)]);
  return row;
}
