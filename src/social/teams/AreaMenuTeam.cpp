// AreaMenuTeam.cpp: decides which page of the team area is shown, and opens it.
#include "social/teams/AreaMenuTeam.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Log.h"
#include "engine/data/Layouts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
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

using enum AreaMenuTeam::eTabTeamMenu;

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
  currentTabId = Team;
  UpdateUI(false);
}

void AreaMenuTeam::Leave() {
  openTabId.reset();
  AskPackButton::DontOpen();
  crRefresUI.Stop();
  if (ChatUI) ChatUI->SetActive(false);
}

// Three pages have a picture of their own.
bool AreaMenuTeam::HasScene() const {
  return currentTabId == MyTeam || currentTabId == eTabTeamMenu::Search || currentTabId == eTabTeamMenu::Mail;
}

// Shows the picture of the camp where a page leaves room for it.
void AreaMenuTeam::LateUpdate() {
  constexpr float HEIGHT_OF_CAMP = 200;
  constexpr float HEIGHT_WITH_SCENE = 1600;  // Only on phones this long there is room for a page's own picture and the camp.
  if (!IsInFront()) return;
  const auto* list = pages->GetInChildren<ScrollView>();
  const bool hasRoomBelowList = !list || list->content->Size().y + HEIGHT_OF_CAMP < list->Viewport()->Size().y;
  const bool hasRoomBesideScene = !HasScene() || pages->Size().y > HEIGHT_WITH_SCENE;
  camp->SetActive(hasRoomBelowList && hasRoomBesideScene && currentTabId != Chat);
  if (ChatUI) ChatUI->camp->SetActive(hasRoomBelowList);
}

// ---- Tabs

void AreaMenuTeam::TeamOrChat() {
  currentTabId = IsInTeam ? Chat : Team;
  UpdateUI(false);
}
void AreaMenuTeam::CreateOrMyTeam() {
  currentTabId = IsInTeam ? MyTeam : Create;
  UpdateUI(false);
}
void AreaMenuTeam::Search() {
  currentTabId = eTabTeamMenu::Search;
  UpdateUI(false);
}
void AreaMenuTeam::Mail() {
  currentTabId = eTabTeamMenu::Mail;
  UpdateUI(false);
}

// ---- Refreshing

void AreaMenuTeam::UpdateUI(bool isUpdateAll) {
  AreaMenuOnlineBase::UpdateUI(isUpdateAll);
  ContentUnlockTeam->SetActive(!TeamManager::IsUnlockTeam());
  UnlockTittleLPM->SetValue("UnlockLevel", std::to_string(RemoteGates::Now().Unlock_Level_Teams - 1));
  if (!IsInFront() || !IsNetworkAvailable()) return;
  if (currentTabId == eTabTeamMenu::Search || currentTabId == eTabTeamMenu::Mail) RefreshUI(currentTabId);
  else TeamManager::UpdateMyTeamInfo();
}

void AreaMenuTeam::OnMembersChanged() {
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});
  if (currentTabId == MyTeam) UpdateUI(false);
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
  const bool mustKnowTeam = currentTabId != Chat || isUpdateChat;
  if (mustKnowTeam) {
    if (currentTabId == Chat) isUpdateChat = false;
    LoadingIcon->SetActive(true);
    co_await Until([this] { return TeamManager::IsMyTeamInfoUpdated() || hasFailed; });
  }
  LoadingIcon->SetActive(false);
  if (!IsNetworkAvailable()) co_return;  // The area is covered until there is a network, and then begins anew.
  IsInTeam = TeamManager::IsInTeam();
  UpdateTabId();
  UpdateTopPanelGroup();
  UpdateMiddleGroup();
  if (TeamManager::TakeRemoved()) MessageMenu::Show(eMessageText::TeamKick);
}

// Changes the tab to one that fits: new mail comes first, and members have other pages than players without a team.
void AreaMenuTeam::UpdateTabId() {
  // Only when the player opens a page. A player who reads or writes on one stays there, and so does one who comes to swap
  // cards.
  const bool isOpeningPage = currentTabId != openTabId && !AskPackButton::IsAboutToOpen();
  if (isOpeningPage && OnlineManager::I->HasNewGiftInbox()) currentTabId = eTabTeamMenu::Mail;
  else if (currentTabId == Team || currentTabId == Chat) currentTabId = IsInTeam ? Chat : Team;
  else if (currentTabId == Create || currentTabId == MyTeam || (currentTabId == EditTeam && !IsInTeam))
    currentTabId = IsInTeam ? MyTeam : Create;
}

