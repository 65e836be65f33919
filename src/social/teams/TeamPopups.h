// TeamPopups.h: three windows about teams:
//
//   TeamInfoPopup     a team with all its members
//   ChangeTeamPopup   asks whether the player leaves the own team for another one
//   KickMemberPopup   asks the captain whether a member has to leave
#pragma once
#include "framework/ui/BaseMenu.h"
#include "online/records/RankingRecords.h"
#include "online/records/TeamRecords.h"

class ChestItem;
class FlagTeamItem;
class Image;
class Label;
class ScrollTeamController;

class TeamInfoPopup : public BaseUIMenu {
  FIELDS(TeamInfoPopup)
  static constexpr const char* identifier = "Popup/TeamInfoPopup";
  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextDescription, TextMember, TextScore, TextWeeklyHelps, TextRequiredLevel, TextRequiredLeague, TextTeamType, title;
  Ref<::ChestItem> ChestItem;
  Ref<Image> ImgLeague;
  Ref<Object> ButtonJoinOn, ButtonJoinOff, ButtonEdit, ButtonLeave;
  Ref<ScrollTeamController> members;

  // `team` is a TeamFullInfo or a TeamFindInfo, or a row of a ranking. What it lacks comes from the server.
  template <class Team>
  static void Show(const Team& team) {
    BaseMenu::Show(identifier, {team});
  }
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

 private:
  void UpdateUI(const TeamFullInfo& info);
  void OnMyTeamInfoChanged();
  Task<> Ask(std::string teamId);
  Task<> Join();
  static Task<> Leave();

  std::optional<TeamFullInfo> fullInfo;  // none until the server has told all of the team
  TeamFullInfo shown;                    // what is known of it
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
