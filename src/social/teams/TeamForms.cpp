// TeamForms.cpp: the buttons of the forms, and the requests that found or change a team.
#include "social/teams/TeamForms.h"

#include "config/GlobalLooks.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/EventArtConfigs.h"
#include "menus/main/TextValidate.h"
#include "menus/popups/InfoPopup.h"
#include "menus/popups/YesNoPopup.h"
#include "menus/widgets/CoinShop.h"
#include "online/accounts/ServerWait.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamFounding.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "social/teams/AreaMenuTeam.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/JoinTeam.h"
#include "social/teams/SelectBadgePopup.h"

FIELDS_OF(TeamForm, FlagItem, InputDescription, ObjTypePublic, ObjTypePrivate, TextRequiredLevelNum, TextRequiredLeagueType,
          ImgLeague, ButtonPreviousLevel, ButtonPreviousLeague, ButtonNextLeague)
METHODS_OF(TeamForm, SelectTeamType, ShowInfoTeamType, PreviousLevel, NextLevel, PreviousLeague, NextLeague, ShowInfoLeague)
FIELDS_OF(TeamMenu_CreateTeam, InputTeamName, textPriceCreateTeam)
METHODS_OF(TeamMenu_CreateTeam, BrowseFlag, CreateTeam)
FIELDS_OF(TeamMenu_EditTeam, TextTeamName, TextMemberCount)
METHODS_OF(TeamMenu_EditTeam, Save)

// ---- What both ask for

static void SetUsable(Button* button, bool isUsable) {
  // Interactable alone governs the pressing; the material is set on the button's images in its
  // children too, so that icon and background change their look together.
  button->SetInteractable(isUsable);
  for (Image* image : button->object->GetAllInChildren<Image>(true)) image->material = GlobalLooks::GetMaterialButtonGray(isUsable);
}

void TeamForm::Awake() { InputDescription->validate = &TextValidate::NameCharacter; }

void TeamForm::Begin(const TeamBodyData& team) {
  teamBodyData = team;
  InputDescription->SetText(team.description);
  Paint();
}

void TeamForm::Paint() {
  FlagItem->SetData(teamBodyData.icon);
  ObjTypePublic->SetActive(teamBodyData.IsPublicTeam());
  ObjTypePrivate->SetActive(!teamBodyData.IsPublicTeam());
  TextRequiredLevelNum->SetText(std::to_string(teamBodyData.requiredLevel));
  // Only the lower bound greys out a level button. The upper bound depends on the player's
  // progress, and NextLevel explains it with a message instead.
  SetUsable(ButtonPreviousLevel, teamBodyData.requiredLevel > 0);
  TextRequiredLeagueType->SetTerm(LeagueTerm(teamBodyData.requiredLeague));
  ImgLeague->SetSprite(TrophyOf(teamBodyData.requiredLeague));
  SetUsable(ButtonPreviousLeague, teamBodyData.requiredLeague > 0);
  // Diamond is the highest league that can be required. The player's own league isn't considered
  // here, so the button stays usable below Diamond, and NextLeague tells why a step is refused.
  SetUsable(ButtonNextLeague, teamBodyData.requiredLeague < int(eLeagueType::Diamond));
}

bool TeamForm::TakeDescription() {
  // The trimmed text is stored before it is checked, so teamBodyData may hold a refused
  // description. Callers must send only if this method gives true.
  teamBodyData.description = Text::Trim(InputDescription->Text());
  return TextValidate::IsInputTextValid(teamBodyData.description, false);
}

void TeamForm::SelectTeamType() {
  if (teamBodyData.IsPublicTeam()) teamBodyData.SetPrivateTeam();
  else teamBodyData.SetPublicTeam();
  Paint();
}
void TeamForm::ShowInfoTeamType() {
  InfoPopup::Show(Terms::Get(teamBodyData.IsPublicTeam() ? "PublicTeamContent_Name" : "PrivateTeamContent_Name"));
}
void TeamForm::ShowInfoLeague() { InfoPopup::Show(Terms::Get("RequiredLeagueInfo_Name")); }

void TeamForm::PreviousLevel() {
  // Levels that aren't a multiple of the step end at 0 rather than below it: 30 - 50 = -20 becomes
  // 0.
  teamBodyData.requiredLevel = std::max(0, teamBodyData.requiredLevel - LEVEL_STEP);
  Paint();
}
void TeamForm::NextLevel() {
  const int next = teamBodyData.requiredLevel + LEVEL_STEP;
  // The player can't require more than they have reached themselves. With 120 as the highest level
  // played, 50 goes up to 100, but the next step to 150 is refused, the message names 150, and the
  // requirement stays at 100.
  if (next > GameData::I->MaxLevelPlayed()) return MessageMenu::Show(eMessageText::RequiredLevel, {std::to_string(next)});
  teamBodyData.requiredLevel = next;
  Paint();
}

void TeamForm::PreviousLeague() {
  teamBodyData.requiredLeague = std::max(0, teamBodyData.requiredLeague - 1);
  Paint();
}
void TeamForm::NextLeague() {
  const int next = teamBodyData.requiredLeague + 1;
  // As with levels, the player's current league is the limit. The message names the league that
  // was refused, not the present requirement.
  if (next > OnlineManager::I->CurrentLeague())
    return MessageMenu::Show(eMessageText::RequiredLeague, {Text::Upper(Terms::Get(LeagueTerm(next)))});
  teamBodyData.requiredLeague = next;
  Paint();
}

// ---- A new team