static void SetTerm(const Ref<Toggle>& tab, const std::string& term) {
  for (Label* label : tab->object->GetAllInChildren<Label>(true)) label->SetTerm(term);
}

void AreaMenuTeam::UpdateTopPanelGroup() {
  SetTerm(ButtonTabTeamOrChat, IsInTeam ? "Chat_Name" : "Team_Name");
  SetTerm(ButtonTabCreateOrMyTeam, IsInTeam ? "MyTeam_Name" : "Create_Name");
  ButtonTabTeamOrChat->Set(currentTabId == Team || currentTabId == Chat, false);
  ButtonTabCreateOrMyTeam->Set(currentTabId == Create || currentTabId == MyTeam || currentTabId == EditTeam, false);
  ButtonTabSearch->Set(currentTabId == eTabTeamMenu::Search, false);
  ButtonTabMail->Set(currentTabId == eTabTeamMenu::Mail, false);
}

template <class T>
T* AreaMenuTeam::Open(Ref<T>& page, const char* layout) {
  if (!page) page = Instantiate(Layouts::Load(layout), pages)->template Get<T>();
  page->SetActive(true);
  return page;
}

// None if the page was never opened.
Object* AreaMenuTeam::PageOf(eTabTeamMenu tab) const {
  auto objectOf = [](const auto& page) { return page ? page->object : nullptr; };
  switch (tab) {
    case Team: return objectOf(ScrollTeam);
    case Chat: return objectOf(ChatUI);
    case Create: return objectOf(ContentCreateTeam);
    case MyTeam: return objectOf(ContentMyTeam);
    case EditTeam: return objectOf(ContentEditTeam);
    case eTabTeamMenu::Search: return objectOf(ContentSearchTeam);
    case eTabTeamMenu::Mail: return objectOf(MailUI);
  }
  return nullptr;
}

void AreaMenuTeam::UpdateMiddleGroup() {
  const bool isUnlocked = TeamManager::IsUnlockTeam();
  for (const Ref<Object>& content : ContentLockHideList) content->SetActive(isUnlocked);
  // The chat stays active below the other pages, since it tells them when members come or go.
  const bool hasChat = isUnlocked && IsInTeam;
  const Object* openPage = isUnlocked ? PageOf(currentTabId) : nullptr;
  const Object* chatPage = hasChat ? PageOf(Chat) : nullptr;
  for (Object* page : pages->Children())
    if (page != openPage && page != chatPage) page->SetActive(false);
  if (hasChat) Open(ChatUI, "UI/Team/Chat")->ShowOrHide(currentTabId == Chat);
  if (isUnlocked) ShowOpenPage();
}

void AreaMenuTeam::ShowOpenPage() {
  const bool isOpenAlready = openTabId == currentTabId;
  openTabId = currentTabId;
  // If a form is refreshed, as after a gap in the network, it keeps what the player has typed.
  if (isOpenAlready && currentTabId == Create) return ContentCreateTeam->SetActive(true);
  if (isOpenAlready && currentTabId == EditTeam) return ContentEditTeam->SetActive(true);
  if (isOpenAlready && currentTabId == eTabTeamMenu::Search) return ContentSearchTeam->SetActive(true);
  switch (currentTabId) {
    case Team: return Open(ScrollTeam, "UI/Team/Teams")->ShowAvailable();
    case Chat: return;
    case Create: return Open(ContentCreateTeam, "UI/Team/CreateTeam")->UpdateUI();
    case MyTeam: return Open(ContentMyTeam, "UI/Team/MyTeam")->UpdateUI(*TeamManager::MyTeamFullInfo());
    case EditTeam: return Open(ContentEditTeam, "UI/Team/EditTeam")->UpdateUI(*TeamManager::MyTeamFullInfo());
    case eTabTeamMenu::Search: return Open(ContentSearchTeam, "UI/Team/SearchTeam")->UpdateUI();
    case eTabTeamMenu::Mail: return Open(MailUI, "UI/Team/Mail")->Show();
  }
}
