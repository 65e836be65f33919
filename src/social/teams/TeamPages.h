// TeamPages.h: two pages of the team area: the player's own team, and the search for others.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "online/records/TeamRecords.h"

class ChestItem;
class FlagTeamItem;
class InputField;
class Label;
class ScrollTeamController;

class TeamMenu_MyTeam : public BaseUIComp {
  FIELDS(TeamMenu_MyTeam)
  Ref<FlagTeamItem> FlagItem;
  Ref<Label> TextTeamName, TextMemberCount;
  Ref<::ChestItem> ChestItem;
  Ref<ScrollTeamController> scrollMyTeam;
  Ref<Object> room;  // below the members: an invitation, while others may join

  void UpdateUI(const TeamFullInfo& info);
  void ShowInfo();
};

class TeamMenu_SearchTeam : public BaseUIComp {
  FIELDS(TeamMenu_SearchTeam)
  Ref<InputField> InputSearch;
  Ref<Object> lookout;                     // while no team is shown
  Ref<Object> TextHint, TextNoTeamsFound;  // before the search, and after one in vain
  Ref<ScrollTeamController> ScrollTeam;

  void UpdateUI();
  void Search();
  void Clear() { UpdateUI(); }
  void Awake() override;

 private:
  Task<> Find(std::string name);
  void ShowLookout(bool isInVain);
  std::string previousSearchText;
};