void TeamMenu_CreateTeam::Awake() {
  // This override replaces the one of TeamForm, which sets the check of the description field.
  // Without the call, that field would accept characters that the name field refuses.
  TeamForm::Awake();
  InputTeamName->validate = &TextValidate::NameCharacter;
  textPriceCreateTeam->SetText(std::to_string(TeamFounding::PRICE));
}
void TeamMenu_CreateTeam::OnEnable() { Listen(FlagTeamItem::OnChooseFlag, &TeamMenu_CreateTeam::UpdateFlag); }

void TeamMenu_CreateTeam::UpdateUI() {
  // A fresh record also resets type, level and league to their defaults, so nothing remains of an
  // earlier attempt. The name has a field of its own here, which Begin doesn't know.
  TeamBodyData team;
  team.RandomIcon();
  InputTeamName->SetText("");
  Begin(team);
}

void TeamMenu_CreateTeam::BrowseFlag() { BaseMenu::Show(SelectBadgePopup::identifier); }
void TeamMenu_CreateTeam::UpdateFlag(const FlagTeamConfigItem& config) {
  // The ID is what gets sent, and what a later Paint shows. Nothing else in the form depends on
  // the crest, so drawing the crest alone is enough.
  teamBodyData.icon = config.ID;
  FlagItem->SetData(config);
}

void TeamMenu_CreateTeam::CreateTeam() {
  teamBodyData.name = Text::Trim(InputTeamName->Text());
  const bool isNameValid = TextValidate::IsInputTextValid(teamBodyData.name, true);
  // The description is looked at only if the name is valid, so the player hears of one problem at
  // a time.
  const bool isDescriptionValid = isNameValid && TakeDescription();
  if (isDescriptionValid) Create(teamBodyData);
}

// Takes the team by value, because the player may change the form during the wait, and because
// AskToSwitch may call it again with a team to leave.
Task<> TeamMenu_CreateTeam::Create(TeamBodyData team) {
  // Checked on every call, so also after the player has agreed to switch: the coins may have been
  // spent since the first attempt.
  if (GameData::I->Coin() < TeamFounding::PRICE) {
    CoinShop::Open();
    co_return;
  }
  ServerWait wait(ServerWait::MayLeave);
  const bool isCreated = co_await OnlineManager::I->PostCreateTeam(team);
  // An earlier request has worked, whose answer was lost.
  const bool isInOtherTeam = !isCreated && TeamManager::IsInTeam() && !TeamManager::IsPlayerInTeam(team.leave);
  // A team that the player has agreed to leave doesn't count as another one. If leaving team A was
  // agreed on and the request fails while the player is still in A, the refusal is told below,
  // instead of asking the same question again.
  if (isInOtherTeam) {
    ShowNewTeam(AreaMenuTeam::eTabTeamMenu::MyTeam, wait);
    // A player who has left the wait isn't interrupted by a question; the new membership has been
    // shown by then.
    if (!wait.IsLeft()) AskToSwitch(team);
    co_return;
  }
  if (!isCreated) {
    // Taken even if the player has left the wait and won't see it. A reason left untaken could
    // turn up later, as the explanation for a different request.
    const eMessageText refusal = TakeRefusal();
    if (!wait.IsLeft()) MessageMenu::Show(refusal);
    co_return;
  }
  const std::string name = TeamManager::TeamName();
  // An empty name is tracked as "0".
  GameTracking::TrackingTeamJoin("create", name.empty() ? "0" : name);
  ShowNewTeam(AreaMenuTeam::eTabTeamMenu::MyTeam, wait);
}

// The player is in another team by now, and may leave it for the one in the form.
void TeamMenu_CreateTeam::AskToSwitch(TeamBodyData team) {
  // Names the team to be given up. Create sends it along, and also uses it to recognise that the
  // player is still in the team they meant to leave.
  team.leave = TeamManager::TeamID();
  const TermValues values = {
      {"Team", TeamManager::TeamName()}, {"NewTeam", team.name}, {"Price", std::to_string(TeamFounding::PRICE)}};
  YesNoPopup::Show({.title = Terms::Get("ChangeTeam_Name"),
                    .text = Terms::Get("FoundAnotherTeam_Name", values),
                    .yes = "ChangeTeamYes_Name",
                    .no = "Stay_Name",
                    .onYes = Do(this, [this, team] { Create(team); })});
}

// ---- The own team

void TeamMenu_EditTeam::UpdateUI(const TeamFullInfo& info) {
  // Name and member count are mere labels here. The name still goes into the record below, since
  // the whole record is sent when saving. Calling this again discards changes that haven't been
  // saved.
  TextTeamName->SetText(info.name);
  TextMemberCount->SetText(MembersText(info.memberCount));
  Begin({.name = info.name,
         .icon = info.icon,
         .description = info.description,
         .type = info.type,
         .requiredLevel = info.requiredLevel,
         .requiredLeague = info.requiredLeague});
}

void TeamMenu_EditTeam::Save() {
  const bool isDescriptionValid = TakeDescription();
  if (isDescriptionValid) Send();
}

Task<> TeamMenu_EditTeam::Send() {
  ServerWait wait(ServerWait::MayLeave);
  const bool isSaved = co_await OnlineManager::I->PutEditTeam(teamBodyData);
  // After a failure the form stays as it is, with all that the player has entered, so that saving
  // can be tried again.
  if (!isSaved) {
    wait.TellError();
    co_return;
  }
  TeamManager::UpdateMyTeamInfo();
  ShowNewTeam(AreaMenuTeam::eTabTeamMenu::MyTeam, wait);
}
