// UserLeaguePopups.h: the league's screens: a new race, its board, and at the end the medal that changes.
//
//   UserLeagueStartPopup      what counts in the new race, until the player has scored
//   UserLeaguePopup           the board, at the end with the result
//   UserLeagueCompletePopup   up or down: the next race begins
//   UserLeagueTutorialPopup   points at the button, once
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "liveops/EventArtConfigs.h"
#include "menus/widgets/RankList.h"

class Button;
class ClipPlayer;
class RewardUserLeagueItem;
class TimeBoardItem;
class TitleBannerItem;

// A place in a race, with the league into which it leads.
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
  Ref<Object> GroupEvent, GroupFinish;  // while the race runs, and when it is over
  Ref<Image> tray, medal, lastMedal, nextMedal;
  Ref<Object> arrow;                    // from the last medal to the next one
  Ref<Label> textLeague, textDescription, textResult;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> infoButton, play;
  Ref<Object> infoBoard;                // how much more a first try counts
  std::vector<Ref<RewardUserLeagueItem>> listRewardUser;
  Ref<RankList> ranks;

  // The screen for where the player stands now.
  static void Open();
  // At home: a great result, once; any other prize flies from the league's button; and the league itself, to who has just reached it.
  static void HandInSteps();

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnInfo();
  // Plays the next level; after the race claims the prize and leads on.
  void OnPlay();
  void Awake() override;
  void OnEnable() override;

 private:
  static const char* ScreenNow();
  static Routine CRShowAtHome();
  void UpdateUI();
  void ShowRows();
  bool isOver = false;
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
  void ChangeMedalUI();  // while it shows its edge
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
