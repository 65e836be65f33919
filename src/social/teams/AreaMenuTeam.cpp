// AreaMenuTeam.cpp: decides which page of the team area is shown, and opens it.
#include "social/teams/AreaMenuTeam.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Log.h"
#include "engine/layouts/Layouts.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/chat/AskButton.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/mail/TeamMenu_MailUI.h"
#include "social/teams/ScrollTeamController.h"
#include "social/teams/TeamForms.h"
#include "social/teams/TeamPages.h"

ENUM_NAMES(AreaMenuTeam::eTabTeamMenu)
FIELDS_OF(AreaMenuTeam, ButtonTabTeamOrChat, ButtonTabCreateOrMyTeam, ButtonTabSearch, ButtonTabMail, LoadingIcon, pages, camp,
          ContentUnlockTeam, UnlockTittleLPM, ContentLockHideList)
METHODS_OF(AreaMenuTeam, TeamOrChat, CreateOrMyTeam, Search, Mail, Tab)

using eTab = AreaMenuTeam::eTabTeamMenu;

namespace {
// How a page is made, and what it shows when the player opens it.
struct PageKind {
  eTab tab;
  const char* layout;
  void (*show)(const Object* page);
  // A form keeps what the player has typed if the open page is refreshed, as after a gap in the network.
  bool isForm = false;
  bool hasScene = false;  // It has a picture of its own.
};
}  // namespace

// The team of now. The pages that need it open only for members.
static const TeamFullInfo& OwnTeam() { return TeamManager::MyTeamFullInfo().value(); }

static const PageKind PAGES[] = {
    {.tab = eTab::Team,
     .layout = "UI/Team/Teams",
     .show = [](const Object* page) { page->Get<ScrollTeamController>()->ShowAvailable(); }},
    {.tab = eTab::Chat, .layout = "UI/Team/Chat", .show = [](const Object*) {}},  // UpdateMiddleGroup shows it.
    {.tab = eTab::Create,
     .layout = "UI/Team/CreateTeam",
     .show = [](const Object* page) { page->Get<TeamMenu_CreateTeam>()->UpdateUI(); },
     .isForm = true},
    {.tab = eTab::MyTeam,
     .layout = "UI/Team/MyTeam",
     .show = [](const Object* page) { page->Get<TeamMenu_MyTeam>()->UpdateUI(OwnTeam()); },
     .hasScene = true},
    {.tab = eTab::EditTeam,
     .layout = "UI/Team/EditTeam",
     .show = [](const Object* page) { page->Get<TeamMenu_EditTeam>()->UpdateUI(OwnTeam()); },
     .isForm = true},
    {.tab = eTab::Search,
     .layout = "UI/Team/SearchTeam",
     .show = [](const Object* page) { page->Get<TeamMenu_SearchTeam>()->UpdateUI(); },
     .isForm = true,
     .hasScene = true},
    {.tab = eTab::Mail,
     .layout = "UI/Team/Mail",
     .show = [](const Object* page) { page->Get<TeamMenu_MailUI>()->Show(); },
     .hasScene = true},
};
static const PageKind& KindOf(eTab tab) { return *std::ranges::find(PAGES, tab, &PageKind::tab); }

// ---- Coming and going

void AreaMenuTeam::Awake() {
  I = this;
  MainMenu::OnChangeAreaMenu.Add(this, &AreaMenuTeam::OnChangeAreaMenu);
}
void AreaMenuTeam::OnEnable() {
  AreaMenuOnlineBase::OnEnable();
  Listen(EventOnRefreshUI, &AreaMenuTeam::RefreshUI);
  Listen(TeamManager::OnTeamForgotten, &AreaMenuTeam::BeginAnew);
  Listen(TeamManager::OnStartUpdateMyTeamInfo, &AreaMenuTeam::OnStartUpdateMyTeamInfo);
  Listen(TeamManager::OnUpdateMyTeamInfoFailed, &AreaMenuTeam::OnUpdateMyTeamInfoFailed);
}
void AreaMenuTeam::OnDisable() { Leave(); }

void AreaMenuTeam::OnChangeAreaMenu(eAreaMenu before, eAreaMenu now) {
  if (before == eAreaMenu::Team) Leave();
  if (now == eAreaMenu::Team) BeginAnew();
}

