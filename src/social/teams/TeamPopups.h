// TeamPopups.h: three windows about teams:
//
//   TeamInfoPopup     a team with all its members
//   ChangeTeamPopup   asks whether the player leaves the own team for another one
//   KickMemberPopup   asks the captain whether a member has to leave
#pragma once
#include "framework/menus/BaseMenu.h"
#include "services/messages/TeamRecords.h"

class ChestItem;
class FlagTeamItem;
class Image;
class Label;
class TeamMemberList;

class TeamInfoPopup : public BaseUIMenu {
  FIELDS(TeamInfoPopup)
  static constexpr const char* identifier = "Popup/TeamInfoPopup";
  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextDescription, TextMember, TextScore, TextWeeklyHelps, TextRequiredLevel, TextRequiredLeague, TextTeamType, title;
  Ref<::ChestItem> ChestItem;
  Ref<Image> ImgLeague;
  Ref<Object> ButtonJoinOn, ButtonJoinOff, ButtonEdit, ButtonLeave, ButtonHello;
  Ref<TeamMemberList> members;

  static void Show(const TeamFullInfo& team) { BaseMenu::Show(identifier, {team}); }
  static void Show(const TeamFindInfo& row);               // What the row lacks comes from the server.
  // The player has just joined this team, and the chat is open behind the popup: a button leads on to the first message.
  static void Welcome(const TeamFullInfo& team) { BaseMenu::Show(identifier, {team, true}); }
  static void ShowAgain() { BaseMenu::Show(identifier); }  // Shows the same team as the last time.

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  void ShowInfoTeamType();
  void ShowInfoLeague();
  void EditTeam();
  void JoinTeam();
  void DenyJoinTeam();
  void LeaveTeam();
  void SayHello();

 private:
  void UpdateUI();
  Task<> Ask(std::string teamId);
  Task<> Join();
  static Task<> Leave();

  TeamFullInfo team;
  bool isComplete = false;  // All of the team is known, not just what a row of a list tells.
  Task<> question;          // the last call of Ask
};

class ChangeTeamPopup : public BaseUIMenu {
  FIELDS(ChangeTeamPopup)
  static constexpr const char* identifier = "Popup/ChangeTeamPopup";
  Ref<FlagTeamItem> CurrentFlagItem, NewFlagItem;
  Ref<ChestItem> CurrentChest, NewChest;
  Ref<Label> TextCurrentTeamName, TextNewTeamName, text;

  // `onNo` is called if the player stays in the own team.
  template <class Team>
  static void Show(const TeamFullInfo& own, const Team& other, Action<> onNo = {}) {
    BaseMenu::Show(
        identifier,
        {own, TeamFindInfo{other.teamid, other.name, other.type, other.icon, other.memberCount, other.levelChest}, onNo});
  }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void ChangeTeam();

 private:
  Task<> Change();
  TeamFindInfo newTeam;
  Action<> noCallback;
};

class KickMemberPopup : public BaseUIMenu {
  FIELDS(KickMemberPopup)
  static constexpr const char* identifier = "Popup/KickMemberPopup";
  Ref<Label> TextContent;

  // `isFromDetails`: TeamInfoPopup is open. It makes room for the question, and comes back if the captain keeps the member.
  static void Show(const std::string& memberId, const std::string& memberName, bool isFromDetails);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void KickMember();

 private:
  Task<> Kick();
  std::string memberToRemove;
  bool fromDetails = false;
};
