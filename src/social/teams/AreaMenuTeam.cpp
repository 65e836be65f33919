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

// Each visit begins at the team.
void AreaMenuTeam::OnChangeAreaMenu(eAreaMenu before, eAreaMenu now) {
  if (before == eAreaMenu::Team) Leave();
  if (now == eAreaMenu::Team) BeginAnew();
}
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

void AreaMenuTeam::LateUpdate() {
  constexpr float ROOM = 200, BELOW_SCENE = 1600;  // the scenes of three pages leave it room on long phones alone
  if (!IsInFront()) return;
  auto* shown = pages->GetInChildren<ScrollView>();
  bool hasRoom = !shown || shown->content->Size().y + ROOM < shown->Viewport()->Size().y;
  bool hasScene = currentTabId == MyTeam || currentTabId == eTabTeamMenu::Search || currentTabId == eTabTeamMenu::Mail;
  camp->SetActive(hasRoom && currentTabId != Chat && (!hasScene || pages->Size().y > BELOW_SCENE));
  if (ChatUI) ChatUI->camp->SetActive(hasRoom);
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
  ContentUnlockTeam->SetActive(!TeamManager::IsUnlockTeam());  // also for who only passes by
  UnlockTittleLPM->SetValue("UnlockLevel", std::to_string(RemoteGates::Now().Unlock_Level_Teams - 1));
  if (!IsInFront() || !IsNetworkAvailable()) return;
  if (currentTabId == eTabTeamMenu::Search || currentTabId == eTabTeamMenu::Mail) RefreshUI(currentTabId);
  else TeamManager::UpdateMyTeamInfo();
}

void AreaMenuTeam::OnMembersChanged() {
  OnlineManager::I->ClearOnlineDataCache({eOnlineCacheType::MyTeamFullInfo});
  if (currentTabId == MyTeam) UpdateUI(false);
}

void AreaMenuTeam::OnStartUpdateMyTeamInfo() { RefreshUI(currentTabId); }

void AreaMenuTeam::RefreshUI(eTabTeamMenu newTab) {
  currentTabId = newTab;
  if (!IsInFront()) return;
  Log::Info("TeamMenu.RefreshUI[" + NameOf(newTab) + "]");
  crRefresUI.Stop();
  hasFailed = false;
  crRefresUI = StartRoutine(CRRefreshUI());
}

// The chat waits for the team only once. When the team can't be had, what is known is shown.
Routine AreaMenuTeam::CRRefreshUI() {
  UpdateTopPanelGroup();
  co_await NextFrame();  // several may ask for it at once
  if (currentTabId != Chat || std::exchange(isUpdateChat, false)) {
    LoadingIcon->SetActive(true);
    co_await Until([this] { return TeamManager::IsMyTeamInfoUpdated() || hasFailed; });
  }
  LoadingIcon->SetActive(false);
  if (!IsNetworkAvailable()) co_return;  // nothing of it is shown, and it begins anew with the network
  IsInTeam = TeamManager::IsInTeam();
  UpdateTabId();
  UpdateTopPanelGroup();
  UpdateMiddleGroup();
  if (TeamManager::TakeRemoved()) MessageMenu::Show(eMessageText::TeamKick);
}

// New mail comes first for who arrives or turns a page, unless he wants to swap cards. Whoever reads or writes on one stays
// there, and its sign waits on the tab.
void AreaMenuTeam::UpdateTabId() {
  bool isNewPage = currentTabId != openTabId && !AskPackButton::IsAboutToOpen();
  if (OnlineManager::I->HasNewGiftInbox() && isNewPage) currentTabId = eTabTeamMenu::Mail;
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

// None when it was never opened.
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
  bool isUnlocked = TeamManager::IsUnlockTeam();
  for (const Ref<Object>& content : ContentLockHideList) content->SetActive(isUnlocked);
  // The chat goes on while another page covers it, so that each one hears of who comes and goes.
  bool hasChat = isUnlocked && IsInTeam;
  Object* stays = isUnlocked ? PageOf(currentTabId) : nullptr;
  for (Object* page : pages->Children())
    if (page != stays && (!hasChat || page != PageOf(Chat))) page->SetActive(false);
  if (hasChat) Open(ChatUI, "UI/Team/Chat")->ShowOrHide(currentTabId == Chat);
  if (!isUnlocked) return;

  // A gap in the network leaves what was typed into a form.
  bool isRefresh = std::exchange(openTabId, currentTabId) == currentTabId;
  if (isRefresh && currentTabId == Create) return ContentCreateTeam->SetActive(true);
  if (isRefresh && currentTabId == EditTeam) return ContentEditTeam->SetActive(true);
  if (isRefresh && currentTabId == eTabTeamMenu::Search) return ContentSearchTeam->SetActive(true);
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