// Each visit begins with the first tab.
void AreaMenuTeam::BeginAnew() {
  currentTabId = eTab::Team;
  UpdateUI(false);
}

void AreaMenuTeam::Leave() {
  openTabId.reset();
  AskPackButton::DontOpen();
  crRefresUI.Stop();
  crTryAgain.Stop();
  if (TeamMenu_ChatUI::I) TeamMenu_ChatUI::I->SetActive(false);
}

// Shows the picture of the camp where a page leaves room for it.
void AreaMenuTeam::LateUpdate() {
  constexpr float HEIGHT_OF_CAMP = 200;
  constexpr float HEIGHT_WITH_SCENE = 1600;  // Only on phones this long there is room for a page's own picture and the camp.
  if (!IsInFront()) return;
  const auto* list = pages->GetInChildren<ScrollView>();
  const bool hasRoomBelowList = !list || list->content->Size().y + HEIGHT_OF_CAMP < list->Viewport()->Size().y;
  const bool hasRoomBesideScene = !KindOf(currentTabId).hasScene || pages->Size().y > HEIGHT_WITH_SCENE;
  camp->SetActive(hasRoomBelowList && hasRoomBesideScene && currentTabId != eTab::Chat);
  if (TeamMenu_ChatUI::I) TeamMenu_ChatUI::I->camp->SetActive(hasRoomBelowList);
}

// ---- Tabs

void AreaMenuTeam::TeamOrChat() {
  currentTabId = IsInTeam ? eTab::Chat : eTab::Team;
  UpdateUI(false);
}
void AreaMenuTeam::CreateOrMyTeam() {
  currentTabId = IsInTeam ? eTab::MyTeam : eTab::Create;
  UpdateUI(false);
}
void AreaMenuTeam::Search() {
  currentTabId = eTab::Search;
  UpdateUI(false);
}
void AreaMenuTeam::Mail() {
  currentTabId = eTab::Mail;
  UpdateUI(false);
}

// ---- Refreshing

void AreaMenuTeam::UpdateUI(bool isUpdateAll) {
  AreaMenuOnlineBase::UpdateUI(isUpdateAll);
  ContentUnlockTeam->SetActive(!TeamManager::IsUnlockTeam());
  UnlockTittleLPM->SetValue("UnlockLevel", std::to_string(RemoteGates::Now().Unlock_Level_Teams - 1));
  if (!IsInFront() || !IsNetworkAvailable()) return;
  if (currentTabId == eTab::Search || currentTabId == eTab::Mail) RefreshUI(currentTabId);
  else TeamManager::UpdateMyTeamInfo();
}

void AreaMenuTeam::OnMembersChanged() {
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});
  if (currentTabId == eTab::MyTeam) UpdateUI(false);
}

// UpdateUI has asked for the team. The page waits for the answer.
void AreaMenuTeam::OnStartUpdateMyTeamInfo() { RefreshUI(currentTabId); }

void AreaMenuTeam::RefreshUI(eTabTeamMenu newTab) {
  currentTabId = newTab;
  if (!IsInFront()) return;
  Log::Info("TeamMenu.RefreshUI[" + NameOf(newTab) + "]");
  crRefresUI.Stop();
  hasFailed = false;
  crRefresUI = StartRoutine(CRRefreshUI());
}

Routine AreaMenuTeam::CRRefreshUI() {
  UpdateTopPanelGroup();
  co_await NextFrame();  // Several events may ask for the same page in one frame.

  // Without an answer, the page shows the team as it was known. The chat waits for the team only the first time.
  const bool mustKnowTeam = currentTabId != eTab::Chat || isUpdateChat;
  if (mustKnowTeam) {
    if (currentTabId == eTab::Chat) isUpdateChat = false;
    LoadingIcon->SetActive(true);
    co_await Until([this] { return TeamManager::IsMyTeamInfoUpdated() || hasFailed; });
    // Right after the start the player isn't logged in yet. The answer then comes with the login.
    if (IsTeamUnknown()) co_await Until([] { return AuthenManager::IsAuthenedGuest() || !IsNetworkAvailable(); });
  }
  LoadingIcon->SetActive(false);
  if (!IsNetworkAvailable()) co_return;  // The area is covered until there is a network, and then begins anew.
  ShowNotice(IsTeamUnknown());
  if (IsTeamUnknown()) {
    if (!crTryAgain.Running()) crTryAgain = StartRoutine(CRTryAgain());
    co_return;
  }
  IsInTeam = TeamManager::IsInTeam();
  UpdateTabId();
  UpdateTopPanelGroup();
  UpdateMiddleGroup();
  if (TeamManager::TakeRemoved()) MessageMenu::Show(eMessageText::TeamKick);
}

