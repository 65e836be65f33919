// AreaMenuTeam.h: the team area: find a team or found one; chat with it, see its members, look for others, and the mailbox.
//
//   AreaMenuTeam::EventOnRefreshUI(AreaMenuTeam::eTabTeamMenu::Chat);   // the team has changed: show this page anew
//
// Pages are made when they are first opened; their layouts stand in UI/Team.
#pragma once
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/main/eAreaMenu.h"

class Label;
class ScrollTeamController;
class TeamMenu_ChatUI;
class TeamMenu_CreateTeam;
class TeamMenu_EditTeam;
class TeamMenu_MailUI;
class TeamMenu_MyTeam;
class TeamMenu_SearchTeam;
class Toggle;

class AreaMenuTeam : public AreaMenuOnlineBase {
  FIELDS(AreaMenuTeam)
  NESTED_ENUM(eTabTeamMenu, Team, Chat, Create, MyTeam, EditTeam, Search, Mail)
  static inline Ref<AreaMenuTeam> I;
  static inline eTabTeamMenu currentTabId = eTabTeamMenu::Team;
  static inline constinit Event<eTabTeamMenu> EventOnRefreshUI;

  Ref<Toggle> ButtonTabTeamOrChat, ButtonTabCreateOrMyTeam, ButtonTabSearch, ButtonTabMail;
  Ref<Object> LoadingIcon, pages;
  Ref<Object> camp;               // fills the paper below short pages
  Ref<Object> ContentUnlockTeam;  // until teams open
  Ref<Label> UnlockTittleLPM;
  std::vector<Ref<Object>> ContentLockHideList;

  void TeamOrChat();
  void CreateOrMyTeam();
  void Search();
  void Mail();
  eTabTeamMenu Tab() const { return currentTabId; }
  // Of the player's own team; perhaps it has another captain, too.
  void OnMembersChanged();

  void UpdateUI(bool isUpdateAll) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void LateUpdate() override;

 private:
  void RefreshUI(eTabTeamMenu newTab);
  Routine CRRefreshUI();
  void UpdateTabId();
  void UpdateTopPanelGroup();
  void UpdateMiddleGroup();
  void Leave();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  void BeginAnew();
  void OnStartUpdateMyTeamInfo();
  void OnUpdateMyTeamInfoFailed() { hasFailed = true; }
  Object* PageOf(eTabTeamMenu tab) const;
  // A page, made when it is first needed; it alone is shown.
  template <class T>
  T* Open(Ref<T>& page, const char* layout);

  Ref<ScrollTeamController> ScrollTeam;
  Ref<TeamMenu_CreateTeam> ContentCreateTeam;
  Ref<TeamMenu_MyTeam> ContentMyTeam;
  Ref<TeamMenu_EditTeam> ContentEditTeam;
  Ref<TeamMenu_SearchTeam> ContentSearchTeam;
  Ref<TeamMenu_ChatUI> ChatUI;
  Ref<TeamMenu_MailUI> MailUI;
  RoutineHandle crRefresUI;
  std::optional<eTabTeamMenu> openTabId;  // whose page is shown; none before the visit's first one
  bool IsInTeam = false, isUpdateChat = true, hasFailed = false;
};
