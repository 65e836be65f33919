#include "social/teams/TeamPages.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "menus/main/TextValidate.h"
#include "menus/widgets/ChestItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/JoinTeam.h"
#include "social/teams/ScrollTeamController.h"
#include "social/teams/TeamPopups.h"

FIELDS_OF(TeamMenu_MyTeam, FlagItem, TextTeamName, TextMemberCount, ChestItem, scrollMyTeam, room)
METHODS_OF(TeamMenu_MyTeam, ShowInfo)
FIELDS_OF(TeamMenu_SearchTeam, InputSearch, lookout, TextHint, TextNoTeamsFound, ScrollTeam)
METHODS_OF(TeamMenu_SearchTeam, Search, Clear)

// ---- The player's own team

void TeamMenu_MyTeam::UpdateUI(const TeamFullInfo& info) {
  FlagItem->SetData(info.icon);
  TextTeamName->SetText(info.name);
  TextMemberCount->SetText(MembersText(info.memberCount));
  ChestItem->SetUI(ChestConfig::GetTeamChestType(info.levelChest));
  scrollMyTeam->UpdateTeamMember(info);
  room->SetActive(info.IsPublicTeam());
}
void TeamMenu_MyTeam::ShowInfo() {
  if (TeamManager::IsInTeam()) TeamInfoPopup::Show(*TeamManager::MyTeamFullInfo());
}

// ---- The search

void TeamMenu_SearchTeam::Awake() {
  InputSearch->validate = &TextValidate::NameCharacter;
  InputSearch->onSubmit.Add(this, &TeamMenu_SearchTeam::Search);
}

void TeamMenu_SearchTeam::UpdateUI() {
  previousSearchText.clear();
  InputSearch->SetText("");
  ScrollTeam->ClearData();
  ShowLookout(false);
}

void TeamMenu_SearchTeam::ShowLookout(bool isInVain) {
  lookout->SetActive(true);
  TextHint->SetActive(!isInVain);
  TextNoTeamsFound->SetActive(isInVain);
}

void TeamMenu_SearchTeam::Search() {
  std::string text(Text::Trim(InputSearch->Text()));
  InputSearch->SetText(text);
  if (text == previousSearchText || !TextValidate::IsInputTextValid(text, true)) return;
  previousSearchText = text;
  Find(text);
}

Task<> TeamMenu_SearchTeam::Find(std::string name) {
  std::optional<TeamFindData> found = co_await OnlineManager::I->FindTeamByName(name);
  if (name != previousSearchText) co_return;  // the player looks for another one by now
  if (!found) {
    previousSearchText.clear();  // so that he can ask for the same again
    if (ActiveInTree()) MessageMenu::Show(eMessageText::ErrorAPI);
    co_return;
  }
  ScrollTeam->UpdateTeamInfo(found->data);
  if (found->data.empty()) ShowLookout(true);
  else lookout->SetActive(false);
}
