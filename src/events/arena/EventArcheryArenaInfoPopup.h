// EventArcheryArenaInfoPopup.h: the arena: how it works, then the board on which the player climbs, at the end his prize.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "liveops/eDynamicEventType.h"

class Button;
class Label;
class RankList;
class StreakNodeUIController;
class TimeBoardItem;

class EventArcheryArenaInfoPopup : public BaseUIMenu {
  FIELDS(EventArcheryArenaInfoPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaInfoPopup";
  Ref<Object> groupInfo, groupRanking;  // the rules, which also invite; and the board
  Ref<Object> groupCongratulations;     // over the streak line, once the arena is over
  Ref<Label> textResult;
  Ref<TimeBoardItem> timeBoard;
  Ref<StreakNodeUIController> streakLine;
  Ref<RankList> ranks;
  Ref<Button> play, btnShowTutorial;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnShowTutorial();
  // Plays the next level; claims the prize of an arena that is over.
  void OnPlay();

  // For the home: a row of wins to rescue, the result, or an arena that he has not seen yet.
  static Routine CRShowAtHome();
  static int PriorityAtHome();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void UpdateUI();
  void ShowStart();
  void ShowRanking();
  void ShowRows();
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
  bool isOver = false;
};
