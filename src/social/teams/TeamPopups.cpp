// TeamPopups.cpp: shows a team, and lets the player join, change or leave it, or remove a member.
#include "social/teams/TeamPopups.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/InfoPopup.h"
#include "menus/popups/YesNoPopup.h"
#include "menus/rewards/ChestItem.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/chat/TeamMenu_ChatUI.h"
#include "social/teamleague/TeamChestLeagueManager.h"
#include "social/teams/AreaMenuTeam.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/JoinTeam.h"
#include "social/teams/TeamMemberList.h"

FIELDS_OF(TeamInfoPopup, FlagItem, TextDescription, TextMember, TextScore, TextWeeklyHelps, TextRequiredLevel, TextRequiredLeague,
          TextTeamType, title, ChestItem, ImgLeague, ButtonJoinOn, ButtonJoinOff, ButtonEdit, ButtonLeave, ButtonHello, members)
METHODS_OF(TeamInfoPopup, ShowInfoTeamType, ShowInfoLeague, EditTeam, JoinTeam, DenyJoinTeam, LeaveTeam, SayHello)
FIELDS_OF(ChangeTeamPopup, CurrentFlagItem, NewFlagItem, CurrentChest, NewChest, TextCurrentTeamName, TextNewTeamName, text)
METHODS_OF(ChangeTeamPopup, HandleSafeChoice, ChangeTeam)
FIELDS_OF(KickMemberPopup, TextContent)
METHODS_OF(KickMemberPopup, HandleSafeChoice, KickMember)

using Tab = AreaMenuTeam::eTabTeamMenu;

// ---- The details

void TeamInfoPopup::Show(const TeamFindInfo& row) { BaseMenu::Show(identifier, {row}); }

// What a row of a list tells of its team.
static TeamFullInfo TeamOf(const TeamFindInfo& row) {
  // A row lacks the description, the requirements and the members. These keep their defaults until
  // Ask has brought the full record, which is why isComplete stays false meanwhile.
  TeamFullInfo team;
  team.teamid = row.teamid;
  team.name = row.name;
  team.type = row.type;
  team.icon = row.icon;
  team.memberCount = row.memberCount;
  team.levelChest = row.levelChest;
  return team;
}

// Without parameters it shows the same team as the last time.
void TeamInfoPopup::Init(const MenuParams& initParams) {
  // The first parameter may be a full record or a row. A full record is shown as it is; a row is
  // shown at once and completed by Ask.
  const auto* complete = initParams.As<TeamFullInfo>(0);
  const auto* row = initParams.As<TeamFindInfo>(0);
  if (complete) {
    team = *complete;
    isComplete = true;
  } else if (row && row->teamid != team.teamid) {
    // Reached only for a different team. If the row belongs to the team shown last, its fuller
    // details stay visible while Ask fetches newer ones.
    team = TeamOf(*row);
    isComplete = false;
  }
  ButtonHello->SetActive(initParams.Get(1, false));
  // Has to come before UpdateUI. The list would otherwise take the same team for an update, and
  // keep its old position or wait for a bubble.
  members->ClearData();
  UpdateUI();
  const bool mayHaveNews = !complete && !team.teamid.empty();
  if (mayHaveNews) question = Ask(team.teamid);
}

Task<> TeamInfoPopup::Ask(std::string teamId) {
  // Remembers which opening has asked. If the popup is closed and opened for another team during
  // the wait, the numbers differ, and the late answer can't replace the new team.
  const int opening = timesOpened;
  std::optional<TeamFullInfo> info = co_await OnlineManager::I->GetInfoTeam(teamId);
  const bool isStillOpen = opening == timesOpened && !IsClosing() && ActiveInTree();
  if (!isStillOpen) co_return;
  if (!info) {
    MessageMenu::Show(eMessageText::ErrorAPI);
    co_return;
  }
  team = *info;
  isComplete = true;
  UpdateUI();
}

