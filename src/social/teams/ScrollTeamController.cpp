// ScrollTeamController.cpp: asks for teams page by page, and fills the rows.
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
  newerMembers.reset();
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
  Load(ePage::First, questions);
}

void ScrollTeamController::UpdateTeamInfo(const std::vector<TeamFindInfo>& teams) {
  ClearData();
  type = eScrollType::SearchTeam;
  dataInfoTeam = teams;
  Scroller->Reload();
}

// The members who have helped most come first. If there are several people in the team, they stand before the members that
// the server plays.
static std::vector<TeamMemberInfo> Sorted(std::vector<TeamMemberInfo> members) {
  std::ranges::stable_sort(members, std::greater(), &TeamMemberInfo::helpScore);
  auto isPerson = [](const TeamMemberInfo& member) { return !member.computed; };
  if (std::ranges::count_if(members, isPerson) > 1) std::ranges::stable_partition(members, isPerson);
  return members;
}

void ScrollTeamController::UpdateTeamMember(const TeamFullInfo& team) {
  const bool isSameTeam = type == eScrollType::TeamMember && teamId == team.teamid;
  newerMembers.reset();
  if (isSameTeam && RowBubble::IsOpenIn(object)) {
    newerMembers = team;
    return;
  }
  type = eScrollType::TeamMember;
  dataMemberTeam = Sorted(team.members);
  teamId = team.teamid;
  if (isSameTeam) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

void ScrollTeamController::Update() {
  if (!newerMembers || RowBubble::IsOpenIn(object)) return;
  const TeamFullInfo team = *newerMembers;
  UpdateTeamMember(team);
}

// ---- Teams that the player may join

Task<> ScrollTeamController::Load(ePage page, int question) {
  waitLoadInfoTeam = true;
  std::optional<std::vector<TeamFindInfo>> teams = co_await OnlineManager::I->GetFindTeamAll(page);
  const bool isOutdated = question != questions;
  if (isOutdated) co_return;
  waitLoadInfoTeam = false;
  if (textFailed) textFailed->SetActive(!teams && dataInfoTeam.empty());
  if (!teams) {
    if (ActiveInTree()) StartRoutine(CRTryAgain(question));
    co_return;
  }
  dataInfoTeam = *teams;
  if (page == ePage::Next) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

Routine ScrollTeamController::CRTryAgain(int question) {
  constexpr double PAUSE = 5;  // seconds
  co_await RealSeconds(PAUSE);
  if (question == questions && dataInfoTeam.empty()) Load(ePage::First, question);
}

// Asks for the next page when the player has come to the end of the list.
void ScrollTeamController::ScrollerScrolled() {
  const bool isAtBottom = Scroller->ScrollPosition() >= Scroller->ScrollSize() - 1;
  if (type != eScrollType::AvailableTeam || !isAtBottom || waitLoadInfoTeam || dataInfoTeam.empty()) return;
  if (!OnlineManager::I->CanLoadMoreTeams(int(dataInfoTeam.size()))) return;
  Log::Info("Load more available team!");
  Load(ePage::Next, questions);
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
