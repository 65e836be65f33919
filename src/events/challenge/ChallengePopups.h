// ChallengePopups.h: the popups between the levels of the daily challenge, and its button on the home. ChallengeMenu.h has
// the map, and EventDailyChallengePopup.h the calendar.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/menus/BaseUIMenu.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/rewards/GlobalRewards.h"

class Button;
class Image;
class Label;
class TimeBoardItem;

// PLAY: the next level begins, perhaps after a win. WARNING: the player is about to leave a level. FAIL: a level was lost.
ENUM(CHALLENGE_TYPE, PLAY, WARNING, FAIL)

// ChallengePopup: comes before, between and after the levels. It has a lamp for each level, and one button that goes on.
class ChallengePopup : public BaseUIMenu {
  FIELDS(ChallengePopup)
  static constexpr const char* identifier = "Popup/ChallengePopup";
  std::vector<Ref<Object>> LevelItems;  // The lamps.
  Ref<Label> description;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> ButtonPlay, ButtonContinue, ButtonReplay, ButtonPlayOn_Hint, ButtonQuit;

  static void Show(CHALLENGE_TYPE type);
  static void Warn() { Show(CHALLENGE_TYPE::WARNING); }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnHint();  // The player plays the lost level again, with some power balls for a video.
  void OnQuit();

 private:
  CHALLENGE_TYPE type = CHALLENGE_TYPE::PLAY;
  bool isOverMap = false;  // The player has opened it from the map, and not after a level.
};

// ChallengeAlertPopup: invites the player at home. After the fifth level it shows what the day has brought.
class ChallengeAlertPopup : public BaseUIMenu {
  FIELDS(ChallengeAlertPopup)
  static constexpr const char* identifier = "Popup/ChallengeAlertPopup";
  Ref<Object> start, complete, itemRewards, closeButton;
  Ref<TimeBoardItem> timeBoard;
  // The rewards were given before.
  static void ShowComplete(const std::vector<PrimitiveRewardInfo>& rewards);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayOn();
  void OnClaim();
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  std::vector<PrimitiveRewardInfo> rewards;
  GlobalRewards::Items items;
  bool isComplete = false;
};

// ChallengeButtonMain: the button on the home.
class ChallengeButtonMain : public ButtonMainBase {
  FIELDS(ChallengeButtonMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
