// UserLeaguePopups.h: the screens of the league (see UserLeagueManager.h):
//
//   UserLeagueStartPopup      explains a new race, until the player has scored in it
//   UserLeaguePopup           the board with all players; after the race with the result and the prize
//   UserLeagueCompletePopup   the medal changes as the player rises or falls, and the next race begins
//   UserLeagueTutorialPopup   points at the league's button, once
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "liveops/EventArtConfigs.h"
#include "menus/rankings/RankList.h"

class Button;
class ClipPlayer;
class RewardUserLeagueItem;
class TimeBoardItem;
class TitleBannerItem;

// A row of the board: a place, and the league into which it leads.
class RankUserLeagueView : public RankRow {
  FIELDS(RankUserLeagueView)
  Ref<Image> ImgMedal, ImgArrow, ImgTarget;
  Res<Sprite> arrowUp, arrowDown;

  void Show(const RankPlace& to) override;
};

class UserLeaguePopup : public BaseUIMenu {
  FIELDS(UserLeaguePopup)
  static constexpr const char* identifier = "Popup/UserLeaguePopup";
  Ref<Label> title;
  Ref<Object> GroupEvent, GroupFinish;  // shown while the race runs, and after it
  Ref<Image> tray, medal, lastMedal, nextMedal;
  Ref<Object> arrow;  // from the last medal to the next one
  Ref<Label> textLeague, textDescription, textResult;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> infoButton, play;
  Ref<Object> infoBoard;  // explains that levels won at the first try bring more points
  std::vector<Ref<RewardUserLeagueItem>> listRewardUser;
  Ref<RankList> ranks;

  // Opens the screen of the list above that fits now.
  static void Open();
  static const char* ScreenNow();  // that screen; null if no race runs

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnInfo();
  void OnPlay();  // Plays the next level. After the race it gives the prize, and shows the next league.
  void Awake() override;
  void OnEnable() override;

 private:
  void UpdateUI();
  void ShowRows();
  void ClimbFromLastPlace();
  bool isOver = false;  // The board shows the result of the last race.
};

class UserLeagueStartPopup : public BaseUIMenu {
  FIELDS(UserLeagueStartPopup)
  static constexpr const char* identifier = "Popup/UserLeagueStartPopup";
  Ref<Label> title, text;
  Ref<Image> target, medal, nextMedal;
  Ref<Object> arrow;
  Ref<TimeBoardItem> timeBoard;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnEnable() override;

 private:
  void UpdateUI();
};

class UserLeagueCompletePopup : public BaseUIMenu {
  FIELDS(UserLeagueCompletePopup)
  static constexpr const char* identifier = "Popup/UserLeagueCompletePopup";
  Ref<Object> titleObject;
  Ref<ClipPlayer> anim;
  Ref<Image> medal, tray;
  Ref<Label> textLeague, textMove;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  void ShowLeague(eLeagueType league);
  void ChangeMedalUI();  // Called while the medal turns, and shows only its edge.
  eLeagueType curLeague = eLeagueType::Stone, lastLeague = eLeagueType::Stone;
};

class UserLeagueTutorialPopup : public BaseUIMenu {
  FIELDS(UserLeagueTutorialPopup)
  static constexpr const char* identifier = "Popup/UserLeagueTutorialPopup";
  Ref<Object> pivot;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  static bool IsDue();
  static Routine CRShowAtHome();
};
