// AreaMenuTeam.h: the team area of the main menu. A player without a team finds or founds one there. Members chat, see each
// other, and look at other teams. All players have their mailbox there.
//
//   AreaMenuTeam::EventOnRefreshUI(AreaMenuTeam::eTabTeamMenu::Chat);   // The team has changed: opens this page anew.
//
// The area shows one page at a time. A page is made when it is first opened, from its layout in UI/Team.
#pragma once
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/main/eAreaMenu.h"

class Label;
class Toggle;

class AreaMenuTeam : public AreaMenuOnlineBase {
  FIELDS(AreaMenuTeam)
  NESTED_ENUM(eTabTeamMenu, Team, Chat, Create, MyTeam, EditTeam, Search, Mail)
  static inline Ref<AreaMenuTeam> I;
  static inline eTabTeamMenu currentTabId = eTabTeamMenu::Team;
  static inline constinit Event<eTabTeamMenu> EventOnRefreshUI;

  Ref<Toggle> ButtonTabTeamOrChat, ButtonTabCreateOrMyTeam, ButtonTabSearch, ButtonTabMail;
  Ref<Object> LoadingIcon, pages;
  Ref<Object> camp;               // a picture that fills the room below short pages
  Ref<Object> ContentUnlockTeam;  // tells a player without teams yet at which level they begin
  Ref<Label> UnlockTittleLPM;
  std::vector<Ref<Object>> ContentLockHideList;  // hidden until then

  void TeamOrChat();
  void CreateOrMyTeam();
  void Search();
  void Mail();
  eTabTeamMenu Tab() const { return currentTabId; }
  // Members of the player's team have come or gone. Its captain may be another one, too.
  void OnMembersChanged();

  void UpdateUI(bool isUpdateAll) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void LateUpdate() override;

 private:
  void RefreshUI(eTabTeamMenu newTab);
  Routine CRRefreshUI();
  bool IsTeamUnknown() const;
  Routine CRTryAgain();
  void UpdateTabId();
  void UpdateTopPanelGroup();
  void UpdateMiddleGroup();
  void Leave();
  void OnChangeAreaMenu(eAreaMenu before, eAreaMenu now);
  void BeginAnew();
  void OnStartUpdateMyTeamInfo();
  void OnUpdateMyTeamInfoFailed() { hasFailed = true; }
  void ShowOpenPage();
  Object* Open(eTabTeamMenu tab);

  Map<eTabTeamMenu, Ref<Object>> openedPages;  // those that the player has opened before
  RoutineHandle crRefresUI;
  RoutineHandle crTryAgain;               // runs while the team is unknown
  std::optional<eTabTeamMenu> openTabId;  // the page that is shown; none at the beginning of a visit
  bool IsInTeam = false;                  // The pages are those of a member.
  bool isUpdateChat = true;               // The chat hasn't waited for the team yet.
  bool hasFailed = false;                 // The server was asked for the team, and hasn't answered.
};
