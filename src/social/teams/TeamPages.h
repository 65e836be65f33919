// TeamPages.h: two pages of the team area: the player's own team, and the search for others.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/messages/TeamRecords.h"

class ChestItem;
class FlagTeamItem;
class InputField;
class Label;
class ScrollTeamController;
class TeamMemberList;

class TeamMenu_MyTeam : public BaseUIComp {
  FIELDS(TeamMenu_MyTeam)
  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextTeamName, TextMemberCount;
  Ref<::ChestItem> ChestItem;
  Ref<TeamMemberList> scrollMyTeam;
  Ref<Object> room;  // an invitation below the members, for teams that others may join

  void UpdateUI(const TeamFullInfo& info);
  void ShowInfo();
};

class TeamMenu_SearchTeam : public BaseUIComp {
  FIELDS(TeamMenu_SearchTeam)
  Ref<InputField> InputSearch;
  Ref<Object> lookout;                     // a picture, as long as no teams are listed
  Ref<Object> TextHint, TextNoTeamsFound;  // below the picture: before a search, and after one that has found nothing
  Ref<ScrollTeamController> ScrollTeam;

  void UpdateUI();
  void Search();
  void Clear() { UpdateUI(); }
  void Awake() override;

 private:
  Task<> Find(std::string name);
  enum class eLookout { BeforeSearch, NothingFound };
  void ShowLookout(eLookout why);
  std::string awaitedName;  // of the search whose answer is missing; "" if there is none
};
