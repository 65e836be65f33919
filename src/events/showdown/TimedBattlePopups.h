// TimedBattlePopups.h: all that shows the timed battle of EventInstantShowdownManager, in which the player and an opponent
// compete in who uses a booster more often: the popup with its start, state and result, the chest for the winner, and its plates
// in levels.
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

// DuelTugBar: one bar for both scores, like a tug of war. The side that leads pushes the marker away from itself.
class DuelTugBar : public Component {
  FIELDS(DuelTugBar)
  Ref<Image> fillPlayer, fillOpponent;
  Ref<Object> milestone;
  Ref<Label> textQuestCountPlayer, textQuestCountOpponent;
  float maxValue = 91;        // How far the marker can move from the bar's middle to either side.
  float middle = -1.821338f;  // Where the marker stands between equal scores.
  // Seconds and course of its movement.
  float duration = 0.8f;
  eEase ease = eEase::OutQuad;

  // Where the marker stands with these scores.
  float PlaceFor(int player, int opponent) const;
  enum class eMove : int { AtOnce, Slowly };
  void Show(int player, int opponent, eMove move);

 private:
  void SetMarker(float place);
  float marker = 0;
  int lastPlayer = 0, lastOpponent = 0;
};

// EventInstantShowdownPopup: the battle itself: its rules and "Start", then both scores, at the end the result.
class EventInstantShowdownPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownPopup";
  Ref<TimeBoardItem> timeBoardItem;
  Ref<Label> textInfo, textRules;
  Ref<Object> unknown;  // Stands in the opponent's place before there is one.
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;
  Ref<DuelTugBar> tugBar;
  std::vector<Ref<Image>> listImgBooster;
  Ref<Object> groupChest, groupLost;     // The prize; after a defeat the other one stands in its place.
  Ref<Button> btnStart, btnPlay, btnOK;  // One of them is shown.

  // The first parameter is an Action<> that is called when the popup has closed.
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnStartButtonClick();
  void OnPlayButtonClick();
  void OnOKButtonClick();

  // For the home: has the player scored, or is the battle's time over? Brings the battle up to date first.
  static bool HasNews();

  void OnEnable() override;

 private:
  void UpdateUI();
  void ShowRules();
  // Shows passing faces until an opponent is found, then starts the battle.
  Routine CRSearch();
  Action<> callback;
  GlobalRewards::Items rewards;
  bool isSearching = false, hasPlayedResult = false;
};

// EventInstantShowdownRewardPopup: the chest of a won battle.
class EventInstantShowdownRewardPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownRewardPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownRewardPopup";
  Ref<ChestItem> chest;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnRewardButtonClick(); }
  // Gives the prize; what was in the chest is shown after it.
  void OnRewardButtonClick();
};

// EventInstantShowdownIngame: a plate in the level with both scores and the remaining time.
class EventInstantShowdownIngame : public Component {
  FIELDS(EventInstantShowdownIngame)
  Ref<Object> plate;
  Ref<Label> textScore, textTime;

  void OnEnable() override;

 private:
  Routine CRShow();
};

// EventInstantShowdownAlertUI: warns a player who is about to leave a level: its boosters would not count for the battle.
class EventInstantShowdownAlertUI : public BaseUIComp {
  FIELDS(EventInstantShowdownAlertUI)
  Ref<Label> textInfo, textAmount;
  Ref<Image> imgIcon;
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<DuelTugBar> tugBar;

  void OnEnable() override;
};
