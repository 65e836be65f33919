// TeamPopups.h: a team with all its members; and two questions: change the team, remove a member?
//
//   TeamInfoPopup::Show(team);   // a TeamFullInfo or TeamFindInfo, or a row of a ranking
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

  template <class Team>
  static void Show(const Team& team) {
    BaseMenu::Show(identifier, {team});
  }
  static void ShowAgain() { BaseMenu::Show(identifier); }  // the team that was shown last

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

  std::optional<TeamFullInfo> fullInfo;  // once the server has told it; kept for the next time
  TeamFullInfo shown;
};

class ChangeTeamPopup : public BaseUIMenu {
  FIELDS(ChangeTeamPopup)
  static constexpr const char* identifier = "Popup/ChangeTeamPopup";
  Ref<FlagTeamItem> CurrentFlagItem, NewFlagItem;
  Ref<ChestItem> CurrentChest, NewChest;
  Ref<Label> TextCurrentTeamName, TextNewTeamName, text;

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

  // From the team's details, which make room for the question and come back when the player keeps the member.
  static void Show(const std::string& memberId, const std::string& memberName, bool isFromDetails);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void KickMember();

 private:
  Task<> Kick();
  std::string memberToRemove;
  bool fromDetails = false;
};
