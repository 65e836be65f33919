// TeamPages.cpp: shows the player's own team, and searches for other teams by name.
#include "social/teams/TeamPages.h"

#include "engine/core/Text.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/InputField.h"
#include "menus/main/TextValidate.h"
#include "menus/rewards/ChestItem.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "social/teams/FlagTeamItem.h"
#include "social/teams/JoinTeam.h"
#include "social/teams/ScrollTeamController.h"
#include "social/teams/TeamMemberList.h"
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
  // MyTeamFullInfo is dereferenced, so the membership has to be checked first. As the full record
  // is handed over, the popup needs no question to the server.
  if (TeamManager::IsInTeam()) TeamInfoPopup::Show(*TeamManager::MyTeamFullInfo());
}

// ---- The search

void TeamMenu_SearchTeam::Awake() {
  InputSearch->validate = &TextValidate::NameCharacter;
  InputSearch->onSubmit.Add(this, &TeamMenu_SearchTeam::Search);
}

void TeamMenu_SearchTeam::UpdateUI() {
  // Makes the answer to a running search outdated, as its name no longer matches. Otherwise it
  // could fill the page again after it was cleared.
  awaitedName.clear();
  InputSearch->SetText("");
  ScrollTeam->ClearData();
  ShowLookout(eLookout::BeforeSearch);
}

void TeamMenu_SearchTeam::ShowLookout(eLookout why) {
  lookout->SetActive(true);
  TextHint->SetActive(why == eLookout::BeforeSearch);
  TextNoTeamsFound->SetActive(why == eLookout::NothingFound);
}

void TeamMenu_SearchTeam::Search() {
  const std::string text(Text::Trim(InputSearch->Text()));
  InputSearch->SetText(text);
  // Submitting the same name again while its answer is missing sends no second request. If no
  // search is running, awaitedName is empty, so an empty field ends here too, without being
  // checked.
  if (text == awaitedName || !TextValidate::IsInputTextValid(text, true)) return;
  awaitedName = text;
  Find(text);
}

Task<> TeamMenu_SearchTeam::Find(std::string name) {
  std::optional<TeamFindData> found = co_await OnlineManager::I->FindTeamByName(name);
  // The name serves as the mark of the request. If "Lions" is searched for and then "Tigers", the
  // answer for "Lions" is dropped, whichever comes first. UpdateUI has the same effect by clearing
  // the name.
  const bool isOutdated = name != awaitedName;
  if (isOutdated) co_return;
  awaitedName.clear();  // The player may search for the same name again: a friend may have founded that team just now.
  if (!found) {
    // A failed search leaves the earlier results or the picture in place, and is reported only
    // while the page is visible.
    if (ActiveInTree()) MessageMenu::Show(eMessageText::ErrorAPI);
    co_return;
  }
  // Called for an empty result as well, so that the rows of the previous search disappear before
  // the picture returns.
  ScrollTeam->UpdateTeamInfo(found->data);
  if (found->data.empty()) ShowLookout(eLookout::NothingFound);
  else lookout->SetActive(false);
}
