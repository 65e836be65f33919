// ChallengePopups.h: the screens through which the daily challenge is played. Its month is in EventDailyChallengePopup.h.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class Image;
class Label;
class TimeBoardItem;
class TitleBannerItem;

ENUM(CHALLENGE_TYPE, PLAY, WARNING, FAIL)

// Before, between and after its levels: five lamps, and one button that goes on.
class ChallengePopup : public BaseUIMenu {
  FIELDS(ChallengePopup)
  static constexpr const char* identifier = "Popup/ChallengePopup";
  std::vector<Ref<Object>> LevelItems;  // the lamps
  Ref<Label> description;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> ButtonPlay, ButtonContinue, ButtonReplay, ButtonPlayOn_Hint, ButtonQuit;

  static void Show(CHALLENGE_TYPE type);
  static void Warn() { Show(CHALLENGE_TYPE::WARNING); }  // the player wants to leave
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnHint();  // once more, with help for a video
  void OnQuit();

 private:
  CHALLENGE_TYPE type = CHALLENGE_TYPE::PLAY;
};

// The challenge begins, or all five lamps burn.
class ChallengeAlertPopup : public BaseUIMenu {
  FIELDS(ChallengeAlertPopup)
  static constexpr const char* identifier = "Popup/ChallengeAlertPopup";
  Ref<Object> start, complete, itemRewards, closeButton;
  Ref<TimeBoardItem> timeBoard;
  // The player has these already.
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

// A lamp on the pyramid.
class ChallengeLevelItem : public BaseUIComp {
  FIELDS(ChallengeLevelItem)
  int challengeIndex = 0;
  Ref<Image> ImgBackground;
  Ref<Object> Fire, Indicator;  // it is lit; it is the next one
  Ref<Label> TextLevelName;

  void UpdateUI();
  void OnTap();

 private:
  bool isLit = false;
};

class ChallengeMenu : public BaseUIMenu {
  FIELDS(ChallengeMenu)
  static constexpr const char* identifier = "ChallengeMenu";
  std::vector<Ref<ChallengeLevelItem>> LevelItem;
  Ref<Object> levels, imgBoss, IconLoading;
  Ref<Button> btnQuickPlay;
  Ref<TimeBoardItem> timeBoard;
  Ref<Image> ribbon;
  Res<Sprite> blueRibbon, yellowRibbon, redRibbon;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnQuickPlay();
  void OnSetting();
  void OnEnable() override;

 private:
  void OnEventChanged();
  void OnNewDay();
  void OnReady();
  void OnFailed();
};

class ChallengeButtonMain : public ButtonMainBase {
  FIELDS(ChallengeButtonMain)
  eDynamicEventType eventType() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
