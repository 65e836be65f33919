// TeamForms.h: the two forms in which the player founds a team, and changes it later. Name and crest can't be changed.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/messages/TeamRecords.h"

struct FlagTeamConfigItem;
class Button;
class FlagTeamItem;
class Image;
class InputField;
class Label;

// TeamForm: what both forms ask for: a description, who may join, and the level and league that this requires.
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
  void Awake() override;

 protected:
  void Begin(const TeamBodyData& team);  // Shows this team, to be changed by the player.
  // To be called before sending: takes over the typed description. If that can't be sent, it tells why, and gives false. The
  // text stays in its field, where the player can change it.
  [[nodiscard]] bool TakeDescription();
  TeamBodyData teamBodyData;  // the team as the player wants it

 private:
  void Paint();  // Shows all of it but the description.
};

class TeamMenu_CreateTeam : public TeamForm {
  FIELDS(TeamMenu_CreateTeam)
  Ref<InputField> InputTeamName;
  Ref<Label> textPriceCreateTeam;

  void UpdateUI();  // Shows an empty form.
  void UpdateFlag(const FlagTeamConfigItem& config);
  void BrowseFlag();
  void CreateTeam();
  void Awake() override;
  void OnEnable() override;

 private:
  Task<> Create(TeamBodyData team);
  void AskToSwitch(TeamBodyData team);
};

class TeamMenu_EditTeam : public TeamForm {
  FIELDS(TeamMenu_EditTeam)
  Ref<Label> TextTeamName, TextMemberCount;

  void UpdateUI(const TeamFullInfo& info);
  void Save();

 private:
  Task<> Send();
};
