// ScrollTeamController.cpp: asks for teams page by page, and fills the rows.
#include "social/teams/ScrollTeamController.h"

#include "engine/core/Log.h"
#include "engine/lists/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "online/api/OnlineManager.h"
#include "social/teams/TeamRows.h"

FIELDS_OF(ScrollTeamController, Scroller, TemplateInfoTeam, Optional(textFailed))

void ScrollTeamController::Awake() {
  Scroller->SetSource(this);
  Scroller->onScrolled.Add(this, &ScrollTeamController::ScrollerScrolled);
}
void ScrollTeamController::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &ScrollTeamController::OnChangeAreaMenu); }
void ScrollTeamController::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Team) Scroller->Scroll()->StopMovement();
}

// ---- What it shows

void ScrollTeamController::ClearData() {
  // Raising the number makes any answer still on its way outdated: Load compares its own question
  // with it after waiting, and drops the answer. Without this, a late page of available teams
  // could overwrite the results of a search.
  newestQuestion++;
  // An outdated Load returns without touching this flag, so it is released here. If it stayed set,
  // ScrollerScrolled would never ask for a next page.
  waitLoadInfoTeam = false;
  if (textFailed) textFailed->SetActive(false);
  dataInfoTeam.clear();
  Scroller->Reload();
}

void ScrollTeamController::ShowAvailable() {
  ClearData();
  type = eScrollType::AvailableTeam;
  Load(ePage::First, newestQuestion);
}

void ScrollTeamController::UpdateTeamInfo(const std::vector<TeamFindInfo>& teams) {
  ClearData();
  type = eScrollType::SearchTeam;
  dataInfoTeam = teams;
  Scroller->Reload();
}

// ---- Teams that the player may join

Task<> ScrollTeamController::Load(ePage page, int question) {
  waitLoadInfoTeam = true;
  std::optional<std::vector<TeamFindInfo>> teams = co_await OnlineManager::I->GetFindTeamAll(page);
  const bool isOutdated = question != newestQuestion;
  if (isOutdated) co_return;
  waitLoadInfoTeam = false;
  // The failure text appears only while no teams are listed. If a next page fails, the rows
  // already shown stay, and CRTryAgain does nothing after its pause, as the list isn't empty.
  if (textFailed) textFailed->SetActive(!teams && dataInfoTeam.empty());
  if (!teams) {
    if (ActiveInTree()) StartRoutine(CRTryAgain(question));
    co_return;
  }
  // The answer replaces the whole list, also for a next page, so it has to contain the earlier
  // teams too. ReloadInPlace suits that case, since the player is in the middle of scrolling.
  dataInfoTeam = *teams;
  if (page == ePage::Next) Scroller->ReloadInPlace();
  else Scroller->Reload();
}

Routine ScrollTeamController::CRTryAgain(int question) {
  constexpr double PAUSE = 5;  // seconds
  co_await RealSeconds(PAUSE);
  if (question == newestQuestion && dataInfoTeam.empty()) Load(ePage::First, question);
}

// Asks for the next page when the player has come to the end of the list.
void ScrollTeamController::ScrollerScrolled() {
  // The last unit counts as the end already: with a scroll size of 1000, a position of 999 is
  // enough.
  const bool isAtBottom = Scroller->ScrollPosition() >= Scroller->ScrollSize() - 1;
  if (type != eScrollType::AvailableTeam || !isAtBottom || waitLoadInfoTeam || dataInfoTeam.empty()) return;
  if (!OnlineManager::I->CanLoadMoreTeams(int(dataInfoTeam.size()))) return;
  Log::Info("Load more available team!");
  Load(ePage::Next, newestQuestion);
}

// ---- Rows

float ScrollTeamController::RowSize(ListView*, int) { return TemplateInfoTeam->object->Size().y; }

ListRow* ScrollTeamController::MakeRow(ListView* list, int index) {
  auto* row = list->Take<InfoTeamView>(TemplateInfoTeam);
  row->UpdateUI(dataInfoTeam[size_t(index)]);
  return row;
}
