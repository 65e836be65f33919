// TeamForms.h: a new team is founded, and the player's own one is changed. Name and crest stay for good.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "online/records/TeamRecords.h"

struct FlagTeamConfigItem;
class Button;
class FlagTeamItem;
class Image;
class InputField;
class Label;

// What both ask for.
class TeamForm : public BaseUIComp {
  FIELDS(TeamForm)
  static constexpr int LEVEL_STEP = 50;
  Ref<FlagTeamItem> FlagItem;
  Ref<InputField> InputDescription;
  Ref<Object> ObjTypePublic, ObjTypePrivate;
  Ref<Label> TextRequiredLevelNum, TextRequiredLeagueType;
  Ref<Image> ImgLeague;
  Ref<Button> ButtonPreviousLevel, ButtonPreviousLeague, ButtonNextLeague;

  void SelectTeamType();
  void ShowInfoTeamType();
  void PreviousLevel();
  void NextLevel();
  void PreviousLeague();
  void NextLeague();
  void ShowInfoLeague();

 protected:
  void Paint();
  bool TakeDescription();  // false, with the reason told, when it can't be sent
  TeamBodyData teamBodyData;
};

class TeamMenu_CreateTeam : public TeamForm {
  FIELDS(TeamMenu_CreateTeam)
  Ref<InputField> InputTeamName;
  Ref<Label> textPriceCreateTeam;

  void UpdateUI();  // a blank form
  void UpdateFlag(const FlagTeamConfigItem& config);
  void BrowseFlag();
  void CreateTeam();
  void Awake() override;
  void OnEnable() override;

 private:
  Task<> Create();
};

class TeamMenu_EditTeam : public TeamForm {
  FIELDS(TeamMenu_EditTeam)
  Ref<Label> TextTeamName, TextMemberCount;

  void UpdateUI(const TeamFullInfo& info);
  void Save();

 private:
  Task<> Send();
};