void TeamInfoPopup::UpdateUI() {
  // Before the details are complete, the requirements are mere defaults, and WhyNotJoin could let
  // the player in wrongly. So the team counts as not joinable until then.
  const bool isOwn = TeamManager::IsPlayerInTeam(team.teamid), canJoin = isComplete && !WhyNotJoin(team);
  FlagItem->SetData(team.icon);
  title->SetText(team.name);
  TextDescription->SetText(team.translated.Get(Terms::Language(), team.description));
  ChestItem->SetUI(ChestConfig::GetTeamChestType(team.levelChest));
  // A count of 0 gives an empty label instead of "0/50".
  TextMember->SetText(team.memberCount > 0 ? MembersText(team.memberCount) : "");
  TextScore->SetText(Text::Format("{0:N0}", team.totalLevel));
  TextWeeklyHelps->SetText(Text::Format("{0:N0}", team.weeklyHelp));
  TextRequiredLevel->SetTerm(team.requiredLevel > 0 ? "TeamLevels_Name" : "TeamAnyLevel_Name",
                             {{"Count", std::to_string(team.requiredLevel)}});
  TextRequiredLeague->SetTerm(LeagueTerm(team.requiredLeague));
  ImgLeague->SetSprite(TrophyOf(team.requiredLeague));
  TextTeamType->SetTerm(team.IsPrivateTeam() ? "Private_Name" : "Public_Name");
  // For another team exactly one of the two join buttons is visible, for the own team neither. The
  // second one stays pressable in order to explain the obstacle, see DenyJoinTeam.
  ButtonJoinOn->SetActive(!isOwn && canJoin);
  ButtonJoinOff->SetActive(!isOwn && !canJoin);
  ButtonEdit->SetActive(isOwn && TeamManager::IsAdminTeam());
  ButtonLeave->SetActive(isOwn);
  members->UpdateTeamMember(team);
}

void TeamInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void TeamInfoPopup::ShowInfoTeamType() {
  InfoPopup::Show(Terms::Get(team.IsPrivateTeam() ? "PrivateTeamContent_Name" : "PublicTeamContent_Name"));
}
void TeamInfoPopup::ShowInfoLeague() { InfoPopup::Show(Terms::Get("RequiredLeagueInfo_Name")); }

void TeamInfoPopup::EditTeam() {
  BaseMenu::Hide(identifier);
  MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  AreaMenuTeam::EventOnRefreshUI(Tab::EditTeam);
}

void TeamInfoPopup::SayHello() {
  BaseMenu::Hide(identifier, {.onComplete = [] {
    // Asked after the popup has closed, since the player may have left the chat by then.
    if (TeamMenu_ChatUI::isShowing()) TeamMenu_ChatUI::I->ShowInputChat();
  }});
}

void TeamInfoPopup::JoinTeam() {
  if (!TeamManager::IsInTeam()) {
    Join();
    return;
  }
  if (!isComplete) return;
  // Membership is checked again when the popup has closed, because it may have ended in the
  // meantime and MyTeamFullInfo is dereferenced. If the player declines the change, ShowAgain
  // brings these details back.
  Action<> askToChange = Do(this, [this] {
    if (TeamManager::IsInTeam()) ChangeTeamPopup::Show(*TeamManager::MyTeamFullInfo(), team, &TeamInfoPopup::ShowAgain);
  });
  BaseMenu::Hide(identifier, {.onComplete = askToChange});
}

Task<> TeamInfoPopup::Join() {
  const int opening = timesOpened;
  const eJoined joined = co_await ::JoinTeam(team.teamid, team.name);
  // The popup may have been opened anew during the wait, perhaps for another team. Then it must
  // neither be hidden nor ask anything. After eJoined::No it simply stays open.
  if (opening != timesOpened) co_return;
  if (joined == eJoined::Yes) BaseMenu::Hide(identifier);
  if (joined == eJoined::InAnother) JoinTeam();  // It knows the player's team now, and asks.
}

// The answer to an earlier request may bring the player into a team while this window is open.
void TeamInfoPopup::OnEnable() { Listen(TeamManager::OnMyTeamInfoChanged, &TeamInfoPopup::UpdateUI); }

void TeamInfoPopup::DenyJoinTeam() {
  if (!isComplete) {  // Perhaps the last question had no answer.
    // A question that is still running isn't repeated, however often the button is pressed.
    if (question.Done()) question = Ask(team.teamid);
    return;
  }
  const std::optional<JoinObstacle> obstacle = WhyNotJoin(team);
  // For a private team the explanation of the team type takes the place of the obstacle's own
  // message. If the obstacle has vanished since the button was drawn, nothing is told.
  if (team.IsPrivateTeam()) ShowInfoTeamType();
  else if (obstacle) obstacle->Tell();
}

// The question whether the player leaves the team, followed by what that costs the player at this time.
static std::string WithWhatItCosts(const char* question) {
  std::string text = Terms::Get(question, {{"Team", TeamManager::TeamName()}});
  const bool losesPrize = TeamChestLeagueManager::I->HasScored();
  // Leading a team matters only if somebody else is in it: a leader among three members is warned,
  // a leader who is alone isn't.
  const bool losesLead = TeamManager::IsAdminTeam() && TeamManager::MyTeamFullInfo()->members.size() > 1;
  if (losesPrize) text += " " + Terms::Get("LeaveTeamPrize_Name");
  if (losesLead) text += " " + Terms::Get("LeaveTeamLead_Name");
  return text;
}