// The player was in a team when the server was last heard. So the pages for players without a team would be wrong.
bool AreaMenuTeam::IsTeamUnknown() const {
  return hasFailed && !TeamManager::IsInTeam() && !OnlineManager::I->CacheTeamid().empty();
}

Routine AreaMenuTeam::CRTryAgain() {
  constexpr double PAUSE = 10;  // seconds
  while (IsInFront() && IsTeamUnknown()) {
    co_await RealSeconds(PAUSE);
    if (IsInFront()) co_await TeamManager::UpdateMyTeamInfo();
  }
}

// Changes the tab to one that fits: new mail comes first, and members have other pages than players without a team.
void AreaMenuTeam::UpdateTabId() {
  // Only when the player opens a page. A player who reads or writes on one stays there, and so does one who comes to swap
  // cards.
  const bool isOpeningPage = currentTabId != openTabId && !AskPackButton::IsAboutToOpen();
  if (isOpeningPage && OnlineManager::I->HasNewGiftInbox()) currentTabId = eTab::Mail;
  else if (currentTabId == eTab::Team || currentTabId == eTab::Chat) currentTabId = IsInTeam ? eTab::Chat : eTab::Team;
  else if (currentTabId == eTab::Create || currentTabId == eTab::MyTeam || (currentTabId == eTab::EditTeam && !IsInTeam))
    currentTabId = IsInTeam ? eTab::MyTeam : eTab::Create;
}

static void SetTerm(const Ref<Toggle>& tab, const std::string& term) {
  for (Label* label : tab->object->GetAllInChildren<Label>(true)) label->SetTerm(term);
}

void AreaMenuTeam::UpdateTopPanelGroup() {
  SetTerm(ButtonTabTeamOrChat, IsInTeam ? "Chat_Name" : "Team_Name");
  SetTerm(ButtonTabCreateOrMyTeam, IsInTeam ? "MyTeam_Name" : "Create_Name");
  ButtonTabTeamOrChat->SetQuietly(currentTabId == eTab::Team || currentTabId == eTab::Chat);
  ButtonTabCreateOrMyTeam->SetQuietly(currentTabId == eTab::Create || currentTabId == eTab::MyTeam ||
                                      currentTabId == eTab::EditTeam);
  ButtonTabSearch->SetQuietly(currentTabId == eTab::Search);
  ButtonTabMail->SetQuietly(currentTabId == eTab::Mail);
}

// Shows a page, and makes it first if need be.
Object* AreaMenuTeam::Open(eTab tab) {
  Ref<Object>& page = openedPages[tab];
  if (!page) page = Instantiate(Layouts::Load(KindOf(tab).layout), pages);
  page->SetActive(true);
  return page;
}

void AreaMenuTeam::UpdateMiddleGroup() {
  const bool isUnlocked = TeamManager::IsUnlockTeam();
  for (const Ref<Object>& content : ContentLockHideList) content->SetActive(isUnlocked);
  // The chat stays active below the other pages, since it tells them when members come or go.
  const bool hasChat = isUnlocked && IsInTeam;
  for (const auto& [tab, page] : openedPages) {
    const bool staysActive = tab == eTab::Chat ? hasChat : isUnlocked && tab == currentTabId;
    if (page && !staysActive) page->SetActive(false);
  }
  if (hasChat) Open(eTab::Chat)->Get<TeamMenu_ChatUI>()->ShowOrHide(currentTabId == eTab::Chat);
  if (isUnlocked) ShowOpenPage();
}

void AreaMenuTeam::ShowOpenPage() {
  const bool isOpenAlready = openTabId == currentTabId;
  openTabId = currentTabId;
  if (currentTabId == eTab::Chat) return;
  const PageKind& kind = KindOf(currentTabId);
  const Object* page = Open(currentTabId);
  const bool keepsInput = kind.isForm && isOpenAlready;
  if (!keepsInput) kind.show(page);
}
