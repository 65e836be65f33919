// EventTeamChestPopup.h: the team chest on the screen: a bar on the page of the player's team, and a popup with all five
// chests and the members' points. In the popup four members carry the chest that is being filled: the fuller it is, the
// higher they lift it.
#pragma once
#include "menus/eventbase/EventPopup.h"

class AvatarItem;
class Button;
class ChestItem;
class Image;
class InstantDuelRewardColumn;
class Label;
class RankList;
class TimeBoardItem;

// EventTeamChestItem: one of the five chests.
class EventTeamChestItem : public BaseUIComp {
  FIELDS(EventTeamChestItem)
  Ref<ChestItem> chest;
  Ref<Label> textScore;
  Ref<Object> done;
  void Show(int newIndex, bool isNowFull);
  void OnTap();

 private:
  int index = 0;
  bool isFull = false;
};

class EventTeamChestPopup : public EventPopup {
  FIELDS(EventTeamChestPopup)
  static constexpr const char* identifier = "Popup/EventTeamChestPopup";
  static constexpr float LIFT = 56;  // How high a full chest is lifted.
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> load;
  Ref<ChestItem> loadChest;
  std::vector<Ref<AvatarItem>> carriers;
  Ref<Label> textProgress, textInfo;
  Ref<Image> imgProgress;
  std::vector<Ref<EventTeamChestItem>> chests;
  Ref<RankList> ranks;
  Ref<Button> play;
  Ref<InstantDuelRewardColumn> rewardColumn;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Claims a gift, plays the next level, or leads to the teams if the player has none.
  void OnPlay();
  void OnEnable() override;

 private:
  void OnEventChanged(bool) override;
  void UpdateUI();
  void ShowMembers();
  void MoveTo(int score);
  void ShowScore(int score);
  void ShowChests(int fullChests);
  int shown = 0;  // The points that the bar shows now.
  int goal = 0;   // The points that it moves to.
};

// EventTeamChestBar: the chest that is being filled, above the team's members or above the teams that the player may join.
class EventTeamChestBar : public BaseUIComp {
  FIELDS(EventTeamChestBar)
  Ref<Object> bar;
  Ref<Object> below;  // What stands below the bar, and makes room for it.
  Ref<ChestItem> chest;
  Ref<Label> textProgress;
  Ref<Image> imgProgress;
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> mark;  // Shown while a gift waits.

  void OnTap();
  void OnEnable() override;

 private:
  void UpdateUI();
  void OnAvailableChanged(eDynamicEventType type, bool available);
};