static void AskToLeave(Action<> leave) {
  // Answering no and closing the question both lead back to the details; only yes goes on to
  // leave.
  YesNoPopup::Show({.title = Terms::Get("LeaveTeam_Name"),
                    .text = WithWhatItCosts("LeaveTeamContent_Name"),
                    .yes = "Leave_Name",
                    .no = "Stay_Name",
                    .isYesGreen = false,
                    .onYes = leave,
                    .onNo = &TeamInfoPopup::ShowAgain,
                    .onClose = &TeamInfoPopup::ShowAgain});
}

void TeamInfoPopup::LeaveTeam() {
  // The question is put together after the popup has closed, so it names the costs at that moment.
  // Leave needs no popup object, as the captureless function shows.
  BaseMenu::Hide(identifier, {.onComplete = [] { AskToLeave([] { Leave(); }); }});
}
Task<> TeamInfoPopup::Leave() {
  ServerWait wait(ServerWait::MayLeave);
  std::optional<std::string> team = co_await OnlineManager::I->PostLeaveTeam();
  // Only the presence of an answer counts here; its text isn't used.
  if (!team) {
    wait.TellError();
    co_return;
  }
  ShowNewTeam(Tab::Team, wait);
}

// ---- Another team

void ChangeTeamPopup::Init(const MenuParams& initParams) {
  const auto own = initParams.Get<TeamFullInfo>(0);
  newTeam = initParams.Get<TeamFindInfo>(1);
  // Runs when the player keeps the old team, see HandleSafeChoice. It is stored because Change
  // passes it on when it calls Init again.
  noCallback = initParams.Get<Action<>>(2);
  CurrentFlagItem->SetData(own.icon);
  TextCurrentTeamName->SetText(own.name);
  CurrentChest->SetUI(ChestConfig::GetTeamChestType(own.levelChest));
  NewChest->SetUI(ChestConfig::GetTeamChestType(newTeam.levelChest));
  NewFlagItem->SetData(newTeam.icon);
  TextNewTeamName->SetText(newTeam.name);
  text->SetText(WithWhatItCosts("ChangeTeamContent_Name"));
}
void ChangeTeamPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = noCallback}); }
void ChangeTeamPopup::ChangeTeam() { Change(); }

Task<> ChangeTeamPopup::Change() {
  const int opening = timesOpened;
  const eJoined joined = co_await ::JoinTeam(newTeam.teamid, newTeam.name);
  if (opening != timesOpened) co_return;
  // A refusal while the player is still in the old team leaves this question open for another try.
  // It closes if the player is in the new team or in none, since there is nothing left to change
  // from.
  const bool hasLeftOldTeam = !TeamManager::IsInTeam() || TeamManager::IsPlayerInTeam(newTeam.teamid);
  // The player's team isn't the one this question was about, so names, crests, chests and costs
  // are all filled in again.
  if (joined == eJoined::InAnother) Init({*TeamManager::MyTeamFullInfo(), newTeam, noCallback});  // It asks anew.
  else if (hasLeftOldTeam) BaseMenu::Hide(identifier);
}

// ---- A member has to go

void KickMemberPopup::Show(const std::string& memberId, const std::string& memberName, bool isFromDetails) {
  const MenuParams member = {memberId, memberName, isFromDetails};
  // From a list outside the details, the question can open directly. Otherwise the details are
  // hidden first, and the question follows once they have closed.
  if (!isFromDetails) {
    BaseMenu::Show(identifier, member);
    return;
  }
  Action<> ask = Do(MainMenu::I.Get(), [member] { BaseMenu::Show(identifier, member); });
  BaseMenu::Hide(TeamInfoPopup::identifier, {.onComplete = ask});
}

void KickMemberPopup::Init(const MenuParams& initParams) {
  memberToRemove = initParams.Get<std::string>(0);
  TextContent->SetTerm("KickMemberContent_Name", {{"ValueMember", initParams.Get<std::string>(1)}});
  // Decides where declining leads: back to the details if the question came from there, otherwise
  // to whatever lies beneath.
  fromDetails = initParams.Get(2, false);
}
void KickMemberPopup::HandleSafeChoice() {
  Action<> back = fromDetails ? Action<>(&TeamInfoPopup::ShowAgain) : Action<>();
  BaseMenu::Hide(identifier, {.onComplete = back});
}
void KickMemberPopup::KickMember() { Kick(); }
Task<> KickMemberPopup::Kick() {
  ServerWait wait(ServerWait::MayLeave);
  const int opening = timesOpened;
  const bool isRemoved = co_await OnlineManager::I->PostKickMember(memberToRemove);
  // The question stays open after a failure, so the player can press the button again.
  if (!isRemoved) {
    wait.TellError();
    co_return;
  }
  ShowNewTeam(Tab::MyTeam, wait);
  // Hides only the opening that sent the request. If the player has meanwhile opened the question
  // for another member, that one stays.
  if (opening == timesOpened) BaseMenu::Hide(identifier);
}
