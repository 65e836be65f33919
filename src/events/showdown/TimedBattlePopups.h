// TimedBattlePopups.h: the timed battle of EventInstantShowdownManager: who uses a booster more often before time runs out. Its
// start, state and result, the chest for the winner, and in levels how it goes and what would be lost by leaving. The duels' lobby leads there, and the
// home shows how it goes.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/GlobalRewards.h"

class AvatarItem;
class Button;
class ChestItem;
class Image;
class Label;
class TimeBoardItem;

// Both sides of one bar: who has more pushes the marker away.
class DuelTugBar : public Component {
  FIELDS(DuelTugBar)
  Ref<Image> fillPlayer, fillOpponent;
  Ref<Object> milestone;
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;
  float maxValue = 91, middle = -1.821338f;  // the marker's way to either side, and where it stands between equal ones
  float duration = 0.8f;
  eEase ease = eEase::OutQuad;

  // Where the marker stands.
  float PlaceFor(int player, int opponent) const;
  void Show(int player, int opponent, bool animated);

 private:
  void SetMarker(float place);
  float marker = 0;
  int lastPlayer = 0, lastOpponent = 0;
};

class EventInstantShowdownPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownPopup";
  Ref<TimeBoardItem> timeBoardItem;
  Ref<Label> textInfo, textRules;
  Ref<Object> unknown;  // in the opponent's place, before there is one
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;
  Ref<DuelTugBar> tugBar;
  std::vector<Ref<Image>> listImgBooster;
  Ref<Object> groupChest, groupLost;  // its rewards; and instead of them
  Ref<Button> btnStart, btnPlay, btnOK;

  void Init(const MenuParams& initParams) override;  // an Action<> for when it is closed
  void HandleSafeChoice() override;
  void OnStartButtonClick();
  void OnPlayButtonClick();
  void OnOKButtonClick();

  // At home: he has scored, or time is up.
  static bool HasNews();

  void OnEnable() override;

 private:
  void UpdateUI();
  void ShowRules();
  Routine CRSearch();
  Action<> callback;
  GlobalRewards::Items rewards;
  bool isSearching = false, isResultHeard = false;
};

class EventInstantShowdownRewardPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownRewardPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownRewardPopup";
  Ref<ChestItem> chest;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnRewardButtonClick(); }
  // Gives the prize; what was in the chest is shown after it.
  void OnRewardButtonClick();
};

// In a level: both scores, and the time that is left.
class EventInstantShowdownIngame : public Component {
  FIELDS(EventInstantShowdownIngame)
  Ref<Object> plate;
  Ref<Label> textScore, textTime;

  void OnEnable() override;

 private:
  Routine CRShow();
};

class EventInstantShowdownAlertUI : public BaseUIComp {
  FIELDS(EventInstantShowdownAlertUI)
  Ref<Label> textInfo, textAmount;
  Ref<Image> imgIcon;
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<DuelTugBar> tugBar;

  void OnEnable() override;
};
