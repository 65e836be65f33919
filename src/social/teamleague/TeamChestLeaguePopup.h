// TeamChestLeaguePopup.h: the board of the team league. The crests of the player's team and its neighbours climb masts, and
// the team whose crest reaches the top rises into the next league. Below stand all teams of the league by their place, with
// the prizes.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/eventbase/ButtonMainBase.h"

class Button;
class ChestItem;
class Image;
class Label;
class RankList;
class TimeBoardItem;
struct ConfigTeamChestLeagueRankingInfo;

class TeamChestLeaguePopup : public BaseUIMenu {
  FIELDS(TeamChestLeaguePopup)
  static constexpr const char* identifier = "Popup/TeamChestLeaguePopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> round, noTeam;                 // for players in a team, and for those without
  std::vector<Ref<Image>> crests;            // one on each mast
  Ref<Object> own;                           // marks the mast of the player's team
  Ref<ChestItem> chest;                      // the one that the team fills
  std::vector<Ref<ChestItem>> leagueChests;  // the chests of all leagues from the lowest on, for players without a team
  Ref<Label> textLeague, textInfo;
  Ref<RankList> ranks;
  Ref<Button> play;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Claims a prize if one waits. Else it plays the next level, or leads a player without a team to the team area.
  void OnPlay();
  void OnEnable() override;

 private:
  void UpdateUI();
  void ShowMasts();
  void ShowCrest(Image* crest, const ConfigTeamChestLeagueRankingInfo& team);
  void LetOwnCrestClimb(Object* crest, float from, float to);  // heights
  void ShowTeams();
  const char* TermOfInfo() const;
  int shownRank = 0, shownScore = 0;  // of the player's team, as the list shows them; 0: not shown yet
  Ref<Object> ownCrest;               // none until it stands on its mast
};

// A button in the team's chat. It shows the team's place in the league, and opens the board.
class TeamChestLeagueChatButton : public BaseUIComp {
  FIELDS(TeamChestLeagueChatButton)
  Ref<Object> button;
  Ref<Label> textRank;
  void OnTap();
  void OnEnable() override;

 private:
  void UpdateUI();
};

// The league's button at home.
class TeamChestLeagueMain : public ButtonMainBase {
  FIELDS(TeamChestLeagueMain)
  eDynamicEventType eventType() const override;
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
