// TeamChestLeaguePopup.h: the team league: crests race up their masts, and who reaches the top rises with his team. Below them all teams
// of the league by their place, with what each place wins.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/ButtonMainBase.h"

class Button;
class ChestItem;
class Image;
class Label;
class RankList;
class TimeBoardItem;

class TeamChestLeaguePopup : public BaseUIMenu {
  FIELDS(TeamChestLeaguePopup)
  static constexpr const char* identifier = "Popup/TeamChestLeaguePopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> round, noTeam;  // for who is in a team, and who is in none
  std::vector<Ref<Image>> crests;  // one on each mast
  Ref<Object> own;  // marks the own one
  Ref<ChestItem> chest;  // that the team fills
  std::vector<Ref<ChestItem>> leagueChests;  // from the lowest league on, for who is in no team yet
  Ref<Label> textLeague, textInfo;
  Ref<RankList> ranks;
  Ref<Button> play;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Claims the last round's prize, plays on, or finds a team.
  void OnPlay();
  void OnEnable() override;

 private:
  void UpdateUI();
  void ShowMasts();
  void ShowTeams();
  int shownRank = 0, shownScore = 0;  // in the list
  Ref<Object> ownCrest;  // none until it stands on its mast
};

// In the team's chat: its place in the league, and the way there.
class TeamChestLeagueChatButton : public BaseUIComp {
  FIELDS(TeamChestLeagueChatButton)
  Ref<Object> button;
  Ref<Label> textRank;
  void OnTap();
  void OnEnable() override;

 private:
  void UpdateUI();
};

class TeamChestLeagueMain : public ButtonMainBase {
  FIELDS(TeamChestLeagueMain)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
