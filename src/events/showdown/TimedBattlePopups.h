// TimedBattlePopups.h: the popup of the timed battle of EventInstantShowdownManager, with its start, state and result, and
// the chest for the winner.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/rewards/GlobalRewards.h"

class AvatarItem;
class Button;
class ChestItem;
class BattleTugBar;
class Image;
class Label;
class TimeBoardItem;

// EventInstantShowdownPopup: the battle itself: its rules and "Start", then both scores, at the end the result.
class EventInstantShowdownPopup : public BaseUIMenu {
  FIELDS(EventInstantShowdownPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownPopup";
  Ref<TimeBoardItem> timeBoardItem;
  Ref<Label> textInfo, textRules;
  Ref<Object> unknown;  // Stands in the opponent's place before there is one.
  Ref<AvatarItem> avatarItemPlayer, avatarItemOpponent;
  Ref<Label> textAvatarPlayer, textAvatarOpponent;
  Ref<BattleTugBar> tugBar;
  std::vector<Ref<Image>> listImgBooster;
  Ref<Object> groupChest, groupLost;     // The prize; after a defeat the other one stands in its place.
  Ref<Button> btnStart, btnPlay, btnOK;  // One of them is shown.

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
  void ShowInvitation();
  void ShowScores();
  void ShowResult();
  // Shows passing faces until an opponent is found, then starts the battle.
  Routine CRSearch();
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
