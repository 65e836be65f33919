// EventTeamChestPopup.h: the team chest on the page of the player's team, or above those that he may join, and its popup: five chests in a row, and who has helped
// how much. Four members carry the one that is being filled: the fuller it is, the higher they lift it.
#pragma once
#include "menus/widgets/EventPopup.h"

class AvatarItem;
class Button;
class ChestItem;
class Image;
class InstantDuelRewardColumn;
class Label;
class RankList;
class TimeBoardItem;

// A chest in the row.
class EventTeamChestItem : public BaseUIComp {
  FIELDS(EventTeamChestItem)
  Ref<ChestItem> chest;
  Ref<Label> textScore;
  Ref<Object> done;
  void Show(int index, bool isFull);
  void OnTap();

 private:
  int index = 0;
};

class EventTeamChestPopup : public EventPopup {
  FIELDS(EventTeamChestPopup)
  static constexpr const char* identifier = "Popup/EventTeamChestPopup";
  static constexpr float LIFT = 56;  // from the ground to a full chest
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
  // Claims, plays on, or finds a team.
  void OnPlay();
  void OnEnable() override;

 private:
  void OnEventChanged(bool) override { ShowScore(shown); }
  void UpdateUI();
  void ShowScore(int score);
  int shown = 0;  // the score on the bar
  int goal = 0;  // and the one that it is on its way to
};

// Above the members, while the event runs.
class EventTeamChestBar : public BaseUIComp {
  FIELDS(EventTeamChestBar)
  Ref<Object> bar;
  Ref<Object> below;  // what makes room for it
  Ref<ChestItem> chest;
  Ref<Label> textProgress;
  Ref<Image> imgProgress;
  Ref<TimeBoardItem> timeBoard;
  Ref<Object> mark;  // a gift waits

  void OnTap();
  void OnEnable() override;

 private:
  void UpdateUI();
  void OnAvailableChanged(eDynamicEventType type, bool available);
};
